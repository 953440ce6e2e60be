/*
 * Drives a dropdown with a simulated finger: opening, choosing, closing, the side on which the
 * list appears, and the limits of its value. The open list is recognised by its rows, which
 * SceneObject.Find finds by option text only while the list exists. Changed reports the index of a
 * new choice.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui.controls;

public sealed class DropdownTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 1000, Height = 500 });
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();
    readonly Finger _finger;

    /// <summary>
    /// The finger needs the game, and a field initializer cannot refer to another instance field.
    /// </summary>
    public DropdownTests() => _finger = new(_game);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void It_opens_over_everything_and_closes_with_a_choice_or_a_press_outside()
    {
        var dropdown = ControlFactory.NewDropdown(new(), _canvas.Transform, "One", "Two", "Three");
        var below = ControlFactory.NewButton(new(), _canvas.Transform, "");
        below.RectTransform.AnchoredPosition = new(0, -100);
        var told = new List<int>();
        dropdown.Changed.Add(told.Add);
        // The -1 marks a click on the button, so one list shows both choices and any tap that gets
        // through to it.
        below.Clicked.Add(() => told.Add(-1));
        _game.Step();

        _finger.Tap("Dropdown");
        _finger.Tap("Two");
        Assert.Equal(("Two", null), (dropdown.Caption!.Text, SceneObject.Find("Three")));
        _finger.Tap("Dropdown");
        Assert.Equal([false, true, false], new[] { "One", "Two", "Three" }.Select(name => SceneObject.Find(name)!.Get<Toggle>()!.Value));
        // Choosing the current option again closes the list but is not told, so 1 appears only
        // once below.
        _finger.Tap("Two");
        _finger.Tap("Dropdown");
        // This tap only closes the list. The button receives the next one.
        _finger.Tap(new Vector2(500, 10));
        Assert.Null(SceneObject.Find("Two"));
        _finger.Tap("Button");
        Assert.Equal([1, -1], told);

        _finger.Tap("Dropdown");
        // Once the dropdown is disabled, a tap for an open row changes nothing and the list is
        // gone.
        dropdown.Interactable = false;
        _finger.Tap("Three");
        Assert.Equal(("Two", null), (dropdown.Caption.Text, SceneObject.Find("Three")));
    }

    /// <summary>
    /// The canvas is 500 high and the list needs 3 * 48 = 144. From the middle there are 250 units
    /// downwards, but at -200 only 50, so the list turns upwards.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(-200, true)]
    public void The_list_opens_to_where_there_is_room(float height, bool upwards)
    {
        var dropdown = ControlFactory.NewDropdown(new(), _canvas.Transform, "One", "Two", "Three");
        dropdown.RectTransform.AnchoredPosition = new(0, height);
        _game.Step();
        _finger.Tap("Dropdown");
        Assert.Equal(upwards, SceneObject.Find("Two")!.Transform.Position.y > dropdown.Transform.Position.y);
        Assert.Equal(3 * 48, SceneObject.Find("Two")!.Transform.Parent!.Get<RectTransform>()!.Rect.height);
    }

    [Fact]
    public void A_value_is_held_among_the_options()
    {
        var dropdown = ControlFactory.NewDropdown(new(), _canvas.Transform, "One", "Two");
        var told = new List<int>();
        dropdown.Changed.Add(told.Add);
        // Index 7 is held to 1, the last option, and told. The silent -1 becomes 0, so assigning 0
        // afterwards is no change.
        dropdown.Value = 7;
        dropdown.SetSilently(-1);
        dropdown.Value = 0;
        Assert.Equal([1], told);
        Assert.Equal((0, "One"), (dropdown.Value, dropdown.Caption!.Text));
        dropdown.Options.Clear();
        // With no options left, the index stays 0 and the caption is empty.
        dropdown.Refresh();
        Assert.Equal((0, ""), (dropdown.Value, dropdown.Caption.Text));
    }
}
