/*
 * Measures frames of long lists, with 100,000 items against 1,000. The base class builds a masked
 * view, its content and a pool with a prefab cell, and leaves the view switched off. The two
 * derived constructors add and set up their own list component, switch the view on, append the
 * data, run a frame and only then move to the middle. Their Fling methods set the velocity again
 * before each frame, so that no slowing down adds up.
 */
using System.Linq;
using Engine;
using Engine.UI;
using KZ;

namespace Bench.ui;

/// <summary>Long lists of C# cells in a view with room for ten rows, back and forth around their middle.</summary>
public abstract class LongListMeasures : MeasuredGame
{
    /// <summary>
    /// At 30 frames a second this is 200 units a frame, or four rows of 50. NextSpeed turns round
    /// after 50 frames, which is 200 rows, while the middle of 1,000 rows is 500 away from either
    /// end.
    /// </summary>
    const float Speed = 6000;

    sealed class NumberCell : UIBaseCell;

    protected readonly object?[] Numbers;
    protected readonly Image View;
    protected readonly RectTransform Content;
    protected readonly UISimpleObjectPool Pool;
    int _frame;

    protected LongListMeasures(int count, bool grid)
    {
        Numbers = [.. Enumerable.Range(0, count).Cast<object>()];
        View = New<Image>(New<Canvas>(null), 400, 500);
        // Stays off until the derived constructor has set up its list; a new subclass has to
        // switch it on itself.
        View.Object.SetActive(false);
        View.Object.Add<RectMask>();
        Content = grid ? New<GridLayout>(View, 0, 0).RectTransform : New<ColumnLayout>(View, 0, 0).RectTransform;
        Content.AnchorMin = Content.AnchorMax = Content.Pivot = new(0, 1);
        Content.Object.Add<ContentFitter>().Vertical = ContentFitter.Fit.Preferred;
        Pool = New<RectTransform>(View, 0, 0).Object.Add<UISimpleObjectPool>();
        Pool.Object.SetActive(false);
        Pool.prefab = New<Image>(null, 400, 50).Object;
        Pool.prefab.SetActive(false);
        Pool.prefab.Add<NumberCell>();
    }

    /// <summary>The speed for this frame. It changes its sign before the shorter list comes to an end.</summary>
    protected Vector2 NextSpeed() => new(0, _frame++ / 50 % 2 == 0 ? Speed : -Speed);

    protected static void Step() => Game.Step(1f / 30);

    static T New<T>(Component? parent, float width = 0, float height = 0) where T : Component, new()
    {
        var part = new SceneObject().Add<T>();
        if (parent) part.Transform.SetParent(parent.Transform, false);
        if (width + height > 0) ((RectTransform)part.Transform).SizeDelta = new(width, height);
        return part;
    }
}

public sealed class LoopListMeasures : LongListMeasures
{
    readonly UILoopVerticalScrollRect _list;

    public LoopListMeasures(int count) : base(count, grid: false)
    {
        // The layout must leave the cells the size of their prefab, 400 x 50.
        var layout = Content.Object.Get<ColumnLayout>()!;
        (layout.ControlsWidth, layout.ControlsHeight) = (false, false);
        _list = View.Object.Add<UILoopVerticalScrollRect>();
        _list.content = Content;
        _list.objectPool = Pool;
        _list.horizontal = false;
        View.Object.SetActive(true);
        _list.AppendData(Numbers, false);
        Step();
        _list.verticalNormalizedPosition = 0.5f;
    }

    [Measure(
        "widgets: a frame of a flung loop list, 100,000 items against 1,000",
        Size = 100_000, PeerSize = 1_000, Target = 1.2, TargetBytes = 0)]
    public void Fling()
    {
        _list.velocity = NextSpeed();
        Step();
    }

    /// <summary>
    /// Goes to the top first, so that later runs cross the whole list as well and do not start at
    /// its end.
    /// </summary>
    [Measure("widgets: a loop list of 100,000 to its end, against refilling one", Size = 100_000, Peer = nameof(Refill), Target = 3)]
    public void ToTheEnd()
    {
        _list.ScrollToTopImmediate();
        _list.ScrollToBottomImmediate();
    }

    /// <summary>
    /// Fills the cleared list with 20 items, enough for two views of ten rows. The range throws if
    /// the list was made with fewer than 20.
    /// </summary>
    public void Refill()
    {
        _list.ClearCells();
        _list.AppendData(Numbers[..20], false);
        _list.RefillBounds(false);
    }
}

public sealed class SuperListMeasures : LongListMeasures
{
    readonly ScrollView _view;

    public SuperListMeasures(int count) : base(count, grid: true)
    {
        // One fixed column, with cells as large as the prefab, makes the grid a list with one item
        // in a row.
        var grid = Content.Object.Get<GridLayout>()!;
        grid.CellSize = new(400, 50);
        grid.Limit = GridLayout.Constraint.FixedColumns;
        grid.Count = 1;
        _view = View.Object.Add<ScrollView>();
        _view.Content = Content;
        _view.Horizontal = false;
        var list = Content.Object.Add<SuperScrollview>();
        list.objectPool = Pool;
        list.minAmount = 14;
        View.Object.SetActive(true);
        list.AppendData(Numbers, true);
        Step();
        list.MoveToTargetIndex(count / 2, 0);
    }

    [Measure(
        "widgets: a frame of a flung super list, 100,000 items against 1,000",
        Size = 100_000, PeerSize = 1_000, Target = 1.2, TargetBytes = 0)]
    public void Fling()
    {
        _view.Velocity = NextSpeed();
        Step();
    }
}
