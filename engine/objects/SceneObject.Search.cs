using System;
using System.Collections.Generic;
using Engine.Scenes;

namespace Engine;

public sealed partial class SceneObject
{
    NameIndex.Slot? _slot;
    SceneObject? _sameNameBefore, _sameNameAfter;

    /// <summary>An active object of any scene by its name or the end of its path ("A/B"); with a leading "/" by its whole path.</summary>
    public static SceneObject? Find(string name)
    {
        var cut = name.LastIndexOf('/');
        for (var o = NameIndex.First(cut < 0 ? name : name[(cut + 1)..]); o is not null; o = o._sameNameAfter)
            if (o.ActiveInSceneField && (cut < 0 || o.StandsAt(name.AsSpan(0, cut)))) return o;
        return null;
    }

    public static SceneObject? FindTagged(string tag)
    {
        foreach (var root in SceneManager.AllRoots())
            if (root.FirstTagged(tag) is { } found) return found;
        return null;
    }

    /// <summary>The first component of a type on the active objects of all scenes, in the order of the tree.</summary>
    public static T? FindFirst<T>() where T : class
    {
        foreach (var root in SceneManager.AllRoots())
            if (root.ActiveInSceneField && root.GetBelow<T>() is { } found) return found;
        return null;
    }

    /// <param name="inactive">Also those on inactive objects.</param>
    public static T[] FindAll<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in SceneManager.AllRoots())
            if (inactive || root.ActiveInSceneField) root.GetAllBelow(found, inactive);
        return [.. found];
    }

    public static Component? FindFirst(Type type) => Array.Find(FindAll<Component>(), type.IsInstanceOfType);

    /// <inheritdoc cref="FindAll{T}(bool)"/>
    public static Component[] FindAll(Type type, bool inactive = false) =>
        Array.FindAll(FindAll<Component>(inactive), type.IsInstanceOfType);

    internal void JoinSlot(NameIndex.Slot slot)
    {
        _slot = slot;
        _sameNameBefore = slot.Last;
        if (slot.Last is null) slot.First = this;
        else slot.Last._sameNameAfter = this;
        slot.Last = this;
    }

    internal NameIndex.Slot? LeaveSlot()
    {
        if (_slot is not { } slot) return null;
        if (_sameNameBefore is null) slot.First = _sameNameAfter;
        else _sameNameBefore._sameNameAfter = _sameNameAfter;
        if (_sameNameAfter is null) slot.Last = _sameNameBefore;
        else _sameNameAfter._sameNameBefore = _sameNameBefore;
        _slot = null;
        _sameNameBefore = _sameNameAfter = null;
        return slot;
    }

    /// <summary>Whether the path names its ancestors, the parent last. A leading "/" stands for the root of the scene.</summary>
    bool StandsAt(ReadOnlySpan<char> path)
    {
        var o = this;
        while (true)
        {
            if (path.IsEmpty) return o.TransformField.ParentField is null;
            if (o.TransformField.ParentField is not { } parent) return false;
            o = parent.Owner;
            var cut = path.LastIndexOf('/');
            if (!path[(cut + 1)..].SequenceEqual(o.LastName)) return false;
            if (cut < 0) return true;
            path = path[..cut];
        }
    }

    SceneObject? FirstTagged(string tag)
    {
        if (!ActiveInSceneField) return null;
        if (_tag == tag) return this;
        foreach (var child in TransformField.ChildList)
            if (child.Owner.FirstTagged(tag) is { } found) return found;
        return null;
    }
}
