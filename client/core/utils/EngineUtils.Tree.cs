using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

public static partial class EngineUtils
{
    /// <summary>A copy of the template, or an empty object when that is null, placed as by <see cref="SetParent"/>.</summary>
    public static SceneObject AddChild(SceneObject? parent, SceneObject? template, bool resetTransform = true)
    {
        var child = template ? SceneObject.Copy(template, Vector3.Zero, Quaternion.Identity) : new SceneObject();
        SetParent(parent, child, resetTransform);
        return child;
    }

    /// <summary>The object keeps its local transform unless that is reset. It and all its descendants take the parent's layer.</summary>
    public static void SetParent(SceneObject? parent, SceneObject? go, bool resetTransform = true)
    {
        if (!parent || !go) return;
        go.Transform.SetParent(parent.Transform, keepWorld: false);
        if (resetTransform) ResetTransform(go.Transform);
        SetLayer(go, parent.Layer);
    }

    /// <summary>Unlike <see cref="SetParent"/> it leaves the layers alone.</summary>
    public static void SetChild(SceneObject? parent, SceneObject? child)
    {
        if (!parent || !child) return;
        child.Transform.Parent = parent.Transform;
        ResetTransform(child.Transform);
    }

    public static void SetLayer(SceneObject? go, int layer)
    {
        if (!go || layer < 0) return;
        if (go.Layer != layer) go.Layer = layer;
        for (int i = 0; i < go.Transform.ChildCount; i++) SetLayer(go.Transform.GetChild(i).Object, layer);
    }

    public static bool IsParent(SceneObject parent, SceneObject child, bool checkGrandparent) =>
        checkGrandparent ? child.Transform.IsBelow(parent.Transform) : child.Transform.Parent == parent.Transform;

    /// <summary>Switches an object off and on, so that its clip and sound start again. Without one it does nothing.</summary>
    internal static void Restart(SceneObject? go)
    {
        if (!go) return;
        go.SetActive(false);
        go.SetActive(true);
    }

    public static bool IsGameObjectActive(SceneObject go) => go.Active;

    public static SceneObject? GetFirstChild(SceneObject? go) =>
        go && go.Transform.ChildCount > 0 ? go.Transform.GetChild(0).Object : null;

    public static SceneObject? GetLastChild(SceneObject? go) =>
        go && go.Transform.ChildCount > 0 ? go.Transform.GetChild(go.Transform.ChildCount - 1).Object : null;

    public static List<SceneObject> GetAllChildren(SceneObject go) => [.. Children(go)];

    public static List<Transform> GetAllChildrenTransforms(SceneObject go) => [.. Children(go).Select(static child => child.Transform)];

    /// <summary>Like the other searches it looks at the direct children only.</summary>
    public static SceneObject? FindGameObjectInChildren(SceneObject root, string name) =>
        Children(root).FirstOrDefault(child => child.Name == name);

    public static List<SceneObject> FindGameObjectsInChildren(SceneObject root, string name) =>
        [.. Children(root).Where(child => child.Name.StartsWith(name, StringComparison.Ordinal))];

    public static List<SceneObject> FindGameObjectsInChildrenBySubStr(SceneObject root, string subName) =>
        [.. Children(root).Where(child => child.Name.Contains(subName))];

    public static T? FindInParent<T>(SceneObject? go) where T : Component => go ? go.GetAbove<T>(inactive: true) : null;

    /// <summary>The object leaves its parent at once, also when it lives until the end of the frame.</summary>
    public static void DestroyGameObject(SceneObject? go, bool immediate = false)
    {
        if (go) Remove(go, immediate);
    }

    public static void DestroyGameObjects(List<SceneObject> list, bool immediate = false) => list.ForEach(go => Remove(go, immediate));

    public static void RemoveAllChildren(SceneObject go) => DestroyGameObjects(GetAllChildren(go));

    /// <summary>Both indexes are inclusive; -1 for <paramref name="to"/> means the last child.</summary>
    public static void RemoveAllChildrenFrom(SceneObject go, bool immediate, int from, int to = -1) =>
        DestroyGameObjects([.. Children(go).Where((_, index) => index >= from && (to == -1 || index <= to))], immediate);

    public static void RemoveAllComponents<T>(SceneObject go) where T : Component
    {
        foreach (var component in go.GetAll<T>()) SceneObject.Destroy(component);
    }

    public static Component? GetAddComponent(SceneObject? go, Type type)
    {
        if (!go) return null;
        var found = go.Get(type);
        return found ? found : go.Add(type);
    }

    public static Component? GetAddComponent(Component? component, Type type) =>
        component ? GetAddComponent(component.Object, type) : null;

    /// <summary>False for a derived type.</summary>
    public static bool ComponentIsType(Component component, Type type) => component.GetType() == type;

    static IEnumerable<SceneObject> Children(SceneObject go) =>
        Enumerable.Range(0, go.Transform.ChildCount).Select(index => go.Transform.GetChild(index).Object);

    static void Remove(SceneObject go, bool immediate)
    {
        go.Transform.Parent = null;
        if (immediate) SceneObject.DestroyNow(go);
        else SceneObject.Destroy(go);
    }
}
