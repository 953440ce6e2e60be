using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>Makes its own rectangle as large as its text, picture or layout group asks for. The anchors stay as they are.</summary>
public sealed class ContentFitter : LayoutComponent, ILayoutController
{
    public enum Fit { Unconstrained, Minimum, Preferred }

    int _pass;

    [Saved] public Fit Horizontal { get; set => Change(ref field, value); }
    [Saved] public Fit Vertical { get; set => Change(ref field, value); }

    public void SetWidths() => Apply(Axis.Horizontal, false);
    public void SetHeights() => Apply(Axis.Vertical, false);

    /// <summary>A size set by other code is undone in the next layout pass.</summary>
    protected override void ResizedStep()
    {
        if (!LayoutRebuild.IsGoingOn(_pass)) MarkLayout();
    }

    /// <summary>
    /// <paramref name="driven"/> is true inside a layout pass, where the group above reads the new size without being marked.
    /// </summary>
    internal void Apply(Axis axis, bool driven)
    {
        _pass = LayoutRebuild.Pass;
        var fit = axis == Axis.Horizontal ? Horizontal : Vertical;
        if (fit == Fit.Unconstrained) return;
        var answer = LayoutSizes.Of(RectTransform, axis);
        RectTransform.SetSize(axis, fit == Fit.Minimum ? answer.Min : answer.Preferred, driven);
    }
}
