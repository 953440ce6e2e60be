/*
 * Checks when the layout and drawing of the UI are redone: in which order the steps of a run come,
 * which marks count for which run, and that no more is measured than has changed. Row, Logger and
 * Grower are probes that count, record or interfere while a run is going on. The tests start runs
 * through Canvas.ForceUpdate, LayoutRebuild.Now, CanvasRebuild.Run or a game step, and then read
 * the probes or the resulting places.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui.rebuild;

public sealed class CanvasRebuildTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Counts how often it is measured, and calls <see cref="Resized"/> when its size changes.</summary>
    sealed class Row : UIComponent, ILayoutElement
    {
        /// <summary>
        /// Raised by MeasureWidth alone, so a pass that measures both axes counts once.
        /// </summary>
        public int Measured;
        /// <summary>
        /// A plain field that marks nothing when it changes, so the layout has to be started by
        /// hand afterwards.
        /// </summary>
        public float Wish = 30;
        public Action? Resized;

        public LayoutAnswer Width => new(-1, 100, -1, 0);
        public LayoutAnswer Height => new(-1, Wish, -1, 0);
        public void MeasureWidth() => Measured++;
        public void MeasureHeight() { }
        protected override void ResizedStep() => Resized?.Invoke();
    }

    sealed class Logger : UIComponent, ICanvasElement
    {
        public readonly List<string> Log = [];
        public Action<CanvasRebuild.Step>? Act;

        public void Rebuild(CanvasRebuild.Step step)
        {
            Log.Add(step.ToString());
            // Called after the entry is written, so the log shows the step even when the action
            // marks the logger or starts another run in it.
            Act?.Invoke(step);
        }

        public void LayoutDone() => Log.Add("done");
        public void GraphicsDone() => Log.Add("drawn");

        /// <summary>
        /// Empties the log as well, so the next call shows just what came later.
        /// </summary>
        public string Take()
        {
            var log = string.Join(" ", Log);
            Log.Clear();
            return log;
        }
    }

    sealed class Grower : UIComponent
    {
        public readonly List<float> Places = [];

        protected override void LateStep()
        {
            // In later frames four places are already there and the loop adds nothing. Each place
            // is read right after a forced run, inside the same late step.
            while (Places.Count < 4)
            {
                var row = Add<Row>(Transform);
                Canvas.ForceUpdate();
                Places.Add(row.RectTransform.AnchoredPosition.y);
            }
        }
    }

    static T Add<T>(Component? parent = null) where T : Component, new()
    {
        var part = new SceneObject(typeof(T).Name).Add<T>();
        if (parent != null) part.Transform.SetParent(parent.Transform, false);
        return part;
    }

    [Fact]
    public void Each_row_has_its_place_before_the_next_is_added()
    {
        var list = Add<ColumnLayout>();
        list.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        var grower = list.Object.Add<Grower>();
        _game.Step();
        // Rows are 30 high and the position is that of their middle: -15, then 30 lower each time,
        // however far the fitter has stretched the list meanwhile.
        Assert.Equal([-15, -45, -75, -105], grower.Places);
    }

    [Fact]
    public void Rows_that_leave_are_gone_in_the_same_forced_run()
    {
        var list = Add<ColumnLayout>();
        var rows = new Row[4];
        for (var i = 0; i < 4; i++) rows[i] = Add<Row>(list);
        Canvas.ForceUpdate();
        // One row is destroyed and one moves away, so both ways of leaving must let the third move
        // up to the first place.
        SceneObject.DestroyNow(rows[0].Object);
        rows[1].Transform.SetParent(null, false);
        Canvas.ForceUpdate();
        Assert.Equal(-15, rows[2].RectTransform.AnchoredPosition.y);
        // The same for a row that is destroyed while the layout places the children.
        rows[2].Wish = 50;
        // The new height makes the layout resize the row, which destroys it in the middle of the
        // run. The step afterwards lets the last row move up.
        rows[2].Resized = () => SceneObject.DestroyNow(rows[2].Object);
        LayoutRebuild.Now(list.RectTransform);
        _game.Step();
        Assert.Equal(-15, rows[3].RectTransform.AnchoredPosition.y);
    }

    [Fact]
    public void Only_the_chain_of_what_has_changed_is_laid_out()
    {
        var screen = Add<ColumnLayout>();
        // A plain rectangle stands between the screen and each list, so the two lists are separate
        // chains.
        var lists = new[] { Add<ColumnLayout>(Add<RectTransform>(screen)), Add<ColumnLayout>(Add<RectTransform>(screen)) };
        foreach (var list in lists) list.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        var rows = new[] { Add<Row>(lists[0]), Add<Row>(lists[1]) };
        _game.Step(3);
        // The first steps settle the new parts; the counts start afterwards.
        rows[0].Measured = rows[1].Measured = 0;
        _game.Step();
        Assert.Equal(0, rows[0].Measured + rows[1].Measured);
        Add<Row>(lists[0]);
        Canvas.ForceUpdate();
        _game.Step(2);
        // The old row in the changed list is measured once over the forced run and two further
        // steps, and the other list not at all. The counts aren't reset, so the next addition
        // brings 2.
        Assert.Equal((1, 0), (rows[0].Measured, rows[1].Measured));
        Add<Row>(lists[0]);
        LayoutRebuild.Now(lists[0].RectTransform);
        _game.Step(2);
        Assert.Equal((2, 0), (rows[0].Measured, rows[1].Measured));
    }

    [Fact]
    public void Marks_count_for_the_run_that_can_still_honour_them()
    {
        var logger = Add<Logger>();
        CanvasRebuild.MarkLayout(logger);
        // A layout mark set in the layout step comes too late for this run and is kept for the
        // next. A graphics mark set during layout still counts for this run, and one set while
        // drawing for the next. A run started within a run adds nothing to the log.
        logger.Act = step =>
        {
            if (step == CanvasRebuild.Step.Layout) CanvasRebuild.MarkLayout(logger);
            CanvasRebuild.MarkGraphics(logger);
            CanvasRebuild.Run();
        };
        CanvasRebuild.Run();
        Assert.Equal("BeforeLayout Layout AfterLayout done Graphics drawn", logger.Take());
        logger.Act = null;
        CanvasRebuild.Run();
        Assert.Equal("BeforeLayout Layout AfterLayout done Graphics drawn", logger.Take());
        // The second run had no action that set new marks, so nothing is left for the third.
        CanvasRebuild.Run();
        Assert.Equal("", logger.Take());
    }

    [Fact]
    public void A_forced_layout_reaches_the_marked_chains_below()
    {
        var panel = Add<RectTransform>();
        var outer = Add<ColumnLayout>(panel);
        var frame = Add<LayoutElement>(outer);
        // The frame between the two groups is no group itself, so the forced layout must reach
        // through it. The inner row is stretched over the frame and gets its width from there.
        var inner = Add<RowLayout>(frame);
        inner.RectTransform.AnchorMin = default;
        inner.RectTransform.AnchorMax = Vector2.One;
        inner.RectTransform.SizeDelta = default;
        inner.ExpandsWidth = true;
        var row = Add<Row>(inner);
        foreach (var width in (float[])[250, 400])
        {
            frame.PreferredWidth = width;
            outer.RectTransform.SizeDelta = new(width, 100);
            LayoutRebuild.Now(panel);
            // The row prefers 100 but is expanded over the whole width. The second width shows
            // that it follows a change too.
            Assert.Equal(width, row.RectTransform.Rect.width);
        }
    }

    [Fact]
    public void Contradicting_parts_end_each_run()
    {
        var row = Add<RowLayout>();
        var other = Add<RowLayout>();
        row.ControlsWidth = row.ControlsHeight = true;
        var child = Add<Row>(row);
        // The group, this fitter and the aspect fitter below all claim the width of the same
        // child.
        child.Object.Add<ContentFitter>().Horizontal = ContentFitter.Fit.Minimum;
        var aspect = child.Object.Add<AspectFitter>();
        aspect.AspectMode = AspectFitter.Mode.FitInParent;
        aspect.AspectRatio = 3;
        // The layout of each row changes the other one, so it would never end by itself.
        child.Resized = () => other.Spacing++;
        Add<Row>(other).Resized = () => row.Spacing++;
        Add<Row>(other);
        // That these calls return is the main point. The width of 100 shows that the group's
        // preferred width has won.
        _game.Step(3);
        LayoutRebuild.Now(row.RectTransform);
        Assert.Equal(100, child.RectTransform.Rect.width);
    }
}
