/*
 * Sends 1,000 mouse moves through the event system over 500 blocks, beside a plain test of the
 * same points against the same rectangles.
 */
using Engine;
using Engine.Pointers;
using Engine.UI;

namespace Bench.engine.pointers;

/// <summary>A mouse that runs over a full page.</summary>
public class PointerMeasures : MeasuredGame
{
    sealed class Block : Graphic;

    const int Moves = 1000, Graphics = 500, Columns = 25;

    readonly Rect[] places = new Rect[Graphics];
    /// <summary>
    /// Keeps the hits, so that the runtime can't drop the tests as unused.
    /// </summary>
    int found;

    public PointerMeasures()
    {
        var canvas = new SceneObject().Add<Canvas>();
        for (int i = 0; i < Graphics; i++)
        {
            // 25 columns and 20 rows with gaps of 5: number 26 lies at (50, 35).
            places[i] = new(i % Columns * 50, i / Columns * 35, 45, 30);
            var rect = new SceneObject().Add<Block>().RectTransform;
            rect.SetParent(canvas.Transform, false);
            // With all three at zero, AnchoredPosition means the same corner as the position of
            // the Rect.
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = default;
            rect.AnchoredPosition = places[i].Position;
            rect.SizeDelta = places[i].Size;
        }
        Game.Step(0.1f);
    }

    [Measure("1,000 pointer moves over 500 graphics", Peer = nameof(TestRectangles), Target = 5, TargetBytes = 0)]
    public void Move()
    {
        for (int i = 0; i < Moves; i++)
            EventSystem.Read(new(InputKind.Move) { Pointer = InputRecord.Mouse, Position = PointAt(i) });
    }

    public void TestRectangles()
    {
        for (int i = 0; i < Moves; i++)
        {
            Vector2 point = PointAt(i);
            foreach (var place in places)
                if (place.Contains(point)) found++;
        }
    }

    /// <summary>
    /// Wraps at the grid's extent, 25 * 50 by 20 * 35: move 200 gives (150, 500).
    /// </summary>
    static Vector2 PointAt(int move) => new(move * 7 % 1250, move * 13 % 700);
}
