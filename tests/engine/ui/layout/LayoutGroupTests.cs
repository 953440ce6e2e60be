/*
 * Builds small trees of layout groups, elements and fitters, has them laid out by
 * Canvas.ForceUpdate or by game steps, and compares the resulting rectangles with worked numbers.
 * Group and Child create the parts, and Places reads a group's children back as text measured from
 * its upper left corner, in sibling order. The helpers are static and take no game, but each test
 * case has its own TestGame, which Dispose ends.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using Xunit;
using static Engine.RectTransform;

namespace Tests.engine.ui.layout;

public sealed class LayoutGroupTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    static T Group<T>(float width, float height, float padding = 0, Component? parent = null) where T : LayoutGroup, new()
    {
        var group = new SceneObject("group").Add<T>();
        if (parent != null) group.Transform.SetParent(parent.Transform, false);
        group.RectTransform.SizeDelta = new(width, height);
        group.Padding = new(padding, padding, padding, padding);
        return group;
    }

    /// <summary>
    /// The same three numbers go to both axes, so a child that wants a width of 50 also wants a
    /// height of 50. The default of -1 means no opinion, which leaves the size to other components
    /// or to the group.
    /// </summary>
    static LayoutElement Child(Component group, float min = -1, float preferred = -1, float flexible = -1)
    {
        var child = new SceneObject("child").Add<LayoutElement>();
        child.MinWidth = min;
        child.PreferredWidth = preferred;
        child.FlexibleWidth = flexible;
        child.MinHeight = min;
        child.PreferredHeight = preferred;
        child.FlexibleHeight = flexible;
        child.Transform.SetParent(group.Transform, false);
        return child;
    }

    /// <summary>"left,top,width,height" of each active child, from the upper left corner of the group.</summary>
    static string Places(Component group) => string.Join(" ", Enumerable.Range(0, group.Transform.ChildCount)
        .Select(i => (RectTransform)group.Transform.GetChild(i)).Where(child => child.Object.Active).Select(child =>
        {
            var own = child.Rect;
            var outer = ((RectTransform)group.Transform).Rect;
            // Rect counts from the pivot, so the child's left edge is its local position plus the
            // start of its own rect. In a group whose rect starts at -200, a child at -105 with a
            // rect from -50 stands at -105 - 50 + 200 = 45.
            var left = child.LocalPosition.x + own.x - outer.x;
            // The y axis points up, so the distance from the top is the group's upper edge minus
            // the child's.
            var top = outer.YMax - child.LocalPosition.y - own.YMax;
            return $"{left:0.##},{top:0.##},{own.width:0.##},{own.height:0.##}";
        }));

    /// <summary>
    /// Padding and gaps leave 370 of 400 units, and three children of 100 leave 70 of these over.
    /// Alignment puts 35 or 70 before the first child, or two children of weight 1 get 35 more
    /// each. A width of 260 leaves 230 for three, so 76.67 each, between minimum and preferred. At
    /// 100 the minimum of 50 holds, and the row runs out to the right from the padding even though
    /// it is aligned to the right.
    /// </summary>
    [Theory]
    [InlineData(400, "0 0 0", TextAnchor.UpperCenter, "45,10,100,100 150,10,100,100 255,10,100,100")]
    [InlineData(400, "0 0 0", TextAnchor.LowerRight, "80,190,100,100 185,190,100,100 290,190,100,100")]
    [InlineData(400, "0 1 1", TextAnchor.UpperLeft, "10,10,100,100 115,10,135,280 255,10,135,280")]
    [InlineData(260, "0 0 0", TextAnchor.MiddleCenter, "10,100,76.67,100 91.67,100,76.67,100 173.33,100,76.67,100")]
    [InlineData(100, "0 0 0", TextAnchor.UpperRight, "10,10,50,100 65,10,50,100 120,10,50,100")]
    public void A_row_shares_its_width(float width, string flexible, TextAnchor alignment, string expected)
    {
        var row = Group<RowLayout>(width, 300, 10);
        row.Spacing = 5;
        row.Alignment = alignment;
        // The weight counts for the height too: a child with weight 1 fills the 280 units between
        // the paddings, one with 0 stays at 100.
        foreach (var weight in flexible.Split(' ')) Child(row, 50, 100, float.Parse(weight));
        Canvas.ForceUpdate();
        Assert.Equal(expected, Places(row));
    }

    [Fact]
    public void A_column_leaves_the_sizes_that_it_does_not_control()
    {
        var column = Group<ColumnLayout>(200, 300, 10);
        column.ControlsHeight = false;
        column.ExpandsHeight = true;
        column.Alignment = TextAnchor.MiddleLeft;
        // The column still controls the width, so 7 becomes the preferred 100. The heights of 40
        // and 80 stay, although the elements would prefer 100.
        foreach (var height in (float[])[40, 80]) Child(column, 0, 100).RectTransform.SizeDelta = new(7, height);
        // This child keeps its own 100 by 100 in the middle of the group, which is the third place
        // expected below. The inactive one after it is left out by Places.
        Child(column).IgnoresLayout = true;
        Child(column).Object.SetActive(false);
        Canvas.ForceUpdate();
        // 160 units are left over. Each child gets 80 of them and stands in the middle of its room.
        Assert.Equal("10,50,100,40 10,170,100,80 50,100,100,100", Places(column));
        // The real heights count here: 40 + 80 and twice the padding of 10.
        Assert.Equal(140, LayoutSizes.Preferred(column.RectTransform, Axis.Vertical));
    }

    /// <summary>
    /// A cell and its gap take 110 by 55. Child 7 in three columns is in row 2, column 1, so at
    /// 110,110; filled by columns with three rows it is in column 2, row 1, so at 220,55. The
    /// flexible grid fits four columns into 430, which puts it in row 1, column 3. From the lower
    /// right, child 0 gets the last cell of the 3 by 3 block. A count of -2 acts as 1, so child 7
    /// stands at 7 * 55 = 385.
    /// </summary>
    [Theory]
    [InlineData(GridLayout.Constraint.FixedColumns, 3, GridLayout.Axis.Horizontal, GridLayout.Corner.UpperLeft, 7, "110,110")]
    [InlineData(GridLayout.Constraint.FixedRows, 3, GridLayout.Axis.Vertical, GridLayout.Corner.UpperLeft, 7, "220,55")]
    [InlineData(GridLayout.Constraint.FixedColumns, 3, GridLayout.Axis.Vertical, GridLayout.Corner.UpperLeft, 7, "220,55")]
    [InlineData(GridLayout.Constraint.Flexible, 1, GridLayout.Axis.Horizontal, GridLayout.Corner.UpperLeft, 7, "330,55")]
    [InlineData(GridLayout.Constraint.FixedColumns, 3, GridLayout.Axis.Horizontal, GridLayout.Corner.LowerRight, 0, "220,110")]
    [InlineData(GridLayout.Constraint.FixedColumns, -2, GridLayout.Axis.Horizontal, GridLayout.Corner.UpperLeft, 7, "0,385")]
    public void A_grid_counts_its_cells_from_a_corner(
        GridLayout.Constraint limit, int count, GridLayout.Axis axis, GridLayout.Corner corner, int child, string expected)
    {
        var grid = Group<GridLayout>(430, 400);
        grid.CellSize = new(100, 50);
        grid.Spacing = new(10, 5);
        grid.Limit = limit;
        grid.Count = count;
        grid.StartAxis = axis;
        grid.StartCorner = corner;
        for (var i = 0; i < 9; i++) Child(grid);
        Canvas.ForceUpdate();
        Assert.Equal(expected + ",100,50", Places(grid).Split(' ')[child]);
    }

    [Fact]
    public void The_highest_priority_with_an_opinion_counts_and_the_minimum_holds()
    {
        // The minimum of 30 is above the preferred 20 on purpose, and the two elements added next
        // have a higher priority but set no minimum.
        var element = Child(Group<RowLayout>(10, 10), 30, 20);
        var second = element.Object.Add<LayoutElement>();
        second.PreferredWidth = 25;
        second.FlexibleWidth = 2;
        second.Priority = 5;
        var third = element.Object.Add<LayoutElement>();
        third.PreferredWidth = 28;
        third.Priority = 5;
        var rect = element.RectTransform;
        const Axis across = Axis.Horizontal;
        // Of the two elements with priority 5 the larger preference, 28, wins over 25, and the
        // minimum then raises it to 30. Of, asked for the preference alone, gives the bare 28.
        Assert.Equal((30, 30, 2), (LayoutSizes.Min(rect, across), LayoutSizes.Preferred(rect, across), LayoutSizes.Flexible(rect, across)));
        Assert.Equal(28, LayoutSizes.Of(rect, across, e => e.Width.Preferred));
        // Nobody has an opinion on the flexible height, so the given fallback comes back.
        Assert.Equal(-7, LayoutSizes.Of(rect, Axis.Vertical, e => e.Height.Flexible, -7));
    }

    [Fact]
    public void Fitted_rows_are_placed_at_their_new_size_in_the_same_run()
    {
        var list = Group<ColumnLayout>(200, 10, 5);
        list.ControlsHeight = false;
        list.Spacing = 2;
        list.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        var rows = new LayoutElement[3];
        for (var i = 0; i < 3; i++)
        {
            rows[i] = Child(list, 10, 20 + 10 * i);
            // The rows want heights of 20, 30 and 40, but the middle one is fitted to its minimum
            // of 10.
            rows[i].Object.Add<ContentFitter>().Vertical = i == 1 ? ContentFitter.Fit.Minimum : ContentFitter.Fit.Preferred;
        }
        Canvas.ForceUpdate();
        // Each row starts 2 units below the fitted end of the one before: 5 + 20 + 2 = 27 and 27 +
        // 10 + 2 = 39. With the last 40 and the lower padding of 5 the list is 84 high. Rows
        // placed by their old sizes would give other numbers.
        Assert.Equal("5,5,20,20 5,27,30,10 5,39,40,40", Places(list));
        Assert.Equal(84, list.RectTransform.Rect.height);
    }

    [Fact]
    public void What_others_do_to_a_placed_child_is_put_right()
    {
        var row = Group<RowLayout>(300, 100);
        var child = Child(row, 0, 50);
        var next = Child(row, 0, 50);
        RectTransform? told = null;
        RectTransform.DrivenAgain += rect => told = rect;
        Canvas.ForceUpdate();
        // The group's own placing must not raise the event; a change from outside does so at once,
        // before the next run.
        Assert.Null(told);
        child.RectTransform.SizeDelta = new(80, 50);
        Assert.Same(child.RectTransform, told);
        Canvas.ForceUpdate();
        Assert.Equal("0,0,50,50 50,0,50,50", Places(row));
        // When the group doesn't control the width, the child keeps its own and the next one moves.
        row.ControlsWidth = false;
        child.RectTransform.SizeDelta = new(80, 50);
        // The sibling order decides the places, so the second child now comes first and the
        // widened one starts at 50.
        next.RectTransform.SiblingIndex = 0;
        Canvas.ForceUpdate();
        Assert.Equal("0,0,50,50 50,0,80,50", Places(row));

        // A fitter keeps its own size.
        var fitted = Child(new SceneObject().Add<RectTransform>(), 0, 40);
        fitted.Object.Add<ContentFitter>().Horizontal = ContentFitter.Fit.Preferred;
        // One width is below the preferred 40 and one above, so the fitter has to correct in both
        // directions.
        foreach (var width in (float[])[7, 80])
        {
            fitted.RectTransform.SizeDelta = new(width, 100);
            Canvas.ForceUpdate();
            Assert.Equal(40, fitted.RectTransform.Rect.width);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_change_is_laid_out_even_when_the_group_above_goes(bool hasMoreAbove)
    {
        Action<RowLayout, ColumnLayout>[] ways =
        [
            (outer, _) => outer.Enabled = false,
            (outer, _) => SceneObject.DestroyNow(outer),
            (_, inner) => inner.Transform.SetParent(null, false),
        ];
        // Every way takes the outer group apart, so each gets new groups.
        foreach (var leave in ways)
        {
            var outer = Group<RowLayout>(300, 100, 0, hasMoreAbove ? Group<GridLayout>(300, 100) : null);
            outer.ControlsHeight = false;
            var inner = Group<ColumnLayout>(100, 100, 0, outer);
            var first = Child(inner, 0, 20);
            Child(inner, 0, 20);
            Canvas.ForceUpdate();
            // The change comes while the outer group is still above, and that group goes before a
            // run could deal with it. The inner column must be laid out nevertheless: the first
            // child grows to 50 and the second moves down to 50.
            first.PreferredHeight = 50;
            leave(outer, inner);
            Canvas.ForceUpdate();
            Assert.Equal("0,0,20,50 0,50,20,20", Places(inner));
        }
    }

    [Fact]
    public void A_group_that_comes_back_overrules_what_its_children_did_meanwhile()
    {
        var row = Group<RowLayout>(100, 100);
        // Two children that want 80 each don't fit into 100, so the shares of the row differ from
        // the widths their fitters ask for.
        for (var i = 0; i < 2; i++) Child(row, 0, 80).Object.Add<ContentFitter>().Horizontal = ContentFitter.Fit.Preferred;
        Canvas.ForceUpdate();
        var places = Places(row);
        row.Enabled = false;
        ((RectTransform)row.Transform.GetChild(0)).SizeDelta = new(10, 100);
        row.Enabled = true;
        Canvas.ForceUpdate();
        Assert.Equal(places, Places(row));
    }

    [Fact]
    public void A_plain_child_is_placed_as_soon_as_it_has_a_rectangle()
    {
        var row = Group<RowLayout>(300, 100);
        Child(row, 0, 50);
        var plain = new SceneObject();
        plain.Transform.SetParent(row.Transform, false);
        Canvas.ForceUpdate();
        // The object gets its rectangle only now, after the row has been laid out without it. It
        // asks for no width, so it stands at 50, right behind the first child.
        var mask = plain.Add<RectMask>();
        Canvas.ForceUpdate();
        Assert.Equal(50, mask.RectTransform.AnchoredPosition.x);
    }

    [Fact]
    public void A_width_that_follows_from_the_height_is_made_room_for()
    {
        var row = Group<RowLayout>(300, 100);
        row.ControlsWidth = false;
        var fitter = Child(row, 0, 40).Object.Add<AspectFitter>();
        // The row sets the height to 40, the fitter makes 40 * 2 = 80 wide of it, and the next
        // child has to start there.
        fitter.AspectMode = AspectFitter.Mode.HeightControlsWidth;
        fitter.AspectRatio = 2;
        Child(row, 0, 50).RectTransform.SizeDelta = new(70, 50);
        _game.Step(2);
        Assert.Equal("0,0,80,40 80,0,70,50", Places(row));
    }

    /// <summary>
    /// The ratio is 2: a width of 50 gives a height of 25, and a height of 40 gives a width of 80.
    /// In a parent of 300 by 200 the largest fit is 300 by 150; to cover it, the full height of 200
    /// needs a width of 400.
    /// </summary>
    [Theory]
    [InlineData(AspectFitter.Mode.WidthControlsHeight, 50, 25)]
    [InlineData(AspectFitter.Mode.HeightControlsWidth, 80, 40)]
    [InlineData(AspectFitter.Mode.FitInParent, 300, 150)]
    [InlineData(AspectFitter.Mode.EnvelopeParent, 400, 200)]
    public void A_fitter_keeps_the_proportion(AspectFitter.Mode mode, float width, float height)
    {
        var parent = new SceneObject().Add<RectTransform>();
        var fitter = new SceneObject().Add<AspectFitter>();
        fitter.Transform.SetParent(parent, false);
        fitter.RectTransform.SizeDelta = new(50, 40);
        fitter.AspectMode = mode;
        fitter.AspectRatio = 2;
        // The parent gets its size last and no run is forced, so the fitter must follow at once.
        parent.SizeDelta = new(300, 200);
        Assert.Equal(new Vector2(width, height), fitter.RectTransform.Rect.Size);
        Assert.Equal(default, fitter.RectTransform.AnchoredPosition);
    }
}
