using Engine;
using Engine.Events;
using Engine.Pointers;
using Engine.UI;
using Veltra.Framework;
using static Engine.RectTransform;

namespace KZ;

/// <summary>
/// A scroll view for long lists. Only the lines near the view have cells, which come from a pool. A line is one cell, or with a grid all
/// that lie side by side. Positions count from 0 at the first item to 1 at the last.
/// </summary>
public abstract partial class UILoopScrollRect : ScrollingView, ILayoutElement
{
    public enum MovementType { Unrestricted, Elastic, Clamped }

    public enum ScrollbarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport }

    /// <summary>Its value is <see cref="normalizedPosition"/>.</summary>
    public class ScrollRectEvent : WiredEvent<Vector2>;

    /// <summary>Makes the cells, which need a <see cref="UIBaseCell"/> to be given their items.</summary>
    public UISimpleObjectPool? objectPool;

    /// <summary>
    /// A line is taken away once the content reaches this far beyond the view without it. Grows with the largest line, so that a line that
    /// was just added stays.
    /// </summary>
    public float threshold = 100;

    /// <summary>See <see cref="ScrollMotion"/> for this and the other settings of the movement.</summary>
    public float rubberScale = 1;

    /// <summary>
    /// For lists that grow from their end, whose content is anchored there. The indexes of refills count from the other side.
    /// </summary>
    public bool reverseDirection;

    /// <summary>Set in the creation step: 1 when the content moves along x, -1 along y.</summary>
    protected int directionSign;

    /// <summary>The parent of the cells. It needs a layout group that places them and a <see cref="ContentFitter"/>.</summary>
    [Saved] public RectTransform? content { get; set; }

    /// <summary>The rectangle in which the content is seen. Null means the list's own.</summary>
    [Saved] public RectTransform? viewport { get; set => Change(ref field, value); }

    [Saved] public bool horizontal { get; set; } = true;
    [Saved] public bool vertical { get; set; } = true;
    [Saved] public MovementType movementType { get; set; } = MovementType.Elastic;
    [Saved] public float elasticity { get; set; } = 0.1f;
    [Saved] public bool inertia { get; set; } = true;
    [Saved] public float decelerationRate { get; set; } = 0.135f;
    [Saved] public float scrollSensitivity { get; set; } = 1;

    /// <summary>Raised once a frame when the content has moved or changed its size, or the number of items has changed.</summary>
    [Saved] public ScrollRectEvent onValueChanged { get; set; } = new();

    // The list asks nothing of the layout groups above it.
    public virtual float minWidth => -1;
    public virtual float preferredWidth => -1;
    public virtual float flexibleWidth => -1;
    public virtual float minHeight => -1;
    public virtual float preferredHeight => -1;
    public virtual float flexibleHeight => -1;
    public virtual int layoutPriority => -1;

    public LayoutAnswer Width => new(minWidth, preferredWidth, flexibleWidth, layoutPriority);
    public LayoutAnswer Height => new(minHeight, preferredHeight, flexibleHeight, layoutPriority);

    private protected Axis Along => directionSign < 0 ? Axis.Vertical : Axis.Horizontal;

    public virtual void MeasureWidth() { }
    public virtual void MeasureHeight() { }

    /// <summary>Ends a load, in lists that know one.</summary>
    public virtual void FinishLoading() { }

    /// <summary>Adds or takes away at most one line at each side. Returns whether there was one.</summary>
    protected virtual bool UpdateCells(Rect viewBounds, Rect contentBounds) => false;

    protected abstract float GetDimension(Vector2 vector);

    /// <summary>How the content moves when it is scrolled on by that much.</summary>
    protected abstract Vector2 GetVector(float value);

    protected override void StartStep()
    {
        if (!content) Complain("content is missing");
        else if (!objectPool) Complain("objectPool is missing");
        else if (!objectPool.prefab) Complain("the pool's prefab is missing");
    }

    protected override void ResizedStep() => LayoutRebuild.Mark(RectTransform);

    private protected void RequireGrid(GridLayout.Constraint limit)
    {
        var grid = content ? content.Object.Get<GridLayout>() : null;
        if (grid && grid.Limit != limit) Log.Error($"[{GetType().Name}] unsupported GridLayoutGroup constraint");
    }

    void Complain(string what) => Log.Error($"'{GOUtil.GetAllPath(Object)}': {GetType().Name}: {what}");
}
