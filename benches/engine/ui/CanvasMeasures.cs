/*
 * Measures what a canvas costs when all of it moves and when nothing changes, and reports its draw
 * calls. The rows are built by Fill on the first call that finds no children under _content, not
 * by the constructor. Move and Rest then update the drawings, while Copy takes the finished
 * vertices as the least work a move could need. DrawCalls builds a small and a large canvas in
 * turn and compares their batches.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Rendering;
using Engine.UI;

namespace Bench.engine.ui;

/// <summary>Canvases with rows of a background, an icon and a label, as lists are made of.</summary>
public sealed class CanvasMeasures(int rows) : MeasuredGame(font: true)
{
    const int Letters = 38;

    readonly RectTransform _content = new SceneObject().Add<RectTransform>();
    /// <summary>
    /// A row has a background, an icon and 38 letters, so 40 quads of four vertices. 300 rows make
    /// 12,000 quads and 48,000 vertices.
    /// </summary>
    readonly UIVertex[] _copy = new UIVertex[rows * (2 + Letters) * 4];
    float _place;

    [Measure("everything on a canvas of 12,000 quads moves", Size = 300, Peer = nameof(Copy), Target = 10, TargetBytes = 0)]
    public void Move()
    {
        if (_content.ChildCount == 0) Fill();
        // The place goes from 0 to 1 and back, so each call is a real move.
        _content.AnchoredPosition = new(_place = 1 - _place, 0);
        CanvasDrawings.Update();
    }

    public void Copy()
    {
        // Calls Move and not just Fill, because the vertices exist only after the drawings have
        // been updated.
        if (_content.ChildCount == 0) Move();
        CanvasDrawings.All[0].Vertices.AsSpan(0, _copy.Length).CopyTo(_copy);
    }

    [Measure("a still page with 2,000 graphics, beside one with 20", Size = 667, PeerSize = 7, Target = 1.1, TargetBytes = 0)]
    public void Rest()
    {
        if (_content.ChildCount == 0) Fill();
        CanvasDrawings.Update();
    }

    [Report("draw calls of a list with background, icon and label")]
    public static IEnumerable<string> DrawCalls()
    {
        var (few, many) = (DrawCalls(7), DrawCalls(667));
        yield return $"{"draw calls of a list with background, icon and label",-60} {many,10}"
            + $"  target {few}, as with 7 rows  {Line.Verdict(many == few)}";
    }

    static int DrawCalls(int rows)
    {
        // Disposed on return, before the next count builds its own canvas, so that All[0] is the
        // canvas of this call.
        using var canvas = new CanvasMeasures(rows);
        canvas.Move();
        return CanvasDrawings.All[0].BatchCount;
    }

    void Fill()
    {
        _content.SetParent(new SceneObject().Add<Canvas>().Transform, false);
        var icon = new Sprite(new Texture2D(8, 8), new(0, 0, 8, 8), default);
        // The rows stand in three columns, so they fill about 700 units of height whatever their
        // number: 300 rows are 100 lines of 7.
        var height = 2100f / rows;
        for (var i = 0; i < rows; i++)
        {
            // The integer division i / 3 gives the line and i % 3 the column. With 300 rows, row 4
            // lies at x = 0 and y = 345 - 7 = 338.
            var row = Add<Image>(_content, new(i % 3 * 400 - 400, 345 - i / 3 * height), new(398, height));
            Add<Image>(row, new(-195, 0), new(3, height)).Sprite = icon;
            var label = Add<Label>(row, new(5, 0), new(380, height));
            label.Text = new('a', Letters);
            // Shrinks the letters with the row: 7 rows are 300 high and get the limit of 18, while
            // 667 rows are about 3.1 high and get 2.
            label.FontSize = (int)Math.Min(height / 1.4f, 18);
        }

        static T Add<T>(Component parent, Vector2 place, Vector2 size) where T : Graphic, new()
        {
            var graphic = new SceneObject().Add<T>();
            graphic.Transform.SetParent(parent.Transform, false);
            graphic.RectTransform.AnchoredPosition = place;
            graphic.RectTransform.SizeDelta = size;
            return graphic;
        }
    }
}
