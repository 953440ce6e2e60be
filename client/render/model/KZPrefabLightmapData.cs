using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The light-map entries of a model's renderers, as an asset. Only the scripts use it.</summary>
public sealed class KZPrefabLightmapData : DataAsset
{
    public List<PrefabLightmapData.RendererInfo> m_RendererInfo = [];
}
