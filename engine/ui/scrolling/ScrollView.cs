using System;
using Engine.Events;
using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>
/// Shows a part of larger content, which pointer, wheel and bars move. While disabled, it leaves the content where it is.
/// </summary>
public partial class ScrollView : ScrollingView
{
    /// <summary>Whether the content stops at its limits, may be pulled past them, or has none.</summary>
    public enum MovementType { Unrestricted, Elastic, Clamped }

    /// <summary>Whether a bar hides while there is nothing to scroll, and whether the view then has its room.</summary>
    public enum BarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport }

    /// <summary>Its value is <see cref="NormalizedPosition"/>.</summary>
    public class ScrollEvent : WiredEvent<Vector2>;

    /// <summary>Differences in size or position up to this are ignored.</summary>
    const float Tolerance = 0.01f;

    /// <summary>The boxes in the view's space and where the content is anchored: as measured last, and as reported last.</summary>
    (Rect View, Rect Content, Vector2 Position) _now, _told;

    /// <summary>Where the content was at the end of the last late step.</summary>
    Vector2 _last;

    /// <summary>Whether there ever was a layout.</summary>
    bool _isMeasured;

    /// <summary>What is moved.</summary>
    [Saved]
    public RectTransform? Content
    {
        get;
        set
        {
            Change(ref field, value);
            NoteStart();
        }
    }

    /// <summary>The rectangle in which the content is seen. Null means the scroll view's own.</summary>
    [Saved] public RectTransform? Viewport { get; set => Change(ref field, value); }

    [Saved] public bool Horizontal { get; set; } = true;
    [Saved] public bool Vertical { get; set; } = true;
    [Saved] public MovementType Movement { get; set; } = MovementType.Elastic;

    /// <summary>See <see cref="ScrollMotion"/> for these.</summary>
    [Saved] public float Elasticity { get; set; } = 0.1f;
    [Saved] public float RubberScale { get; set; } = 1;
    [Saved] public bool Inertia { get; set; } = true;
    [Saved] public float DecelerationRate { get; set; } = 0.135f;
    [Saved] public float ScrollSensitivity { get; set; } = 1;

    /// <summary>Raised at most once a frame, in the late step, when the content has moved or changed its size for any reason.</summary>
    [Saved] public ScrollEvent Changed { get; set; } = new();

    /// <summary>Units per second.</summary>
    public Vector2 Velocity { get => Speed; set => Speed = value; }

    /// <summary>
    /// Which part is seen: from 0 at the left to 1 at the right, from 0 at the bottom to 1 at the top, and beyond where the content is
    /// pulled.
    /// </summary>
    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set => (HorizontalNormalizedPosition, VerticalNormalizedPosition) = (value.x, value.y);
    }

    [Message] public float HorizontalNormalizedPosition { get => PositionOn(Axis.Horizontal); set => MoveTo(Axis.Horizontal, value); }
    [Message] public float VerticalNormalizedPosition { get => PositionOn(Axis.Vertical); set => MoveTo(Axis.Vertical, value); }

    protected override RectTransform? Moved => Content;
    protected override RectTransform View => Viewport ? Viewport : RectTransform;
    protected override (Rect View, Rect Content) Boxes => (_now.View, _now.Content);

    protected override ScrollMotion Motion => new()
    {
        Horizontal = Horizontal, Vertical = Vertical, Movement = Movement, Elasticity = Elasticity, RubberScale = RubberScale,
        Inertia = Inertia, DecelerationRate = DecelerationRate, Sensitivity = ScrollSensitivity,
    };

    protected override void AfterLayout()
    {
        Measure();
        ShowBars(_now.View, _now.Content);
        WriteBars(default);
        if (IsLaidOut) return;
        // The sizes of the very first layout aren't reported as a change, but a new position is.
        if (!_isMeasured) _told = _now with { Position = _told.Position };
        _last = _now.Position;
        _isMeasured = true;
    }

    protected override void EnableStep()
    {
        NoteStart();
        base.EnableStep();
    }

    protected override void ResizedStep() => Mark();
    protected override void ChildrenChangedStep() => Mark();

    protected override void LateStep()
    {
        if (!Content) return;
        RequireLayout();
        Measure();
        ShowBars(_now.View, _now.Content);
        Move(_last);
        if (!_now.Equals(_told))
        {
            // Whether the bars still need their room shows only when the view has had it again.
            if (BarsGiveRoom && !_now.Content.Size.Equals(_told.Content.Size)) Mark();
            _told = _now;
            WriteBars(Motion.Correction(_now.View, _now.Content));
            Changed.Invoke(NormalizedPosition);
        }
        _last = Content ? Content.AnchoredPosition : default;
    }

    /// <summary>Until the first layout, the content counts as moved when it leaves the position that it has now.</summary>
    void NoteStart()
    {
        if (!_isMeasured && Content) _told.Position = Content.AnchoredPosition;
    }

    protected override void Measure()
    {
        var view = View;
        _now.View = view.Rect;
        (_now.Content, _now.Position) = Content
            ? (ScrollMotion.Pad(_now.View, ScrollMotion.BoxOf(Content, view), Content.Pivot), Content.AnchoredPosition)
            : default;
    }

    float PositionOn(Axis axis)
    {
        Measure();
        var hidden = On(_now.Content.Size - _now.View.Size, axis);
        var passed = On(_now.View.Min - _now.Content.Min, axis);
        return hidden > Tolerance ? passed / hidden : passed > Tolerance ? 1 : 0;
    }

    protected override void MoveTo(Axis axis, float value)
    {
        if (!Content) return;
        RequireLayout();
        Measure();
        var way = On(_now.View.Min - _now.Content.Min, axis) - value * On(_now.Content.Size - _now.View.Size, axis);
        if (!(MathF.Abs(way) > Tolerance)) return;
        var across = axis == Axis.Horizontal;
        Content.AnchoredPosition += across ? new(way, 0) : new Vector2(0, way);
        Velocity = across ? new(0, Velocity.y) : new(Velocity.x, 0);
        Measure();
    }
}
