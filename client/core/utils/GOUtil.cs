using Engine;

namespace Veltra.Framework;

/// <summary>The framework's helpers for scene objects.</summary>
public static class GOUtil
{
    public static void DestoryObject(EngineObject? obj) => SceneObject.Destroy(obj);

    /// <summary>The names from the root down to the object, joined by '/'.</summary>
    public static string GetAllPath(SceneObject? go)
    {
        if (!go) return "null entity";
        var parent = go.Transform.Parent;
        return parent ? $"{GetAllPath(parent.Object)}/{go.Name}" : go.Name;
    }
}
