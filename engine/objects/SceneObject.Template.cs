using System;

namespace Engine;

public sealed partial class SceneObject : IPackedAsset
{
    /// <summary>Builds the template's tree below this empty object, outside all scenes.</summary>
    void IPackedAsset.Load(in AssetData data) => throw new NotImplementedException();
}
