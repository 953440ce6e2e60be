using System;

namespace Engine;

public partial class Transform
{
    /// <summary>Trees are walked by recursion, and a stack that overflows ends the process.</summary>
    const int MostLevels = 500;

    /// <summary>Setting it keeps the place in the scene.</summary>
    public Transform? Parent { get { RequireAlive(); return ParentField; } set => SetParent(value); }

    public int ChildCount { get { RequireAlive(); return ChildList.Count; } }

    public Transform GetChild(int index)
    {
        RequireAlive();
        return ChildList[index];
    }

    public Transform Root
    {
        get
        {
            RequireAlive();
            var root = this;
            while (root.ParentField is not null) root = root.ParentField;
            return root;
        }
    }

    /// <summary>Its place among its parent's children, or among the scene's roots.</summary>
    public int SiblingIndex
    {
        get { RequireAlive(); return ParentField?.ChildList.IndexOf(this) ?? Owner.SceneField?.RootList.IndexOf(Owner) ?? 0; }
        set
        {
            RequireAlive();
            if (Owner.Leaving) return;
            if (ParentField is { } parent)
            {
                Lifecycle.Revisit(Owner);
                parent.ChildList.Remove(this);
                parent.ChildList.Insert(Math.Clamp(value, 0, parent.ChildList.Count), this);
                parent.OnChildrenChanged();
            }
            else if (Owner.SceneField?.RootList is { } roots)
            {
                roots.Remove(Owner);
                roots.Insert(Math.Clamp(value, 0, roots.Count), Owner);
            }
        }
    }

    /// <summary>A child by name or a descendant by path ("a/b"), inactive ones included.</summary>
    public Transform? Find(string path)
    {
        RequireAlive();
        var found = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            found = found.ChildNamed(path.AsSpan(part));
            if (found is null) return null;
        }
        return found;
    }

    public bool IsBelow(Transform other)
    {
        RequireAlive();
        for (var t = ParentField; t is not null; t = t.ParentField)
            if (ReferenceEquals(t, other)) return true;
        return false;
    }

    /// <summary>
    /// Puts it below another object or, with null, at the root of its scene. It keeps either its place in the scene or its local
    /// values.
    /// </summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        RequireAlive();
        MainThread.Require();
        if (!parent) parent = null;
        if (ReferenceEquals(parent, ParentField)) return;
        if (Owner.Leaving)
        {
            // An object that is being destroyed can leave its parent, but gets no new one.
            Detach();
            return;
        }
        if (parent is not null && (ReferenceEquals(parent, this) || parent.IsBelow(this)))
        {
            Log.Error($"'{Owner.Path}' can't go below itself ('{parent.Owner.Path}')");
            return;
        }
        if (parent is not null && parent.Owner.IsTemplate != Owner.IsTemplate)
        {
            Log.Error($"'{Owner.Path}' can't go below '{parent.Owner.Path}': one of them is a template; move a copy instead");
            return;
        }
        if (parent is not null) RequireRoomBelow(parent);
        var (world, rotation) = keepWorld ? (ToWorld, Rotation) : default;
        var scene = parent is null ? Owner.SceneField : parent.Owner.SceneField;
        Detach();
        Link(parent);
        if (parent is null) scene?.RootList.Add(Owner);
        _outdated = false;
        MarkMoved();
        if (keepWorld) PlaceAt(world, rotation);
        OnParentChanged();
        Owner.ParentChanged(scene);
    }

    internal void RequireRoomBelow(Transform parent)
    {
        var levels = Levels();
        for (var t = parent; t is not null; t = t.ParentField) levels++;
        if (levels <= MostLevels) return;
        throw new InvalidOperationException(
            $"'{Owner.LastName}' can't go below '{parent.Owner.LastName}': a tree has at most {MostLevels} levels");
    }

    /// <summary>Appends it to a parent without steps or notifications; for trees that are still being built.</summary>
    internal void LinkRaw(Transform parent)
    {
        ParentField = parent;
        parent.ChildList.Add(this);
    }

    /// <summary>Leaves the parent, or the scene's roots.</summary>
    internal void Detach()
    {
        if (ParentField is { } parent)
        {
            parent.ChildList.Remove(this);
            ParentField = null;
            parent.OnChildrenChanged();
        }
        else Owner.SceneField?.RootList.Remove(Owner);
    }

    /// <summary>A child that is in the middle of its own destruction outlives its parent, and must not refer to it any more.</summary>
    internal void ReleaseChildren()
    {
        foreach (var child in ChildList)
        {
            child.ParentField = null;
            child.MarkMoved();
        }
        ChildList.Clear();
    }

    internal void TakeOver(Transform old)
    {
        _rotation = old._rotation;
        _scale = old._scale;
        ParentField = old.ParentField;
        if (ParentField is not null) ParentField.ChildList[ParentField.ChildList.IndexOf(old)] = this;
        foreach (var child in old.ChildList)
        {
            child.ParentField = this;
            ChildList.Add(child);
        }
        LocalPosition = old.LocalPosition;
        _outdated = false;
        MarkMoved();
        foreach (var child in ChildList) child.OnParentChanged();
        ParentField?.OnChildrenChanged();
    }

    internal void Link(Transform? parent)
    {
        ParentField = parent;
        if (parent is null) return;
        parent.ChildList.Add(this);
        parent.OnChildrenChanged();
    }

    /// <summary>Sets the local values that give this place in the scene. Below a parent of scale 0 the old ones stay.</summary>
    internal void PlaceAt(in Matrix4x4 world, Quaternion rotation)
    {
        var local = ParentField is null ? world : ParentField.ToLocal * world;
        if (local.m33 == 0) return;
        Rotation = rotation;
        LocalScale = ScaleIn(local, _rotation);
        LocalPosition = local.Origin;
    }

    int Levels()
    {
        var below = 0;
        foreach (var child in ChildList) below = Math.Max(below, child.Levels());
        return below + 1;
    }

    static Vector3 ScaleIn(in Matrix4x4 place, Quaternion rotation)
    {
        var unturned = Matrix4x4.TRS(Vector3.Zero, Quaternion.Inverse(rotation), Vector3.One) * place;
        return new(unturned.m00, unturned.m11, unturned.m22);
    }

    Transform? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in ChildList)
            if (name.SequenceEqual(child.Owner.LastName)) return child;
        return null;
    }
}
