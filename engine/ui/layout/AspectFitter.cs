using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>Keeps its rectangle at one proportion of width to height, at once whenever a size changes.</summary>
public sealed class AspectFitter : LayoutComponent
{
    public enum Mode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent }

    bool _fitting;

    [Saved]
    public Mode AspectMode
    {
        get;
        set
        {
            Change(ref field, value);
            Fit();
        }
    }

    /// <summary>Width divided by height.</summary>
    [Saved]
    public float AspectRatio
    {
        get;
        set
        {
            if (!(value > 0) || !float.IsFinite(value)) return;
            Change(ref field, value);
            Fit();
        }
    } = 1;

    protected override void EnableStep()
    {
        base.EnableStep();
        Fit();
    }

    protected override void ParentChangedStep() => Fit();
    protected override void ResizedStep() => Fit();

    /// <summary>Marks no layout group: the code that changed the size has marked the group above, or is that group.</summary>
    void Fit()
    {
        if (!IsOn || _fitting) return;
        _fitting = true;
        var rect = RectTransform;
        var size = rect.Rect.Size;
        switch (AspectMode)
        {
            case Mode.WidthControlsHeight: rect.SetSize(Axis.Vertical, size.x / AspectRatio, true); break;
            case Mode.HeightControlsWidth: rect.SetSize(Axis.Horizontal, size.y * AspectRatio, true); break;
            case Mode.FitInParent or Mode.EnvelopeParent: FillParent(rect); break;
        }
        _fitting = false;
    }

    /// <summary>As large as the parent on one axis, and smaller or larger on the other.</summary>
    void FillParent(RectTransform rect)
    {
        var room = rect.ParentField is RectTransform parent ? parent.Rect.Size : default;
        var wide = room.x > room.y * AspectRatio;
        var more = wide == (AspectMode == Mode.FitInParent)
            ? new Vector2(room.y * AspectRatio - room.x, 0)
            : new Vector2(0, room.x / AspectRatio - room.y);
        rect.Put(Axis.Horizontal, 0, 1, more.x, 0, true);
        rect.Put(Axis.Vertical, 0, 1, more.y, 0, true);
    }
}
