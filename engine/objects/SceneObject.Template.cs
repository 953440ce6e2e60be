using System;

namespace Engine;

public sealed partial class SceneObject : IPackedAsset
{
    /// <summary>Builds the template's tree below this empty object, outside all scenes.</summary>
    void IPackedAsset.Load(in AssetData data) => TreeReader.Fill(this, data);

    /// <summary>
    /// The component of a template that somebody refers to. While the template is not there yet, the component is made
    /// in advance; it reads as none until the template has come and has such a one.
    /// </summary>
    internal Component? Expect(Type type)
    {
        var component = ComponentList.Find(c => c.GetType() == type);
        if (component is not null || State != Life.Awaited) return component;
        component = (Component)SavedType.Of(type).Code.New();
        component.State = Life.Awaited;
        AttachRaw(component);
        return component;
    }

    /// <summary>Hands over what was made in advance.</summary>
    internal Component[] TakeExpected()
    {
        if (ComponentList.Count == 1) return [];
        Component[] expected = [.. ComponentList[1..]];
        ComponentList.RemoveRange(1, expected.Length);
        return expected;
    }
}
