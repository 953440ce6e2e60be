/*
 * Scrolls a masked list of 1,000 rows at high speed and reports the time, vertices and allocations
 * of a frame. Fling starts a game in a temporary folder, builds the list, steps through two rounds
 * of 600 frames and ends the game before it yields its line. The first round only warms up: its
 * times are overwritten and its allocations are not counted. As an iterator, Fling does nothing
 * until its result is enumerated.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Engine;
using Engine.Rendering;
using Engine.UI;

namespace Bench.engine.ui.scrolling;

/// <summary>A long list flies past under a mask: what late steps and canvases need for a frame of it.</summary>
public static class FlungListReport
{
    const int Frames = 600;
    const double Target = 2;

    [Report("a flung list of 1,000 rows in a rectangle mask")]
    public static IEnumerable<string> Fling()
    {
        string folder = Directory.CreateTempSubdirectory("bench-").FullName;
        Game.Start(new() { DataFolder = folder });
        var view = NewList(1000);
        var times = new double[Frames];
        int vertices = 0;
        long bytes = 0;
        for (int i = 0; i < Frames * 2; i++)
        {
            // The allocation count starts with the second round, at frame 600.
            if (i == Frames) bytes = GC.GetAllocatedBytesForCurrentThread();
            // Set anew in each frame, so the fling does not slow down, and turned round every 100
            // frames. At 6000 a second, 100 frames of 1/30 s make 20,000 units, while the rows add
            // up to 60,000.
            view.Velocity = new(0, i / 100 % 2 == 0 ? 6000 : -6000);
            long start = Stopwatch.GetTimestamp();
            Game.Step(1 / 30f);
            // The index wraps, so the second round replaces the times of the first.
            times[i % Frames] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            vertices = Math.Max(vertices, CanvasDrawings.All[0].VertexCount);
        }
        // Bytes per frame, rounded down, for this thread alone.
        bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / Frames;
        Game.End();
        Directory.Delete(folder, true);
        Array.Sort(times);
        // Relies on the sorting above. Index 300 is the median, and index 594 leaves only the five
        // slowest frames out.
        double median = times[Frames / 2], worst = times[Frames * 99 / 100];
        yield return $"a flung list of 1,000 rows in a rectangle mask: {median:0.00} ms, {worst:0.00} ms in the slowest frames, "
            + $"{vertices} vertices, {bytes} B  target {Target} ms, 0 B  {Line.Verdict(median < Target && bytes == 0)}";
    }

    static ScrollView NewList(int rows)
    {
        // The view is 500 high and the rows 60, so little more than eight fit in at a time.
        var view = New<Image>(New<Canvas>(null, default), new(400, 500)).Object.Add<ScrollView>();
        view.Object.Add<RectMask>();
        var content = New<ColumnLayout>(view, new(400, 500));
        // Anchors and pivot at the top left keep the upper edge in place when the fitter changes
        // the height.
        content.RectTransform.AnchorMin = content.RectTransform.AnchorMax = content.RectTransform.Pivot = new(0, 1);
        content.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        for (int i = 0; i < rows; i++)
        {
            var row = New<Image>(content, default);
            var size = row.Object.Add<LayoutElement>();
            (size.PreferredWidth, size.PreferredHeight) = (400, 60);
            New<Image>(row, new(50, 50));
            New<Image>(row, new(200, 30));
        }
        view.Horizontal = false;
        view.Content = content.RectTransform;
        return view;
    }

    static T New<T>(Component? parent, Vector2 size) where T : Component, new()
    {
        var part = new SceneObject().Add<T>();
        // The canvas is made without a parent and stays a root.
        if (parent) part.Transform.SetParent(parent.Transform, false);
        ((RectTransform)part.Transform).SizeDelta = size;
        return part;
    }
}
