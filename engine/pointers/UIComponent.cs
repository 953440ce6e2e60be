using System;

namespace Engine.Pointers;

/// <summary>Base of the components on a canvas. It adds steps for changes of its rectangle, parent, children and groups.</summary>
public abstract class UIComponent : ScriptComponent, INeedsRect
{
    internal enum Notice { Size, Parent, Children, Groups }

    public RectTransform RectTransform { get { RequireAlive(); return (RectTransform)Owner.TransformField; } }

    /// <summary>Called synchronously when the size of its rectangle has changed.</summary>
    protected virtual void ResizedStep() { }

    /// <summary>Called synchronously when its object has got a new parent.</summary>
    protected virtual void ParentChangedStep() { }

    /// <summary>Called when a child of its object was added, removed, reordered, activated or deactivated.</summary>
    protected virtual void ChildrenChangedStep() { }

    /// <summary>Called when the canvas groups above it, or what they allow, have changed.</summary>
    protected virtual void GroupsChangedStep() { }

    /// <summary>Calls the step for a notice on each enabled UI component of an object.</summary>
    internal static void Tell(SceneObject o, Notice notice)
    {
        var components = o.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not UIComponent { IsOn: true } part) continue;
            try { part.Tell(notice); }
            catch (Exception e) { Log.Exception(e, part.Describe()); }
        }
    }

    void Tell(Notice notice)
    {
        switch (notice)
        {
            case Notice.Size: ResizedStep(); break;
            case Notice.Parent: ParentChangedStep(); break;
            case Notice.Children: ChildrenChangedStep(); break;
            case Notice.Groups: GroupsChangedStep(); break;
        }
    }
}
