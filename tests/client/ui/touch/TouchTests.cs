/*
 * Plays scripted finger gestures on a list's row and checks which callbacks they cause and in
 * which order. The constructor lays out the list, the row and the target; Add puts the component
 * under test on the row, with Listen wiring up the drag sources, and Do then plays one step at a
 * time. Callbacks, taps and a final "scrolled" all go into _calls, whose joined text is the
 * result. After the steps, Gestures also checks that no copy, drag flag or hold on the list is
 * left behind.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests.client.ui.touch;

/// <summary>A row of an upright list is tapped, held, and dragged onto a target beside it.</summary>
public sealed class TouchTests : IDisposable
{
    /// <summary>
    /// Sits on the canvas rather than on the row, and hears of long touches because the component's
    /// proxy points there.
    /// </summary>
    sealed class Listener : ScriptComponent, UILongTouchDelegate
    {
        /// <summary>
        /// Must be set before the first touch; Add gives it the test's own list, so that its words
        /// mix with the taps in order.
        /// </summary>
        public List<string> Calls = null!;

        public void OnLongTouchStart(SceneObject go) => Calls.Add("start");
        public void OnLongTouchStop(SceneObject go) => Calls.Add("stop");
    }

    readonly TestGame _game = new(options => options with { Width = 800, Height = 600 });
    readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    readonly List<string> _calls = [];
    readonly Finger[] _fingers;
    readonly ScrollView _list;
    readonly Image _target, _row;

    public TouchTests()
    {
        // The second finger has pointer number 1, and steps that begin with "2" use it.
        _fingers = [new(_game), new(_game, 1)];
        _list = Part<Image>(_canvas, "List", -200, 0, 200, 300).Object.Add<ScrollView>();
        _list.Horizontal = false;
        // The content is 1000 high in a view of 300, so at -350 its top edge, -350 + 500 = 150,
        // meets the top of the view.
        _list.Content = Part<Image>(_list, "Rows", 0, -350, 200, 1000).RectTransform;
        // At 450 the row touches the upper edge of the content, and so it is in view at the start.
        _row = Part<Image>(_list.Content, "Row", 0, 450, 200, 100);
        _row.Object.Add<Button>().Clicked.Add(() => _calls.Add("tap"));
        _target = Part<Image>(_canvas, "Target", 200, 40, 100, 100);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The component on the row, the steps of a finger, or of a second one ("2press"), and the callbacks that they cause. "tap" is a click
    /// on the row's button, and "scrolled" is added at the end if the list has moved.
    /// </summary>
    [Theory]
    [InlineData("UIImageDrag", "press up", "tap")]
    [InlineData("UIImageDrag", "press target up", "begin enter drop end")]
    [InlineData("UIItemDrag", "press target up", "begin enter drop end")]
    [InlineData("UIImageDrag", "press target 2press 2away up 2up", "begin enter drop end")]
    [InlineData("UIImageDrag", "press target 2press 2target 2up away up", "begin enter exit end")]
    [InlineData("UIImageDrag", "press away hide target up", "begin end")]
    [InlineData("UIImageDrag", "press away unfocus target up", "begin end")]
    [InlineData("UILuaDrag", "press up", "tap")]
    [InlineData("UILuaDrag", "press wait up", "begin end tap")]
    [InlineData("UILuaDrag", "press wait target up", "begin enter end drop:data")]
    [InlineData("UILuaDrag", "shy press wait target up", "begin enter end drop:data")]
    [InlineData("UILuaDrag", "press wait target away up", "begin enter exit end")]
    [InlineData("UILuaDrag", "press target wait up", "scrolled")]
    [InlineData("UILuaDrag", "press wait away hide target up", "begin end")]
    [InlineData("UILuaDrag", "press pull hide wait", "scrolled")]
    [InlineData("UILuaDrag", "press wait 2press 2target 2up away up", "begin end")]
    [InlineData("UILuaDrag", "press pull unfocus wait", "scrolled")]
    [InlineData("UILuaItemDrag", "press wait target up", "begin enter end drop")]
    [InlineData("UILuaItemDrag", "press target wait up", "scrolled")]
    [InlineData("pulled", "press wait up", "tap")]
    [InlineData("pulled", "press slowly wait up", "scrolled")]
    [InlineData("pulled", "press pull target up", "begin enter end drop")]
    [InlineData("pulled", "press pull up press up", "begin end tap")]
    [InlineData("UIPressedEventTrigger", "press up", "tap")]
    [InlineData("UIPressedEventTrigger", "slow press wait up", "True False tap")]
    [InlineData("UIPressedEventTrigger", "press wait 2press wait 2up up", "True tap False tap")]
    [InlineData("UIPressedEventTrigger", "press pull wait up", "scrolled")]
    [InlineData("UIPressedEventTrigger", "press hide show wait up", "tap")]
    [InlineData("UIPressedEventTrigger", "press wait hide up", "True False")]
    [InlineData("UIPurePressedEventTrigger", "press slowly wait up", "True False scrolled")]
    [InlineData("UIPurePressedEventTrigger", "press wait away up", "True False scrolled")]
    [InlineData("UIPurePressedEventTrigger", "press away wait up", "scrolled")]
    [InlineData("leaving", "press wait away wait up", "True False scrolled")]
    [InlineData("UILongTouchComponent", "press up", "stop tap")]
    [InlineData("UILongTouchComponent", "press wait up", "start stop tap")]
    [InlineData("UILongTouchComponent", "slow press wait up", "stop tap")]
    [InlineData("UILongTouchComponent", "lock press away wait up", "stop")]
    [InlineData("UILongTouchComponent", "press hide show wait up", "tap")]
    [InlineData("UILongTouchComponent", "press wait hide up", "start stop")]
    public void Gestures(string kind, string steps, string calls)
    {
        Add(kind);
        _game.Step();
        // Taken before the first step, as a copy left on the canvas by a drag would raise this
        // number.
        var children = _canvas.Transform.ChildCount;
        var place = _list.Content!.AnchoredPosition;
        foreach (var step in steps.Split(' ')) Do(step);
        if (_list.Content.AnchoredPosition != place) _calls.Add("scrolled");
        Assert.Equal(calls, string.Join(' ', _calls));

        // However the gesture ended, the dragged copy must be gone and the shared drag flag
        // cleared.
        Assert.Equal((children, false), (_canvas.Transform.ChildCount, KZContext.IsBeginDragGameObject));
        // A step or a drag may have switched the list off, and then it would not spring back.
        _list.Enabled = true;
        // Far beyond the limit. The list returns to -350 only if no finger still holds it, which
        // exposes a drag that was never ended.
        _list.Content.AnchoredPosition = new(0, -900);
        _game.Step(60);
        Assert.Equal(-350, _list.Content.AnchoredPosition.y, 1f);
        Assert.Empty(_game.Complaints);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_target_shows_the_picture_that_was_dropped_on_it_if_it_may(bool replaces)
    {
        Add("UIImageDrag");
        var (drag, drop) = (_row.Get<UIImageDrag>()!, _target.Get<UIImageDrop>()!);
        _row.Sprite = new(new Texture2D(30, 20), new(0, 0, 30, 20), default);
        _target.Color = Color.Red;
        drop.autoReplaceDropImage = replaces;
        // Takes the place of the recorder set by Listen, and checks the scale of the copy when the
        // drag begins.
        drag.onBeginDrag = (copy, _) => Assert.Equal(drag.draggableImageScale, copy.Transform.LocalScale);
        _game.Step();
        foreach (var step in (string[])["press", "target", "up"]) Do(step);
        // If it may, the target takes the row's sprite, turns white and shrinks to the picture's
        // 30 x 20; otherwise it stays red, empty and 100 x 100.
        Assert.Equal(replaces ? (_row.Sprite, Color.White, new(30, 20)) : (null, Color.Red, new Vector2(100, 100)),
            (_target.OverrideSprite, _target.Color, _target.RectTransform.Rect.Size));
        Assert.Empty(_game.Complaints);
    }

    /// <summary>
    /// Turns the first word of a test row into a component. "leaving" and "pulled" are no types but
    /// variants with one more setting.
    /// </summary>
    void Add(string kind)
    {
        switch (kind)
        {
            case "UIPressedEventTrigger":
                _row.Object.Add<UIPressedEventTrigger>().AddListener((pressed, _) => _calls.Add($"{pressed}"));
                break;
            case "UIPurePressedEventTrigger" or "leaving":
                var trigger = _row.Object.Add<UIPurePressedEventTrigger>();
                trigger.AddListener((pressed, _) => _calls.Add($"{pressed}"));
                // Only "leaving" sets this, so both variants share the rest of the setup.
                trigger.sendPointerUpWhenExit = kind == "leaving";
                break;
            case "UILongTouchComponent":
                var touch = _row.Object.Add<UILongTouchComponent>();
                // Shorter than the 0.5 of a "wait" step, so one wait is enough for a long touch.
                touch.durationThreshold = 0.3f;
                touch.proxy = _canvas.Object;
                _canvas.Object.Add<Listener>().Calls = _calls;
                break;
            case "UIImageDrag": Listen<UIImageDrop>(_row.Object.Add<UIImageDrag>()); break;
            case "UIItemDrag": Listen<UIItemDrop>(_row.Object.Add<UIItemDrag>()); break;
            case "UILuaDrag":
                var drag = _row.Object.Add<UILuaDrag>();
                drag.dragDelayTime = 0.3f;
                Listen<UILuaDrop>(drag);
                break;
            // Takes every kind not named above, which are "UILuaItemDrag" and "pulled".
            default:
                var itemDrag = _row.Object.Add<UILuaItemDrag>();
                itemDrag.dragDelayTime = 0.3f;
                // With this, waiting alone begins no drag: "press wait up" is a tap, "pull" begins
                // one, and "slowly" scrolls the list.
                itemDrag.complexDrag = kind == "pulled";
                Listen<UILuaDrop>(itemDrag);
                break;
        }
    }

    /// <summary>
    /// Records the whole course of a drag, from the source on the row to a drop target of type T.
    /// </summary>
    void Listen<T>(UIDragSource source) where T : UIDropTarget, new()
    {
        var icon = Part<Image>(_row, "Icon", 0, 0, 60, 60);
        // The icon covers the middle of the row and would otherwise catch the press meant for it.
        icon.CatchesPointer = false;
        if (source is UIImageDrag images) images.draggableImage = icon;
        if (source is UIItemDrag items) items.draggableObject = icon.Object;
        // Given to each source, but the rows expect it only from UILuaDrag, as "drop:data"; the
        // others drop null, which is written "drop".
        source.SetDragData("data");
        source.onBeginDrag = (_, _) => _calls.Add("begin");
        source.onEndDrag = () => _calls.Add("end");
        _target.Object.Add<T>().onDrop = (_, data) => _calls.Add(data is null ? "drop" : $"drop:{data}");
        // Entering and leaving are reported by this component, apart from the drop target.
        var light = _target.Object.Add<UILuaDropEnterAndExit>();
        light.onPointerEnter = (_, _) => _calls.Add("enter");
        light.onPointerExit = () => _calls.Add("exit");
    }

    /// <summary>
    /// Steps act on state that lasts to the end of the gesture, so their order matters: "slow",
    /// "lock" and "shy" come before the press.
    /// </summary>
    void Do(string step)
    {
        // "2press" picks the second finger, and without its "2" it is the same step as "press".
        var finger = _fingers[step[0] == '2' ? 1 : 0];
        switch (step.TrimStart('2'))
        {
            case "press": finger.Press("Row"); break;
            case "up": finger.Release(); break;
            case "wait": finger.Wait(0.5f); break;
            case "target": finger.Glide("Target"); break;
            // A point beside both the list and the target, so that a drag released here drops on
            // nothing.
            case "away": finger.Glide(new Vector2(400, 50)); break;
            case "pull": finger.Glide(finger.Position + new Vector2(0, 100)); break;
            // A shorter way than "pull", at a slower pace, which a "pulled" row must take for
            // scrolling.
            case "slowly": finger.Glide(finger.Position + new Vector2(0, 60), 20); break;
            case "hide": _row.Object.SetActive(false); break;
            case "show": _row.Object.SetActive(true); break;
            // Added behind the recorder, so "end" is noted before the row is hidden. The drop of a
            // UILuaDrag comes after that and must still arrive.
            case "shy": _row.Get<UIDragSource>()!.onEndDrag += () => _row.Object.SetActive(false); break;
            case "lock": _list.Enabled = false; break;
            // Tells the clocks apart: in the same wait UIPressedEventTrigger still reports True,
            // but UILongTouchComponent does not start.
            case "slow": Time.Scale = 0.1f; break;
            case "unfocus":
                Input.Push(new(InputKind.FocusLost));
                // The event is only queued by Push, and takes effect in this frame.
                _game.Step();
                break;
            // A misspelt step fails the test instead of being passed over.
            default: throw new ArgumentException(step);
        }
    }

    static T Part<T>(Component parent, string name, float x, float y, float width, float height) where T : Graphic, new()
    {
        var part = ScreenParts.Place<T>(parent, name, width, height);
        part.RectTransform.AnchoredPosition = new(x, y);
        return part;
    }
}
