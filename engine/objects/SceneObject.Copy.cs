using System;

namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies an object or template with all below it, or a plain asset. Saved members are taken over, everything else starts
    /// as its constructor leaves it. The copy of an object stands at the root of the active scene with the original's local
    /// values, and its creation steps have run when this returns. With a component as original, its copy is returned.
    /// </summary>
    public static T Copy<T>(T original) where T : EngineObject => throw new NotImplementedException();

    /// <summary>Copies to a place in the scene.</summary>
    public static T Copy<T>(T original, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject => throw new NotImplementedException();

    /// <summary>Copies below a parent, keeping either the original's local values or its place in the scene.</summary>
    public static T Copy<T>(T original, Transform? parent, bool keepWorld = false) where T : EngineObject => throw new NotImplementedException();
}
