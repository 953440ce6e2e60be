using System;

namespace Engine.UI;

/// <summary>Puts the children into cells of one size.</summary>
public sealed class GridLayout : LayoutGroup
{
    public enum Corner { UpperLeft, UpperRight, LowerLeft, LowerRight }

    /// <summary>What is filled first: a row or a column.</summary>
    public enum Axis { Horizontal, Vertical }

    public enum Constraint { Flexible, FixedColumns, FixedRows }

    /// <summary>How far a row of cells may exceed the available width through rounding errors.</summary>
    const float Rounding = 1e-3f;

    [Saved] public Vector2 CellSize { get; set => Change(ref field, Vector2.Max(value, default)); } = new(100, 100);
    [Saved] public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>Where the first child stands.</summary>
    [Saved] public Corner StartCorner { get; set => Change(ref field, value); }

    [Saved] public Axis StartAxis { get; set => Change(ref field, value); }

    /// <summary>A flexible grid takes as many columns as fit, at least one.</summary>
    [Saved] public Constraint Limit { get; set => Change(ref field, value); }

    /// <summary>How many columns or rows a fixed grid has.</summary>
    [Saved] public int Count { get; set => Change(ref field, Math.Max(value, 1)); } = 2;

    protected override LayoutAnswer Measure(RectTransform.Axis axis)
    {
        var (count, columns, rows) = Cells();
        if (axis == RectTransform.Axis.Vertical) return Answer(axis, rows, rows);
        // A flexible grid can be a single column; it likes to be about as wide as high.
        return Limit == Constraint.Flexible ? Answer(axis, 1, (int)MathF.Ceiling(MathF.Sqrt(count))) : Answer(axis, columns, columns);
    }

    protected override void Set(RectTransform.Axis axis)
    {
        var (count, columns, rows) = Cells();
        if (count == 0) return;
        var across = axis == RectTransform.Axis.Horizontal;
        var inRows = StartAxis == Axis.Horizontal;
        var line = inRows ? columns : rows;
        var used = across == inRows ? Math.Min(line, count) : (count + line - 1) / line;
        var cell = RectTransform.On(CellSize, axis);
        var step = RectTransform.On(CellSize + Spacing, axis);
        var start = StartOf(axis, Length(axis, used));
        var backward = across
            ? StartCorner is Corner.UpperRight or Corner.LowerRight
            : StartCorner is Corner.LowerLeft or Corner.LowerRight;
        var i = 0;
        foreach (var child in Children)
        {
            var place = across == inRows ? i % line : i / line;
            Place(child, axis, start + step * (backward ? used - 1 - place : place), cell);
            i++;
        }
    }

    /// <summary>How many children there are, and into how many columns and rows they go.</summary>
    (int Count, int Columns, int Rows) Cells()
    {
        var count = 0;
        foreach (var _ in Children) count++;
        var columns = Limit switch
        {
            Constraint.FixedColumns => Count,
            Constraint.FixedRows => (count + Count - 1) / Count,
            _ => Fitting(),
        };
        return (count, columns, Limit == Constraint.FixedRows ? Count : (count + columns - 1) / columns);
    }

    int Fitting()
    {
        var room = RectTransform.Rect.width - Padding.left - Padding.right + Spacing.x + Rounding;
        var step = CellSize.x + Spacing.x;
        return step > 0 ? (int)Math.Clamp(room / step, 1, 1 << 20) : 1 << 20;
    }

    float Length(RectTransform.Axis axis, int cells) =>
        cells * RectTransform.On(CellSize, axis) + Math.Max(cells - 1, 0) * RectTransform.On(Spacing, axis);

    LayoutAnswer Answer(RectTransform.Axis axis, int least, int preferred) =>
        new(Padding.Both(axis) + Length(axis, least), Padding.Both(axis) + Length(axis, preferred), -1, 0);
}
