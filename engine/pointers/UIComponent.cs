using System;

namespace Engine.Pointers;

/// <summary>Base of what stands on a canvas. Besides the steps of every component it hears of changes around its rectangle.</summary>
public abstract class UIComponent : ScriptComponent, INeedsRect
{
    internal enum Notice { Size, Parent, Children, Groups }

    public RectTransform RectTransform { get { RequireAlive(); return (RectTransform)Owner.TransformField; } }

    /// <summary>Inside the call that has changed the size of its rectangle.</summary>
    protected virtual void ResizedStep() { }

    /// <summary>Inside the call that has put its object below another one.</summary>
    protected virtual void ParentChangedStep() { }

    /// <summary>A child of its object has come, gone, been moved among the others or been switched on or off.</summary>
    protected virtual void ChildrenChangedStep() { }

    /// <summary>The canvas groups that it belongs to allow something else than before, or are others.</summary>
    protected virtual void GroupsChangedStep() { }

    /// <summary>Tells the enabled ones of an object.</summary>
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
