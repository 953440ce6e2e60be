/*
 * Checks the values, notifications, placement and looks of sliders, scroll bars, toggles and
 * buttons. Each test gets its own game and canvas, and Add puts a control of a given size on that
 * canvas or below another component. Some tests set properties and read the result at once, others
 * send pointer events straight to an object, and those about dragging and fading step the game.
 * Lists named told collect what the Changed events report, so both the order and the absence of a
 * call can be checked.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui.controls;

public sealed class ControlTests : IDisposable
{
    readonly TestGame _game = new(options => options with { Width = 1000, Height = 500 });
    /// <summary>
    /// Field initializers run in the order of the text, so the game exists before this first object
    /// is made.
    /// </summary>
    readonly Canvas _canvas = new SceneObject("canvas").Add<Canvas>();

    public void Dispose() => _game.Dispose();

    T Add<T>(Component? parent = null, float width = 100, float height = 20) where T : UIComponent, new()
    {
        var part = new SceneObject(typeof(T).Name).Add<T>();
        // With false the part keeps its local values under the new parent, so tests can count in
        // units of the canvas.
        part.Transform.SetParent((parent ? parent : _canvas).Transform, false);
        part.RectTransform.SizeDelta = new(width, height);
        return part;
    }

    /// <summary>
    /// NaN leaves the value as it was, infinity ends at a limit, and a maximum below the minimum
    /// yields the minimum. A whole value stays whole even when the limit is not: 2.5 with a maximum
    /// of 2.5 gives 2.
    /// </summary>
    [Theory]
    [InlineData(0, 1, false, float.NaN, 0)]
    [InlineData(5, 10, false, float.NaN, 5)]
    [InlineData(0, 1, false, 7, 1)]
    [InlineData(0, 1, false, float.NegativeInfinity, 0)]
    [InlineData(0, 10, true, 2.6f, 3)]
    [InlineData(0, 2.5f, true, 2.5f, 2)]
    [InlineData(4, 1, false, 2, 4)]
    public void A_slider_holds_its_value_between_its_limits(float min, float max, bool whole, float given, float expected)
    {
        var slider = Add<Slider>();
        slider.Min = min;
        slider.Max = max;
        slider.WholeNumbers = whole;
        slider.Value = given;
        Assert.Equal(expected, slider.Value);
    }

    [Fact]
    public void Only_another_value_is_told_and_a_silent_one_never()
    {
        var told = new List<object>();
        var slider = Add<Slider>();
        var bar = Add<ScrollBar>();
        var toggle = Add<Toggle>();
        slider.Changed.Add(value => told.Add(value));
        bar.Changed.Add(value => told.Add(value));
        toggle.Changed.Add(value => told.Add(value));
        // The second round assigns the same values and must add nothing. The slider is given 2 but
        // holds 1, its maximum, and that held value is what is told.
        for (var i = 0; i < 2; i++)
        {
            slider.Value = 2;
            bar.Value = 0.5f;
            toggle.Value = true;
        }
        Assert.Equal([1f, 0.5f, true], told);

        slider.SetSilently(0);
        bar.SetSilently(0);
        toggle.SetSilently(false);
        Assert.Equal((0, 0, false, 3), (slider.Value, bar.Value, toggle.Value, told.Count));
        // Raising the minimum above the current 0 pushes the value up, and such an indirect change
        // is told too.
        slider.Min = 0.5f;
        Assert.Equal(0.5f, told[^1]);
    }

    /// <summary>
    /// At a value of 0.25 the fill covers a quarter of the slider, starting from the side where the
    /// direction begins: from right to left that is 0.75 to 1.
    /// </summary>
    [Theory]
    [InlineData(Slider.Direction.LeftToRight, 0, 0, 0.25f, 1)]
    [InlineData(Slider.Direction.RightToLeft, 0.75f, 0, 1, 1)]
    [InlineData(Slider.Direction.BottomToTop, 0, 0, 1, 0.25f)]
    [InlineData(Slider.Direction.TopToBottom, 0, 0.75f, 1, 1)]
    public void A_fill_is_placed_as_soon_as_it_takes_over(Slider.Direction runs, float minX, float minY, float maxX, float maxY)
    {
        var slider = Add<Slider>();
        slider.Runs = runs;
        slider.Value = 0.25f;
        var fill = Add<Image>(slider).RectTransform;
        (fill.AnchorMin, fill.AnchorMax) = (new(0, 0), new(1, 1));
        // The anchors were set to the full area just before, and no step follows, so this setter
        // has to place the fill itself.
        slider.Fill = fill;
        Assert.Equal((new Vector2(minX, minY), new Vector2(maxX, maxY)), (fill.AnchorMin, fill.AnchorMax));
    }

    [Theory]
    [InlineData(Slider.Direction.LeftToRight)]
    [InlineData(Slider.Direction.RightToLeft)]
    [InlineData(Slider.Direction.BottomToTop)]
    [InlineData(Slider.Direction.TopToBottom)]
    public void A_handle_stays_under_the_pointer(Slider.Direction runs)
    {
        var finger = new Finger(_game);
        // Relies on the order of the enum, in which both upright directions come last. The cast to
        // ScrollBar.Direction below likewise needs equal numbers in both enums.
        var upright = runs >= Slider.Direction.BottomToTop;
        var way = runs is Slider.Direction.LeftToRight or Slider.Direction.BottomToTop ? 1 : -1;
        var slider = Add<Slider>(null, 200, 200);
        var bar = Add<ScrollBar>(null, 200, 200);
        // Moves the bar clear of the slider: it spans -350 to -150, the slider -100 to 100.
        bar.RectTransform.AnchoredPosition = new(-250, 0);
        slider.Runs = runs;
        bar.Runs = (ScrollBar.Direction)runs;
        bar.Size = 0.5f;
        foreach (var control in new SlidingControl[] { slider, bar })
        {
            var handle = Add<Image>(control, 20, 20);
            control.Handle = handle.RectTransform;
            control.Target = handle;
            control.Object.Add<Image>().Color = default;
        }
        // Gives a point at a distance from the control's middle, counted in its running direction,
        // so the same numbers serve for all four directions.
        Vector2 Point(Component of, float along) =>
            (Vector2)of.Transform.Position + (upright ? new Vector2(0, along * way) : new(along * way, 0));

        _game.Step();
        // A press beside the handle moves its middle to the pointer, and every further pixel counts.
        finger.Press(Point(slider, 0));
        Assert.Equal(0.5f, slider.Value);
        // The value crosses a length of 200, so one pixel is 1 / 200 = 0.005.
        finger.Move(Point(slider, 1));
        Assert.Equal(0.505f, slider.Value, 1e-4f);
        finger.Release();
        // This press is 5 pixels from the handle's middle and so on the handle itself, which must
        // not jump to the pointer.
        finger.Press(Point(slider, 6));
        Assert.Equal(0.505f, slider.Value, 1e-4f);
        finger.Move(Point(slider, 300));
        Assert.Equal(1, slider.Value);
        finger.Release();

        finger.Press(Point(bar, -90));
        Assert.Equal(0, bar.Value);
        // A size of 0.5 leaves 100 of the 200 pixels to travel. The press held the handle at its
        // start, and the 50 pixels moved since then count in full: 50 / 100 = 0.5.
        finger.Move(Point(bar, -40));
        Assert.Equal(0.5f, bar.Value, 1e-4f);
        finger.Release();
    }

    [Fact]
    public void Of_a_group_one_toggle_is_on()
    {
        var told = new List<string>();
        var group = Add<Image>().Object.Add<ToggleGroup>();
        // ToArray runs the lambda once for each number. Left as a lazy query, it would make new
        // toggles at each enumeration.
        var toggles = Enumerable.Range(0, 3).Select(number =>
        {
            var toggle = Add<Toggle>();
            toggle.Group = group;
            toggle.Changed.Add(value => told.Add($"{number} {value}"));
            return toggle;
        }).ToArray();
        toggles[1].Value = true;
        // Membership does not depend on being active: the hidden toggle still turns the other one
        // off, and that is told before its own change.
        toggles[2].Object.SetActive(false);
        toggles[2].Value = true;
        // Refused without a message, because the group would be left with none on.
        toggles[2].Value = false;
        Assert.Equal(["1 True", "1 False", "2 True"], told);
        Assert.Equal([false, false, true], toggles.Select(t => t.Value));

        group.AllowsNone = true;
        toggles[2].Value = false;
        Assert.DoesNotContain(true, toggles.Select(t => t.Value));
        // Silent changes keep to one toggle as well: the second call turns the first toggle off,
        // and the count stays at the 4 messages told so far.
        toggles[0].SetSilently(true);
        toggles[1].SetSilently(true);
        Assert.Equal(4, told.Count);
        Assert.Equal([false, true, false], toggles.Select(t => t.Value));
    }

    [Fact]
    public void A_button_shows_what_can_be_done_with_it()
    {
        var texture = new Texture2D(4, 4);
        var hovered = new Sprite(texture, new(0, 0, 4, 4), default);
        var pressed = new Sprite(texture, new(0, 0, 2, 2), default);
        var group = Add<Image>().Object.Add<CanvasGroup>();
        var image = Add<Image>(group);
        var button = image.Object.Add<Button>();
        var clicks = 0;
        button.Clicked.Add(() => clicks++);
        button.Look = Selectable.Transition.Sprites;
        button.Sprites = new() { hovered = hovered };
        // The sprites are read, copied with one more entry and assigned back as a whole.
        button.Sprites = button.Sprites with { pressed = pressed };
        var pointer = new PointerData();

        EventSystem.Send(button.Object, TriggerKind.PointerEnter, pointer);
        Assert.Same(hovered, image.OverrideSprite);
        EventSystem.Send(button.Object, TriggerKind.PointerDown, pointer);
        Assert.Same(pressed, image.OverrideSprite);
        EventSystem.Send(button.Object, TriggerKind.PointerUp, pointer);
        EventSystem.Send(button.Object, TriggerKind.PointerClick, pointer);
        // The pointer has not left, so after the release the button is hovered and not back to
        // normal.
        Assert.Equal((1, Selectable.State.Hovered), (clicks, button.CurrentState));

        group.Interactable = false;
        EventSystem.Send(button.Object, TriggerKind.PointerClick, pointer);
        // No sprite was given for the disabled state, so the override is cleared. The click is not
        // counted.
        Assert.Equal((1, Selectable.State.Disabled, null), (clicks, button.CurrentState, image.OverrideSprite));
        group.Interactable = true;
        // The button still knows that the pointer is over it and returns to hovered, but a right
        // click does not count.
        EventSystem.Send(button.Object, TriggerKind.PointerClick, new PointerData { Button = KeyCode.MouseRight });
        Assert.Equal((1, Selectable.State.Hovered), (clicks, button.CurrentState));

        // The button is also disabled when its whole panel comes below a disabled group.
        var closed = Add<Image>().Object.Add<CanvasGroup>();
        closed.Interactable = false;
        // The inner group itself allows interaction, so the new parent alone disables the button,
        // and at once.
        group.Transform.SetParent(closed.Transform);
        Assert.Equal((Selectable.State.Disabled, null), (button.CurrentState, image.OverrideSprite));
    }

    [Fact]
    public void A_tint_fades_while_the_game_stands_still()
    {
        Time.Scale = 0;
        var button = Add<Button>();
        var image = button.Object.Add<Image>();
        // The fade lasts four frames, so two steps bring red half way from 1 to 0. With the time
        // scale at 0, it has to run on unscaled time.
        button.Colors = new() { disabled = new(0, 0, 0, 1), fadeSeconds = 4 * TestGame.Frame };
        button.Interactable = false;
        _game.Step(2);
        Assert.Equal(0.5f, image.Tint.r, 1e-3f);
        _game.Step(2);
        Assert.Equal(Color.Black, image.Tint);
    }
}
