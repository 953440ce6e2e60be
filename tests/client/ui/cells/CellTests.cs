using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Tests.client.ui.images;
using Xunit;

namespace Tests.client.ui.cells;

public sealed class CellTests : IClassFixture<PicturePackage>, IDisposable
{
    sealed class Screen : ScriptComponent
    {
        public object? Selected;

        [Message] public void SelectBagCell(object? item) => Selected = item;
    }

    readonly ScriptGame _game;

    public CellTests(PicturePackage package) => _game = package.Start();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// An item, and the picture, count and stars that the cell shows for it. Before, it has shown an oar with three stars.
    /// </summary>
    [Theory]
    [InlineData(KZItem.Type.Equip, 1, "Oar 7 ***")]
    [InlineData(KZItem.Type.Equip, 2, "equip_default 7 ")]
    [InlineData(KZItem.Type.Equip, 9, "equip_default 7 ")]
    [InlineData(KZItem.Type.Prop, 1, "Boat 7 ")]
    [InlineData(KZItem.Type.Prop, 9, "prop_default 7 ")]
    [InlineData(KZItem.Type.Rune, 1, "rune_default 7 ")]
    [InlineData(KZItem.Type.None, 1, "empty")]
    [InlineData(KZItem.Type.EquipOrProp, 1, "Oar 1 ***")]
    public void A_bag_cell_shows_its_item(KZItem.Type type, int id, string shown)
    {
        var screen = new SceneObject("Bag").Add<Screen>();
        var cell = BagCell(screen);
        cell.data = new KZItem(1, KZItem.Type.Equip, 1, false);
        _game.Game.Step(2);
        var item = new KZItem(id, type, 7, false);
        cell.data = item;
        _game.Game.Step(2);

        var stars = new string('*', cell.starList.contentPanel.ChildCount - 1);
        string count = cell.countText!.Text;
        Assert.Equal(shown, cell.iconImage.Object.Active ? $"{cell.iconImage.Sprite!.Name} {count} {stars}" : $"empty{count}{stars}");
        cell.OnClickBagCell();
        Assert.Same(shown == "empty" ? null : item, screen.Selected);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void An_option_that_is_dragged_is_reported_and_a_redraw_replaces_its_icon()
    {
        var view = new SceneObject("View").Add<UIDragButton>();
        view.btnList = ListBuilder.Around(ListBuilder.Cell<UIDragButtonCell>());
        view.btnList.Transform.Parent = view.Transform;
        var dragged = new List<string>();
        List<SDLevelDragButton> options =
        [
            new() { ID = "row", Icon = "Option.prefab", DragButtonTitle = "Row on" },
            new() { ID = "stay", Icon = "0", DragButtonTitle = "Stay" },
        ];
        view.Set(options, option => dragged.Add(option.ID));
        _game.Game.Step(2);

        var cells = view.btnList.Rows().Skip(1).ToArray();
        view.btnList.Refresh();
        _game.Game.Step(2);
        Assert.Equal([1, 1], cells.Select(cell => cell.ChildCount));
        Assert.Equal("Row on", cells[0].GetBelow<Label>(inactive: true)!.Text);
        cells[1].Get<UIDragButtonCell>()!.OnButtonDrag();
        Assert.Equal(["stay"], dragged);
        Assert.Empty(_game.Errors);
    }

    static UIItemCell BagCell(Component parent)
    {
        var cell = new SceneObject("Cell");
        cell.SetActive(false);
        cell.Transform.Parent = parent.Transform;
        var item = cell.Add<UIItemCell>();
        item.iconImage = new SceneObject("Icon").Add<Image>();
        item.countText = new SceneObject("Count").Add<Label>();
        item.starList = ListBuilder.Around(ListBuilder.Cell<UIBaseCell>());
        cell.SetActive(true);
        return item;
    }
}
