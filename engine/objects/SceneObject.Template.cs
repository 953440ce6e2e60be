namespace Engine;

public sealed partial class SceneObject : IPackedAsset
{
    /// <summary>Builds the template's tree below this empty object, outside all scenes.</summary>
    void IPackedAsset.Load(in AssetData data) => TreeReader.Fill(this, data);

    /// <summary>Hands over the components that were made in advance because others refer to them.</summary>
    internal Component[] TakeExpected()
    {
        if (ComponentList.Count == 1) return [];
        Component[] expected = [.. ComponentList[1..]];
        ComponentList.RemoveRange(1, expected.Length);
        return expected;
    }
}
