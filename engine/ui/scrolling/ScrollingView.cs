using System;
using Engine.Events;
using Engine.Pointers;
using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>Base of the views whose content is moved by the pointer, the wheel and two bars. Derived classes measure the content.</summary>
public abstract class ScrollingView : UIComponent, ICanvasElement, ILayoutController, IDragPress, IBeginDrag, IDrag, IEndDrag, IWheel
{
    readonly ScrollBarRoom _bars = new();

    /// <summary>The pointer that holds the content. When a second finger takes it over, the first one waits.</summary>
    int? _holder;

    /// <summary>The pointer's position in the view when the drag began.</summary>
    Vector2 _grip;

    /// <summary>The content's position when the drag began.</summary>
    protected Vector2 DragStart { get; set; }

    /// <summary>Units per second.</summary>
    protected Vector2 Speed { get; set; }

    /// <summary>Whether there was a layout since the view was enabled.</summary>
    protected bool IsLaidOut { get; private set; }

    protected bool IsHeld => _holder is not null;

    /// <summary>Whether the size of the view depends on that of the content.</summary>
    protected bool BarsGiveRoom => _bars.GiveRoom;

    /// <summary>The content.</summary>
    protected abstract RectTransform? Moved { get; }

    /// <summary>The rectangle in which the content is seen.</summary>
    protected abstract RectTransform View { get; }

    protected abstract ScrollMotion Motion { get; }
    protected abstract ScrollBarRoom.Bar HorizontalSettings { get; }
    protected abstract ScrollBarRoom.Bar VerticalSettings { get; }

    /// <summary>As measured last: the box of the view, and that of the content, which limits the movements.</summary>
    protected abstract (Rect View, Rect Content) Boxes { get; }

    [Message] public virtual void StopMovement() => Speed = default;

    public virtual void OnDragPress(PointerData data)
    {
        if (Answers(data)) StopMovement();
    }

    public virtual void OnBeginDrag(PointerData data)
    {
        if (!Answers(data)) return;
        Measure();
        RectTools.ToLocalPoint(View, data.Position, data.PressCamera, out _grip);
        _holder = data.Id;
        DragStart = Moved!.AnchoredPosition;
    }

    public virtual void OnDrag(PointerData data)
    {
        if (!Answers(data)) return;
        // The drag may not have begun here: another view can hand it over halfway, or this one was disabled meanwhile.
        if (_holder is null) OnBeginDrag(data);
        if (_holder != data.Id || !RectTools.ToLocalPoint(View, data.Position, data.PressCamera, out var point)) return;
        Measure();
        var (view, content) = Boxes;
        SetContentAnchoredPosition(Motion.Drag(view, content, Moved!.AnchoredPosition, DragStart + point - _grip));
    }

    public virtual void OnEndDrag(PointerData data)
    {
        if (_holder == data.Id) _holder = null;
    }

    public virtual void OnWheel(PointerData data)
    {
        if (!IsOn || !Moved) return;
        RequireLayout();
        Measure();
        var (view, content) = Boxes;
        SetContentAnchoredPosition(Motion.Turn(view, content, Moved.AnchoredPosition, data.Wheel));
    }

    public virtual void SetWidths() => _bars.SetWidths(Moved);
    public virtual void SetHeights() => _bars.SetHeights(Moved);

    public virtual void Rebuild(CanvasRebuild.Step step)
    {
        if (step == CanvasRebuild.Step.BeforeLayout) _bars.Read(RectTransform, View, HorizontalSettings, VerticalSettings);
        if (step != CanvasRebuild.Step.AfterLayout) return;
        AfterLayout();
        IsLaidOut = true;
    }

    public virtual void LayoutDone() { }
    public virtual void GraphicsDone() { }

    protected abstract void Measure();
    protected abstract void AfterLayout();

    /// <summary>Scrolls to a normalized position.</summary>
    protected abstract void MoveTo(Axis axis, float place);

    /// <summary>All movements of the pointer and of released content end here. An axis that is locked keeps its place.</summary>
    protected virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (!Moved) return;
        var old = Moved.AnchoredPosition;
        var motion = Motion;
        position = new(motion.Horizontal ? position.x : old.x, motion.Vertical ? position.y : old.y);
        if (!position.Equals(old)) Place(position);
    }

    protected virtual void Place(Vector2 position)
    {
        Moved!.AnchoredPosition = position;
        Measure();
    }

    protected override void EnableStep()
    {
        ListenToBars(true);
        Mark();
    }

    protected override void DisableStep()
    {
        ListenToBars(false);
        CanvasRebuild.Forget(this);
        LayoutRebuild.MarkSplit(RectTransform);
        IsLaidOut = false;
        _holder = null;
        Speed = default;
    }

    /// <summary>Forces the first layout, before which sizes and positions are meaningless.</summary>
    protected void RequireLayout()
    {
        if (!IsLaidOut && !CanvasRebuild.IsLayoutRunning) Canvas.ForceUpdate();
    }

    /// <summary>During a drag the speed is only measured; otherwise the content glides.</summary>
    /// <param name="last">Where the content was a frame ago.</param>
    protected void Move(Vector2 last)
    {
        var speed = Speed;
        var position = Moved!.AnchoredPosition;
        var (view, content) = Boxes;
        if (_holder is null) SetContentAnchoredPosition(Motion.Glide(view, content, position, ref speed, Time.RealDelta));
        else if (Motion.Inertia) speed = ScrollMotion.Follow(speed, position - last, Time.RealDelta);
        Speed = speed;
    }

    protected void ShowBars(Rect view, Rect content)
    {
        ScrollBarRoom.Show(VerticalSettings, ScrollBarRoom.IsNeeded(view, content, Axis.Vertical));
        ScrollBarRoom.Show(HorizontalSettings, ScrollBarRoom.IsNeeded(view, content, Axis.Horizontal));
    }

    protected void ChangeBar(ref ScrollBar? bar, ScrollBar? value)
    {
        if (IsOn) ListenToBars(false);
        Change(ref bar, value);
        if (IsOn) ListenToBars(true);
    }

    protected void Change<T>(ref T member, T value)
    {
        RequireAlive();
        member = value;
        Mark();
    }

    /// <summary>Asks for a layout, after which the content is measured again.</summary>
    protected void Mark()
    {
        if (!IsOn) return;
        CanvasRebuild.MarkLayout(this);
        LayoutRebuild.Mark(RectTransform);
    }

    bool Answers(PointerData data) => IsOn && Moved && data.Button == KeyCode.MouseLeft;

    void ListenToBars(bool listens)
    {
        Listen(HorizontalSettings.Control, MoveHorizontally);
        Listen(VerticalSettings.Control, MoveVertically);

        void Listen(ScrollBar? bar, EventAction<float> listener)
        {
            if (!bar) return;
            if (listens) bar.Changed.Add(listener);
            else bar.Changed.Remove(listener);
        }
    }

    void MoveHorizontally(float place) => MoveTo(Axis.Horizontal, place);
    void MoveVertically(float place) => MoveTo(Axis.Vertical, place);
}
