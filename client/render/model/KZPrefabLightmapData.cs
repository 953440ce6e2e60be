using Engine;

namespace KZ;

/// <summary>The light-map entries of a model's renderers, as an asset. Only the scripts use it.</summary>
[Awaits("PrefabLightmapData", "add the public field m_RendererInfo, a List<PrefabLightmapData.RendererInfo> that is empty at first")]
public sealed class KZPrefabLightmapData : DataAsset;
