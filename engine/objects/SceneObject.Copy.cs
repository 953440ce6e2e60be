using System;
using Engine.Scenes;

namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies an object or template with all below it, or a plain asset. Saved members are copied, everything else starts
    /// as its constructor leaves it. The copy of an object is put at the root of the active scene with the original's local
    /// values, and its creation steps have run when this returns. With a component as original, its copy is returned.
    /// </summary>
    public static T Copy<T>(T original) where T : EngineObject => CopyTo(original, null, null);

    /// <summary>Copies to a place in the scene.</summary>
    public static T Copy<T>(T original, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject =>
        CopyTo(original, parent, copy => (copy.Position, copy.Rotation) = (position, rotation));

    /// <summary>Copies below a parent, keeping either the original's local values or its place in the scene.</summary>
    public static T Copy<T>(T original, Transform? parent, bool keepWorld = false) where T : EngineObject =>
        CopyTo(original, parent, keepWorld ? PlaceLike(original) : null);

    // Scripts can't call generic methods.
    public static EngineObject Copy(EngineObject original) => Copy<EngineObject>(original);

    public static EngineObject Copy(EngineObject original, Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Copy<EngineObject>(original, position, rotation, parent);

    public static EngineObject Copy(EngineObject original, Transform? parent, bool keepWorld = false) =>
        Copy<EngineObject>(original, parent, keepWorld);

    static Action<Transform> PlaceLike(EngineObject original) => copy =>
    {
        var source = TreeOf(original)!.TransformField;
        copy.PlaceAt(source.ToWorld, source.Rotation);
    };

    static T CopyTo<T>(T original, Transform? parent, Action<Transform>? place) where T : EngineObject
    {
        ArgumentNullException.ThrowIfNull(original);
        original.RequireAlive();
        MainThread.Require();
        if (TreeOf(original) is not { } source) return (T)TreeCopier.Copy(original);
        if (parent) source.TransformField.RequireRoomBelow(parent);
        var (root, part) = TreeCopier.Copy(source, original);
        if (parent)
        {
            root.TransformField.Link(parent);
            root.TransformField.OnParentChanged();
        }
        place?.Invoke(root.TransformField);
        var scene = parent ? parent.Owner.SceneField : SceneManager.ActiveScene;
        if (scene is not null) root.Enter(scene);
        return (T)part;
    }

    static SceneObject? TreeOf(EngineObject original) => original as SceneObject ?? (original as Component)?.Owner;

    internal void TakeOver(SceneObject original)
    {
        LastName = original.LastName;
        _tag = original._tag;
        _layer = original._layer;
        ActiveField = original.ActiveField;
    }
}
