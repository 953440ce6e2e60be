using System;

namespace Engine.UI;

/// <summary>
/// Collects the elements whose layout or mesh is out of date. A run rebuilds these and no others: once a frame after the late
/// steps, and on request.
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

    /// <summary>An element marked during a run takes part in the next one.</summary>
    public static void MarkLayout(ICanvasElement element) => s_layout.Add(element);

    /// <summary>An element marked during the layout steps takes part in the same run; one marked later, in the next.</summary>
    public static void MarkGraphics(ICanvasElement element) => s_graphics.Add(element);

    /// <summary>Unmarks an element, also for a run that is going on.</summary>
    public static void Forget(ICanvasElement element)
    {
        s_layout.Remove(element);
        s_graphics.Remove(element);
        s_spare.Remove(element);
    }

    /// <summary>Unmarks a rectangle that is being laid out right now.</summary>
    internal static void ForgetLayout(RectTransform rect)
    {
        s_layout.Remove(rect);
        if (IsLayoutRunning) s_spare.Remove(rect);
    }

    /// <summary>
    /// Moves the marked rectangles below <paramref name="top"/> that lie deeper than <paramref name="depth"/> into another set,
    /// including those still waiting in this run.
    /// </summary>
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

    /// <summary>Swaps the set with the spare one, so that new marks go into an empty set.</summary>
    static MarkedElements Take(ref MarkedElements marked)
    {
        s_spare.Clear();
        (marked, s_spare) = (s_spare, marked);
        return s_spare;
    }
}
