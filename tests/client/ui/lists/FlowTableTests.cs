/*
 * Drives a UIFlowTable in a running game and compares what it shows with a plain list of numbers.
 * FlowPackage packs the cell templates, and each test starts its own game from that package.
 * TableOf builds the view, its content and its bar, while Numbers is the data source and delegate
 * that derives a row's height and template from its number. A test changes the numbers, calls
 * Refresh, lets frames pass with Step and then looks at the cells or at the content's position.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using GameUI;
using KZ;
using Veltra.Framework;
using Xunit;

namespace Tests.client.ui.lists;

public sealed class FlowPackage : IDisposable
{
    readonly TemporaryContent _content = new()
    {
        ["templates/bundle.txt"] = "ui",
        ["templates/Low.prefab"] = "<Object><Image/><UIBaseCell/><UIFlowCell/></Object>",
        ["templates/Tall.prefab"] = "<Object><Image/><UIBaseCell/><UIFlowCell/></Object>",
        ["templates/Message.prefab"] = """
            <Object><RectTransform anchorMin="0,1" anchorMax="1,1" sizeDelta="0,0"/><Image/><UIBaseCell/><ChatMsgCell/></Object>
            """,
        ["templates/Restless.prefab"] = """<Object><Image/><RestlessCell/><ChatMsgCell/></Object>""",
    };

    public FlowPackage()
    {
        Modules.Add(typeof(UIFlowTable).Assembly, typeof(FlowPackage).Assembly);
        _content.Pack();
    }

    public void Dispose() => _content.Dispose();

    /// <summary>A run that can load the templates.</summary>
    public TestGame Start()
    {
        var game = new TestGame(options => options with { Width = 800, Height = 600, Package = _content.Package });
        VeltraFramework.Start();
        KZAssetManager.getInstance.Init();
        return game;
    }
}

/// <summary>A table in a view of 400 by 300.</summary>
public sealed class FlowTableTests : IClassFixture<FlowPackage>, IDisposable
{
    /// <summary>Rows of numbers, on which their heights and templates depend.</summary>
    sealed class Numbers(bool upright) : IUIFlowTableDataSource, IUIFlowTableDelegate
    {
        public readonly List<int> Rows = [];
        public readonly List<(int Row, Vector3 Position)> Selected = [];

        /// <summary>
        /// The remainder is taken before the multiplication, so heights run through 40, 70, 100,
        /// 130 and 160 and start again: 7 gives 40 + 2 * 30 = 100.
        /// </summary>
        public static float HeightOf(int number) => 40 + number % 5 * 30;

        public string CellAssetIDForRow(UIFlowTable table, int row) => Rows[row] % 3 == 0 ? "Tall.prefab" : "Low.prefab";
        public int RowNumber(UIFlowTable table) => Rows.Count;
        public float HeightForRow(UIFlowTable table, int row) => HeightOf(Rows[row]);

        public void ConfigureCellForRow(UIFlowTable table, UIFlowCell cell, int row)
        {
            var rect = cell.Get<RectTransform>()!;
            // Both anchors are one point, so SizeDelta is the cell's whole size. In a sideways
            // table the row's height becomes its width, and 300 is the height of the view.
            rect.AnchorMin = rect.AnchorMax = upright ? new(0.5f, 1) : new Vector2(0, 0.5f);
            var height = HeightOf(Rows[row]);
            rect.SizeDelta = upright ? new(400, height) : new(height, 300);
            cell.Get<UIBaseCell>()!.Give(Rows[row], row);
        }

        public void DidSelectRow(UIFlowTable table, int row, Vector3 worldPos) => Selected.Add((row, worldPos));
    }

    readonly TestGame _game;
    readonly Canvas _canvas;

    public FlowTableTests(FlowPackage package)
    {
        _game = package.Start();
        _canvas = new SceneObject("canvas").Add<Canvas>();
    }

    public void Dispose() => _game.Dispose();

    (T Table, RectTransform Content) TableOf<T>(bool upright = true) where T : UIFlowTable, new()
    {
        var view = ScreenParts.Place<Image>(_canvas, "table", 400, 300).Object.Add<ScrollView>();
        // The view stays off until the table has its scroll view and bar, so that it doesn't start
        // up without them.
        view.Object.SetActive(false);
        var content = ScreenParts.Place<RectTransform>(view, "content", 0, 0);
        // The content hangs from the view's top or starts at its left, with the pivot on that same
        // edge. So an AnchoredPosition of zero is the start, and scrolling on makes y grow in an
        // upright table and x fall in a sideways one.
        content.AnchorMin = upright ? new(0, 1) : default;
        content.AnchorMax = upright ? new(1, 1) : new(0, 1);
        content.Pivot = upright ? new(0.5f, 1) : new(0, 0.5f);
        view.Content = content;
        view.Horizontal = !upright;
        view.Vertical = upright;
        view.ScrollSensitivity = 40;
        var table = view.Object.Add<T>();
        table.scrollView = view;
        table.ScrollBar = ScreenParts.Place<ScrollBar>(view, "bar", 20, 300);
        view.Object.SetActive(true);
        return (table, content);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(true, 5)]
    [InlineData(true, 300)]
    [InlineData(true, 100_000)]
    [InlineData(false, 300)]
    public void However_it_is_moved_it_shows_the_rows_of_its_place(bool upright, int count)
    {
        var (table, content) = TableOf<UIFlowTable>(upright);
        var source = new Numbers(upright);
        table.DataSource = source;
        source.Rows.AddRange(Enumerable.Range(0, count));
        table.Refresh(false, false);
        var random = new Random(count);
        for (var i = 0; i < 60; i++)
        {
            var step = random.Next(7);
            switch (step)
            {
                case 0:
                    var way = random.Next(-250, 250);
                    new Finger(_game).Drag("table", new Vector2(400, 300) + (upright ? new(0, way) : new(way, 0)), random.Next(2, 8));
                    break;
                case 1: Finger.Mouse(_game).Turn("table", new(0, random.Next(-9, 9))); break;
                case 2: table.ScrollBar!.Value = random.NextSingle(); break;
                case 3: table.FloatRow(random.Next(-1, count + 2), random.Next(2)); break;
                case 4: table.scrollView.Velocity = new Vector2(1, 1) * random.Next(-9000, 9000); break;
                case 5:
                    for (var n = random.Next(5); n > 0 && source.Rows.Count > 0; n--) source.Rows.RemoveAt(random.Next(source.Rows.Count));
                    table.Refresh(random.Next(3) == 0, false);
                    break;
                case 6:
                    // As i differs in each round, count + i is a number not used before. Check
                    // relies on that, because it finds cells by their number.
                    source.Rows.Insert(random.Next(source.Rows.Count + 1), count + i);
                    table.Refresh(false, false);
                    break;
            }
            // One time in three only 2 frames pass, so the rows are also checked while a drag,
            // fling or float may still be under way.
            if (random.Next(3) > 0) _game.Step(150);
            else _game.Step(2);
            Check();
        }
        Assert.Empty(_game.Complaints);

        // Floats are only exact to a unit where the last rows are.
        void Check()
        {
            // Maps each number that has a cell to the distance from the view's start to the cell's
            // middle. The local origin is the middle of the view, so a cell of 40 at the very top
            // has y = 130 and gives 150 - 130 = 20.
            var shown = new Dictionary<int, float>();
            foreach (var cell in table.GetAllBelow<UIBaseCell>())
            {
                var number = (int)cell.data!;
                var middle = table.Transform.ToLocalPoint(cell.Transform.Position);
                Assert.Equal(number, source.Rows[cell.Get<UIFlowCell>()!.Index]);
                Assert.True(shown.TryAdd(number, upright ? 150 - middle.y : 200 + middle.x), $"{number} is shown twice");
            }
            Assert.InRange(content.ChildCount, 0, 40);
            // The first row's start as seen from the view's, negative once scrolled. Scrolled by
            // 100, the numbers 0 and 1 span -100 to -60 and -60 to 10. Only the second reaches
            // more than 5 units into the view, so it must have a cell, with its middle at -25. A
            // missing cell fails at the lookup in shown.
            var start = upright ? -content.AnchoredPosition.y : content.AnchoredPosition.x;
            foreach (var number in source.Rows)
            {
                var height = Numbers.HeightOf(number);
                // Rows are 100 high on average, so 100,000 of them reach 10 million, where
                // neighbouring floats are 1 apart. The tolerance of 3 allows for that.
                if (start + height > 5 && start < (upright ? 295 : 395)) Assert.Equal(start + height / 2, shown[number], 3f);
                start += height;
            }
        }
    }

    sealed class CountingTable : UIFlowTable
    {
        public int Moves;

        protected override void OnMove(Vector2 moveDelta) => Moves++;
    }

    [Fact]
    public void It_hears_of_each_move_once_however_often_its_view_is_read()
    {
        var (table, content) = TableOf<CountingTable>();
        // Repeated calls must not add another listener, or the one move below would count more
        // than once.
        table.UpdateScrollView();
        table.UpdateScrollView();
        _game.Step(2);
        table.Moves = 0;
        content.AnchoredPosition = new(0, 10);
        _game.Step();
        Assert.Equal(1, table.Moves);
        // Horizontal is already false in an upright table, so now the view can't scroll either
        // way, which must log one error.
        table.scrollView.Vertical = false;
        table.UpdateScrollView();
        Assert.Equal(["UIFlow Table Error"], _game.Errors);
    }

    [Fact]
    public void An_empty_table_answers_and_a_tap_tells_its_row()
    {
        var (table, _) = TableOf<UIFlowTable>();
        var source = new Numbers(true);
        var seen = -1;
        table.DataSource = source;
        table.Delegate = source;
        table.FirstRowPositionCallback = row => seen = row;
        table.Refresh(true, false);
        table.FloatRow(3, 1);
        _game.Step(2);
        Assert.Equal((0, false, 1), (seen, table.IsLastCellCanSee(), table.ScrollBar!.Value));

        // These rows have the heights 40, 70, 100, 130 and 160, and the view is 300 high.
        source.Rows.AddRange([0, 1, 2, 3, 4]);
        table.Refresh(true, false);
        _game.Step();
        Assert.Equal((3, false), (seen, table.IsLastCellCanSee()));
        // Row 4 begins at 340. A view that ends at 300 reports row 3 as its last, but one that
        // ends at 309 already reports row 4, from 31 units away.
        table.scrollView.Content!.AnchoredPosition = new(0, 9);
        _game.Step();
        Assert.Equal((4, true), (seen, table.IsLastCellCanSee()));
        table.GetAllBelow<UIFlowCell>().Single(cell => cell.Index == 1).OnClick();
        // The view's top is at 450 on the screen. Row 1 spans 40 to 110, so its middle is 75 below
        // the content's start, which has moved up by 9.
        Assert.Equal((1, new Vector3(400, 450 + 9 - 75, 0)), Assert.Single(source.Selected));
    }

    /// <summary>
    /// The steps, and how far the table has scrolled then. At first its rows are 500 units high in all, and the view 300.
    /// </summary>
    [Theory]
    [InlineData("float:4:1", 200)]
    [InlineData("float:2:1", 10)]
    [InlineData("float:2:0", 0)]
    [InlineData("float:99:0", 200)]
    [InlineData("float:4:1 add", 200)]
    [InlineData("float:4:1 remove", 0)]
    [InlineData("fling float:2:1", 10)]
    [InlineData("top float:2:1", 0)]
    public void Rows_come_to_the_middle_and_a_shorter_table_goes_to_its_start(string steps, float offset)
    {
        var (table, content) = TableOf<UIFlowTable>();
        var source = new Numbers(true);
        table.DataSource = source;
        source.Rows.AddRange([0, 1, 2, 3, 4]);
        table.Refresh(true, false);
        _game.Step(2);
        foreach (var step in steps.Split(' '))
        {
            var words = step.Split(':');
            switch (words[0])
            {
                case "float": table.FloatRow(int.Parse(words[1]), int.Parse(words[2])); break;
                case "fling": table.scrollView.Velocity = new(0, 3000); break;
                case "top": table.isTopAnchor = true; break;
                case "add":
                    source.Rows.Add(0);
                    table.Refresh(false, false);
                    break;
                case "remove":
                    source.Rows.RemoveAt(0);
                    table.Refresh(false, false);
                    break;
            }
            _game.Step();
        }
        _game.Step(60);
        // Floating row 2 with 1 brings its middle, 110 + 50 = 160, to 150 in the view, hence 10.
        // Row 4 would need 420 - 150 = 270, but the table ends at 500 - 300 = 200. Removing the
        // first row leaves 460 units and must lead back to 0, while an added row changes nothing.
        Assert.Equal(offset, content.AnchoredPosition.y, 0.01f);
    }
}
