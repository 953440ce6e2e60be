using System;

namespace Engine.UI;

/// <summary>
/// What has to be laid out or drawn anew. Once a frame, after the late steps, and whenever somebody asks, one run does all of
/// it and nothing else.
/// </summary>
public static class CanvasRebuild
{
    public enum Step { BeforeLayout, Layout, AfterLayout, Graphics }

    static MarkedElements s_layout = new(), s_graphics = new(), s_spare = new();

    static CanvasRebuild() => Game.Ended += static () =>
    {
        s_layout.Clear();
        s_graphics.Clear();
    };

    /// <summary>A run is going on; asking for another does nothing.</summary>
    public static bool IsRunning { get; private set; }

    /// <summary>The run is at its layout steps.</summary>
    public static bool IsLayoutRunning { get; private set; }

    /// <summary>Marked during a run, it takes part in the next one.</summary>
    public static void MarkLayout(ICanvasElement element) => s_layout.Add(element);

    /// <summary>Marked during layout, it takes part in the same run; marked later, in the next one.</summary>
    public static void MarkGraphics(ICanvasElement element) => s_graphics.Add(element);

    /// <summary>Takes it out, also of a run that is going on.</summary>
    public static void Forget(ICanvasElement element)
    {
        s_layout.Remove(element);
        s_graphics.Remove(element);
        s_spare.Remove(element);
    }

    /// <summary>Its layout is being done right now. Tells whether it was marked.</summary>
    internal static bool ForgetLayout(RectTransform rect) => s_layout.Remove(rect) | (IsLayoutRunning && s_spare.Remove(rect));

    /// <summary>Hands over the marked rectangles below another one, deeper than so many levels; also those whose turn in this run is still to come.</summary>
    internal static bool TakeLayoutsBelow(RectTransform top, int depth, MarkedElements into)
    {
        if (IsLayoutRunning) s_spare.MoveBelow(top, depth, into);
        s_layout.MoveBelow(top, depth, into);
        return into.Count > 0;
    }

    public static void Run()
    {
        if (IsRunning) return;
        IsRunning = true;
        try
        {
            Canvas.PlaceAll();
            if (s_layout.Count > 0) LayOut(Take(ref s_layout));
            if (s_graphics.Count > 0) Draw(Take(ref s_graphics));
        }
        finally
        {
            IsRunning = IsLayoutRunning = false;
            s_spare.Clear();
        }
    }

    static void LayOut(MarkedElements elements)
    {
        IsLayoutRunning = true;
        elements.SortByDepth();
        for (var step = Step.BeforeLayout; step <= Step.AfterLayout; step++) elements.Call(static (e, step) => e.Rebuild(step), step);
        elements.Call(static (e, _) => e.LayoutDone(), Step.AfterLayout);
        IsLayoutRunning = false;
    }

    static void Draw(MarkedElements elements)
    {
        elements.Call(static (e, step) => e.Rebuild(step), Step.Graphics);
        elements.Call(static (e, _) => e.GraphicsDone(), Step.Graphics);
    }

    /// <summary>What is marked from now on goes into an empty row.</summary>
    static MarkedElements Take(ref MarkedElements marked)
    {
        s_spare.Clear();
        (marked, s_spare) = (s_spare, marked);
        return s_spare;
    }
}
