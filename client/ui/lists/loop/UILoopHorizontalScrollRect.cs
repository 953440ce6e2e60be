using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A <see cref="UILoopScrollRect"/> that goes from left to right. Its grid needs a fixed number of rows.</summary>
public sealed class UILoopHorizontalScrollRect : UILoopScrollRect
{
    protected override void CreateStep()
    {
        directionSign = 1;
        RequireGrid(GridLayout.Constraint.FixedRows);
    }

    protected override float GetDimension(Vector2 vector) => vector.x;
    protected override Vector2 GetVector(float value) => new(-value, 0);

    protected override bool UpdateCells(Rect viewBounds, Rect contentBounds)
    {
        var (start, end) = Beyond(viewBounds, contentBounds);
        var size = end < 0 ? NewCellAtEnd() : end > threshold ? DeleteCellAtEnd() : 0;
        size += start < 0 ? NewCellAtStart() : start > threshold ? DeleteCellAtStart(false) : 0;
        return size > 0;
    }
}
