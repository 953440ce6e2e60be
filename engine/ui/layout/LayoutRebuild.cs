namespace Engine.UI;

/// <summary>Lays out rectangles whose places or sizes follow from their children or their parent.</summary>
public static class LayoutRebuild
{
    /// <summary>Climbs the unbroken chain of layout groups above a rectangle and marks the highest one.</summary>
    public static void Mark(RectTransform rect)
    {
        var top = rect;
        while (top.ParentField is RectTransform parent && IsLaidOut(parent)) top = parent;
        if (IsLaidOut(top)) CanvasRebuild.MarkLayout(top);
    }

    /// <summary>Lays out a rectangle and the chain of groups below it at once, without the queue: widths first, then heights.</summary>
    public static void Now(RectTransform rect)
    {
        MeasureWidths(rect);
        SetWidths(rect);
        MeasureHeights(rect);
        SetHeights(rect);
    }

    static bool IsLaidOut(RectTransform rect)
    {
        foreach (var component in rect.Owner.ComponentList)
            if (component is ILayoutController && component.IsOn) return true;
        return false;
    }

    static void MeasureWidths(RectTransform rect)
    {
        if (!IsLaidOut(rect)) return;
        foreach (var child in rect.ChildList)
            if (child is RectTransform below) MeasureWidths(below);
        foreach (var component in rect.Owner.ComponentList)
            if (component is ILayoutElement element && component.IsOn) element.MeasureWidth();
    }

    static void MeasureHeights(RectTransform rect)
    {
        if (!IsLaidOut(rect)) return;
        foreach (var child in rect.ChildList)
            if (child is RectTransform below) MeasureHeights(below);
        foreach (var component in rect.Owner.ComponentList)
            if (component is ILayoutElement element && component.IsOn) element.MeasureHeight();
    }

    static void SetWidths(RectTransform rect)
    {
        if (!IsLaidOut(rect)) return;
        foreach (var component in rect.Owner.ComponentList)
            if (component is ILayoutController controller && component.IsOn) controller.SetWidths();
        foreach (var child in rect.ChildList)
            if (child is RectTransform below) SetWidths(below);
    }

    static void SetHeights(RectTransform rect)
    {
        if (!IsLaidOut(rect)) return;
        foreach (var component in rect.Owner.ComponentList)
            if (component is ILayoutController controller && component.IsOn) controller.SetHeights();
        foreach (var child in rect.ChildList)
            if (child is RectTransform below) SetHeights(below);
    }
}
