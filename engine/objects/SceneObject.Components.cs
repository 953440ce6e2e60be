using System;
using System.Collections.Generic;

namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Adds a component. On an active object its creation and enable steps have run when this returns. For a transform of the
    /// kind that the object has, it returns the existing one.
    /// </summary>
    public T Add<T>() where T : Component, new()
    {
        RequireAlive();
        return (T)Attach(new T());
    }

    public Component Add(Type type)
    {
        RequireAlive();
        if (!type.IsSubclassOf(typeof(Component)) || type.IsAbstract)
            throw new ArgumentException($"{type.FullName} can't be added to an object: it is no component", nameof(type));
        return Attach((Component)Activator.CreateInstance(type)!);
    }

    /// <summary>The first component that is a T, in the order in which they were added.</summary>
    public T? Get<T>() where T : class
    {
        RequireAlive();
        foreach (var component in ComponentList)
            if (component is T wanted) return wanted;
        return null;
    }

    public Component? Get(Type type)
    {
        RequireAlive();
        foreach (var component in ComponentList)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    public T[] GetAll<T>() where T : class
    {
        var found = new List<T>();
        GetAll(found);
        return [.. found];
    }

    public void GetAll<T>(List<T> into) where T : class
    {
        RequireAlive();
        foreach (var component in ComponentList)
            if (component is T wanted) into.Add(wanted);
    }

    public Component[] GetAll(Type type) => Array.FindAll(GetAll<Component>(), type.IsInstanceOfType);

    /// <summary>The first one here or further down, depth first.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if ((inactive || ActiveInScene || IsTemplate) && Get<T>() is { } own) return own;
        foreach (var child in TransformField.ChildList)
            if ((inactive || child.Owner.ActiveField) && child.Owner.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public T[] GetAllBelow<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, inactive);
        return [.. found];
    }

    public void GetAllBelow<T>(List<T> into, bool inactive = false) where T : class
    {
        if (inactive || ActiveInScene || IsTemplate) GetAll(into);
        foreach (var child in TransformField.ChildList)
            if (inactive || child.Owner.ActiveField) child.Owner.GetAllBelow(into, inactive);
    }

    public Component? GetBelow(Type type, bool inactive = false) => Array.Find(GetAllBelow<Component>(inactive), type.IsInstanceOfType);

    public Component[] GetAllBelow(Type type, bool inactive = false) =>
        Array.FindAll(GetAllBelow<Component>(inactive), type.IsInstanceOfType);

    /// <summary>The first one here or on the nearest ancestor that has one.</summary>
    public T? GetAbove<T>(bool inactive = false) where T : class
    {
        RequireAlive();
        for (var o = this; ; o = o.TransformField.ParentField.Owner)
        {
            if ((inactive || o.ActiveInSceneField || o.SceneField is null) && o.Get<T>() is { } found) return found;
            if (o.TransformField.ParentField is null) return null;
        }
    }

    public Component? GetAbove(Type type, bool inactive = false)
    {
        RequireAlive();
        for (var o = this; ; o = o.TransformField.ParentField.Owner)
        {
            if ((inactive || o.ActiveInSceneField || o.SceneField is null) && o.Get(type) is { } found) return found;
            if (o.TransformField.ParentField is null) return null;
        }
    }

    /// <summary>Adds a component without running its steps; for trees that are still being built.</summary>
    internal void AttachRaw(Component component)
    {
        component.Owner = this;
        if (component is Transform transform)
        {
            ReplaceTransform(transform);
            return;
        }
        if (component is INeedsRect && TransformField is not RectTransform) AttachRaw(new RectTransform());
        ComponentList.Add(component);
    }

    Component Attach(Component component)
    {
        MainThread.Require();
        // Replacing the transform would destroy the old one, and could take the rectangle from components that need it.
        if (component is Transform && component.GetType().IsInstanceOfType(TransformField)) return TransformField;
        AttachRaw(component);
        Lifecycle.Joined(component);
        return component;
    }

    /// <summary>A transform of a derived class takes over the place in the tree. The old one is destroyed.</summary>
    void ReplaceTransform(Transform heir)
    {
        var old = TransformField;
        TransformField = heir;
        ComponentList[0] = heir;
        // Their properties throw unless they are alive, which those of an awaited template aren't yet.
        var life = old.State;
        old.State = heir.State = Life.Alive;
        heir.TakeOver(old);
        heir.State = life;
        old.State = Life.Destroyed;
    }
}
