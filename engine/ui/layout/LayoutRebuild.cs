using System;
using System.Collections.Generic;
using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>Lays out rectangles whose places or sizes follow from their children or their parent.</summary>
public static class LayoutRebuild
{
    static readonly Stack<MarkedElements> s_spare = [];
    static int s_passes;

    /// <summary>The number of the pass that is going on, 0 when there is none.</summary>
    internal static int Pass { get; private set; }

    /// <summary>Whether the given pass is the running one. That pass picks up new sizes without being marked.</summary>
    internal static bool IsGoingOn(int pass) => pass != 0 && pass == Pass;

    /// <summary>Climbs the unbroken chain of layout groups above a rectangle and marks the highest one.</summary>
    public static void Mark(RectTransform rect)
    {
        var top = rect;
        while (top.ParentField is RectTransform parent && IsGroup(parent)) top = parent;
        if (Has<ILayoutController>(top)) CanvasRebuild.MarkLayout(top);
    }

    /// <summary>
    /// Marks the chains into which a switched-off group splits its own: the one above it, and those below, whose changes may have been
    /// marked only at the top.
    /// </summary>
    public static void MarkSplit(RectTransform rect)
    {
        Mark(rect);
        if (!rect.Owner.ActiveInSceneField) return;
        for (var i = 0; i < rect.ChildList.Count; i++)
            if (rect.ChildList[i] is RectTransform child) Mark(child);
    }

    /// <summary>
    /// Lays out a rectangle and the chain of groups below it at once, then the marked chains further down. Whatever these mark
    /// beside or above themselves waits for the next run, so the loop always ends.
    /// </summary>
    public static void Now(RectTransform rect)
    {
        var depth = MarkedElements.DepthOf(rect);
        LayOut(rect);
        var found = s_spare.Count > 0 ? s_spare.Pop() : new();
        while (rect && CanvasRebuild.TakeLayoutsBelow(rect, depth, found))
        {
            depth = found.SortByDepth();
            found.Call(static (e, step) => e.Rebuild(step), CanvasRebuild.Step.Layout);
            found.Clear();
        }
        s_spare.Push(found);
    }

    /// <summary>
    /// One pass through a chain: the widths are measured from the bottom up and set from the top down, then the heights, so
    /// that a text measures its height at its final width.
    /// </summary>
    internal static void LayOut(RectTransform rect)
    {
        var outer = Pass;
        Pass = ++s_passes;
        for (var axis = Axis.Horizontal; axis <= Axis.Vertical; axis++)
        {
            Measure(rect, axis);
            Set(rect, axis);
        }
        Pass = outer;
    }

    /// <summary>Marks the group that places a rectangle, if there is one, since the rectangle has changed its size.</summary>
    internal static bool MarkPlacing(RectTransform rect)
    {
        if (!rect.ParentField || !Has<LayoutGroup>(rect.ParentField) || LayoutGroup.PassesOver(rect)) return false;
        Mark(rect);
        return true;
    }

    /// <summary>A fitter isn't a group: it doesn't look at the children, so a chain of groups ends at it.</summary>
    static bool IsGroup(Component c) => c.IsOn && c is ILayoutController and not ContentFitter;

    static bool IsGroup(RectTransform rect)
    {
        foreach (var component in rect.Owner.ComponentList)
            if (IsGroup(component)) return true;
        return false;
    }

    static bool Has<T>(Transform t) where T : class
    {
        foreach (var component in t.Owner.ComponentList)
            if (component.IsOn && component is T) return true;
        return false;
    }

    /// <summary>Also applies fitters, so that the group above finds the new size. Any call in here may change the tree.</summary>
    static void Measure(RectTransform rect, Axis axis)
    {
        // Marks below a group may be older than the group's own.
        if (axis == Axis.Horizontal) CanvasRebuild.ForgetLayout(rect);
        if (IsGroup(rect))
            for (var i = 0; i < rect.ChildList.Count; i++)
                if (rect.ChildList[i] is RectTransform child && child.Owner.ActiveInSceneField) Measure(child, axis);
        var components = rect.Owner.ComponentList;
        ContentFitter? fitter = null;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsOn) continue;
            if (components[i] is ContentFitter found) fitter = found;
            if (components[i] is ILayoutElement) Call(components[i], axis, true);
        }
        if (fitter) fitter.Apply(axis, true);
    }

    static void Set(RectTransform rect, Axis axis)
    {
        if (!IsGroup(rect)) return;
        var components = rect.Owner.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (IsGroup(components[i])) Call(components[i], axis, false);
        for (var i = 0; i < rect.ChildList.Count; i++)
            if (rect.ChildList[i] is RectTransform child) Set(child, axis);
    }

    /// <summary>An exception is logged and ends only this call.</summary>
    static void Call(Component c, Axis axis, bool measures)
    {
        try
        {
            switch (measures, axis)
            {
                case (true, Axis.Horizontal): ((ILayoutElement)c).MeasureWidth(); break;
                case (true, _): ((ILayoutElement)c).MeasureHeight(); break;
                case (false, Axis.Horizontal): ((ILayoutController)c).SetWidths(); break;
                case (false, _): ((ILayoutController)c).SetHeights(); break;
            }
        }
        catch (Exception e) { Log.Exception(e, c.Describe()); }
    }
}
