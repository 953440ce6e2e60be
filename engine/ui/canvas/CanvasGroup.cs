using System.Collections.Generic;
using Engine.Pointers;
using Engine.UI;

namespace Engine;

/// <summary>Sets opacity, usability and pointer hits for everything on its object and below.</summary>
public sealed class CanvasGroup : Behaviour, INeedsRect, IFading
{
    /// <summary>Multiplies the opacity of all graphics, and that of the groups above.</summary>
    [Saved, Message]
    public float Alpha
    {
        get;
        set
        {
            RequireAlive();
            value = Maths.Clamp01(value);
            if (field == value) return;
            field = value;
            if (IsOn) RectTransform.List?.MarkMoved();
        }
    } = 1;

    /// <summary>Whether the controls can be used.</summary>
    [Saved] public bool Interactable { get; set => Change(ref field, value); } = true;

    /// <summary>Whether the pointer hits the graphics or passes through them.</summary>
    [Saved] public bool CatchesPointer { get; set => Change(ref field, value); } = true;

    /// <summary>Only this group applies, and none above it.</summary>
    [Saved] public bool IgnoresGroupsAbove { get; set => Change(ref field, value); }

    RectTransform RectTransform => (RectTransform)Owner.TransformField;

    /// <summary>Whether all groups on and above an object let its controls be used.</summary>
    public static bool AllowsUse(SceneObject o)
    {
        for (var t = o.TransformField; t; t = t.ParentField)
            foreach (var component in t.Owner.ComponentList)
            {
                if (component is not CanvasGroup { IsOn: true } group) continue;
                if (!group.Interactable) return false;
                if (group.IgnoresGroupsAbove) return true;
            }
        return true;
    }

    internal override void OnSwitchedOn() => Changed();
    internal override void OnSwitchedOff() => Changed();

    /// <summary>Notifies the active components on an object and below that their groups have changed.</summary>
    internal static void Tell(Transform top)
    {
        if (!top.Owner.ActiveInSceneField) return;
        UIComponent.Tell(top.Owner, UIComponent.Notice.Groups);
        for (var i = 0; i < top.ChildList.Count; i++) Tell(top.ChildList[i]);
    }

    void Change(ref bool member, bool value)
    {
        RequireAlive();
        if (member == value) return;
        member = value;
        if (IsOn) Changed();
    }

    void Changed()
    {
        CanvasList.Of(Owner)?.MarkTree();
        Tell(Owner.TransformField);
    }
}
