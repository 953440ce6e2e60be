/*
 * Checks which objects are told of pointer, wheel and key events, and in what order. Small
 * components derived from Teller write what they receive into one static log, while Finger objects
 * or raw input records play the gestures on a fixed layout of blocks. Told joins the log into a
 * string and empties it, so each assertion sees only what happened since the last one. Records
 * that are pushed directly take effect in a later step of the game.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Xunit;

namespace Tests.engine.pointers;

public sealed class PointerTests : IDisposable
{
    /// <summary>
    /// Static, so the nested components can reach it without a reference to the test. The
    /// constructor empties it, because it outlives each test instance.
    /// </summary>
    static readonly List<string> s_log = [];

    /// <summary>Logs each event that the object gets, such as "Button PointerDown".</summary>
    abstract class Teller : UIComponent
    {
        /// <summary>
        /// Runs after the entry is written, so a reaction that destroys the object still leaves the
        /// event in the log.
        /// </summary>
        public Action<TriggerKind>? Then;

        protected void Note(PointerData data)
        {
            s_log.Add($"{Name} {data.Kind}");
            Then?.Invoke(data.Kind);
        }
    }

    sealed class Clicks : Teller, IPointerClick
    {
        public void OnPointerClick(PointerData data) => Note(data);
    }

    sealed class Presses : Teller, IPointerDown, IPointerUp
    {
        public void OnPointerDown(PointerData data) => Note(data);
        public void OnPointerUp(PointerData data) => Note(data);
    }

    /// <summary>
    /// Takes the whole course of a drag. IDragPress is told at the press already, before it is
    /// known whether a drag will follow.
    /// </summary>
    sealed class Drags : Teller, IDragPress, IBeginDrag, IDrag, IEndDrag
    {
        public void OnDragPress(PointerData data) => Note(data);
        public void OnBeginDrag(PointerData data) => Note(data);
        public void OnDrag(PointerData data) => Note(data);
        public void OnEndDrag(PointerData data) => Note(data);
    }

    sealed class Drops : Teller, IDrop
    {
        public void OnDrop(PointerData data)
        {
            Note(data);
            // A drop comes before the end of the drag, so the dragged object can still be named
            // here.
            s_log.Add($"of {(data.Dragged ? data.Dragged.Name : "nothing")}");
        }
    }

    sealed class Borders : Teller, IPointerEnter, IPointerExit
    {
        public void OnPointerEnter(PointerData data) => Note(data);
        public void OnPointerExit(PointerData data) => Note(data);
    }

    sealed class Wheels : Teller, IWheel
    {
        /// <summary>
        /// Logs the amount instead of the kind, and so neither calls Note nor runs Then.
        /// </summary>
        public void OnWheel(PointerData data) => s_log.Add($"{Name} {data.Wheel.y}");
    }

    sealed class Field : Teller, IKeyTarget
    {
        /// <summary>
        /// Called while the keys are being handed over, which lets a test interfere before the next
        /// field gets them.
        /// </summary>
        public Action? Lost;

        public void OnFocusGained() => s_log.Add($"{Name} gained");
        public void OnKey(in InputRecord record) => s_log.Add($"{Name} {record.Kind} {record.Text}");
        public void OnFocusLost()
        {
            s_log.Add($"{Name} lost");
            Lost?.Invoke();
        }
    }

    readonly TestGame _game = new(options => options with { Width = 400, Height = 300 });
    readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    readonly Finger _finger, _mouse;

    public PointerTests()
    {
        s_log.Clear();
        _finger = new(_game);
        _mouse = Finger.Mouse(_game);
        // A list with a button in it, and beside it another button, a target and an icon to be dragged.
        var list = Block.Add(_canvas, "List", 0, 0, 200, 300, typeof(Drags), typeof(Wheels));
        Block.Add(list, "Button", 50, 100, 100, 40, typeof(Clicks), typeof(Presses));
        Block.Add(_canvas, "Target", 250, 0, 150, 100, typeof(Drops));
        Block.Add(_canvas, "Plain", 320, 200, 50, 50, typeof(Clicks), typeof(Presses));
        Block.Add(_canvas, "Icon", 250, 200, 50, 50, typeof(Drags), typeof(Presses));
        // Lets the new blocks take their places before the first gesture looks for them.
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Reading empties the log, so call it once for each expectation.
    /// </summary>
    static string Told()
    {
        var told = string.Join(", ", s_log);
        s_log.Clear();
        return told;
    }

    /// <summary>
    /// The order to keep in mind: a press goes to the nearest object that takes it and to the
    /// nearest that can be dragged, which may be a parent. If a drag starts and these two differ,
    /// the pressed one gets PointerUp at once and no click. If they are the same, PointerUp waits
    /// for the release and precedes Drop and EndDrag.
    /// </summary>
    public static TheoryData<string, Action<PointerTests>, string> Gestures => new()
    {
        { "tap", t => t._finger.Tap("Button"), "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick" },
        {
            "tap within a frame",
            t =>
            {
                // Press and release wait in the same queue, so one step has to tell both, in
                // order, and still make a click of them.
                t.Push(InputKind.Press, 100, 120);
                t.Push(InputKind.Release, 100, 120);
                t._game.Step();
            },
            "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick"
        },
        { "long hold", t => t._finger.Tap("Button", 3), "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick" },
        {
            "trembling tap",
            t =>
            {
                t._finger.Press("Button");
                // From the button's middle at (100, 120) this is 6 across and 8 up, 10 pixels in
                // all, and still a click. The next row moves 14 pixels and becomes a drag.
                t._finger.Move(new Vector2(106, 128));
                t._finger.Release();
            },
            "Button PointerDown, List DragPress, Button PointerUp, Button PointerClick"
        },
        {
            "scroll by a button",
            t => t._finger.Drag("Button", new Vector2(100, 134), 2),
            "Button PointerDown, List DragPress, Button PointerUp, List BeginDrag, List Drag, List EndDrag"
        },
        {
            "drag to a target",
            t => t._finger.Drag("Icon", "Target", 1),
            "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Target Drop, of Icon, Icon EndDrag"
        },
        {
            "drag an icon by its knob",
            t =>
            {
                // The knob takes presses but no clicks, and its parent Icon takes both clicks and
                // drags. The gesture ends over Icon, yet the drag must suppress the click that
                // Icon could otherwise get.
                Block.Add(SceneObject.Find("Icon")!.Add<Clicks>(), "Knob", 0, 0, 20, 20, typeof(Presses));
                t._game.Step();
                t._finger.Drag("Knob", "Icon", 1);
            },
            "Knob PointerDown, Icon DragPress, Knob PointerUp, Icon BeginDrag, Icon Drag, Icon EndDrag"
        },
        {
            "drag to nowhere",
            t => t._finger.Drag("Icon", new Vector2(399, 299), 1),
            "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Icon EndDrag"
        },
        { "release outside", t => t._finger.Drag("Plain", new Vector2(399, 299), 1), "Plain PointerDown, Plain PointerUp" },
        {
            "second button",
            t =>
            {
                t._mouse.Press("Icon", KeyCode.MouseRight);
                // Moving and releasing in separate calls gives the same sequence as a finger's
                // drag.
                t._mouse.Move("Target");
                t._mouse.Release(KeyCode.MouseRight);
            },
            "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Target Drop, of Icon, Icon EndDrag"
        },
        {
            "two fingers",
            t =>
            {
                t._finger.Press("Button");
                // The second finger's whole tap runs while the first still holds the button, so
                // each needs its own record of what it pressed.
                new Finger(t._game, 1).Tap("Icon");
                t._finger.Release();
            },
            "Button PointerDown, List DragPress, Icon PointerDown, Icon DragPress, Icon PointerUp, Button PointerUp, Button PointerClick"
        },
        {
            "focus lost",
            t =>
            {
                t._finger.Press("Icon");
                t._finger.Move("Target");
                // The pointer is over Target by now, but an interrupted drag ends without a Drop.
                // The release that follows must add nothing.
                t.Push(InputKind.FocusLost);
                t._game.Step();
                t._finger.Release();
            },
            "Icon PointerDown, Icon DragPress, Icon BeginDrag, Icon Drag, Icon PointerUp, Icon EndDrag"
        },
        {
            "cancelled touch",
            t =>
            {
                t._finger.Press("Button");
                // A cancelled press is let go with PointerUp, but it does not count as a click.
                t.Push(InputKind.Cancel);
                t._game.Step();
            },
            "Button PointerDown, List DragPress, Button PointerUp"
        },
        { "wheel", t => t._mouse.Turn("Button", new(0, -2)), "List -2" },
    };

    [Theory]
    [MemberData(nameof(Gestures))]
    public void A_gesture_is_told_in_its_order(string gesture, Action<PointerTests> make, string expected)
    {
        make(this);
        Assert.Equal((gesture, expected), (gesture, Told()));
        // The gesture leaves no state behind: a tap works as ever.
        _finger.Tap("Button");
        // Only the end is compared: the click is the last thing a complete tap tells.
        Assert.EndsWith("Button PointerClick", Told());
    }

    [Fact]
    public void Who_is_around_an_object_is_entered_and_left_with_it()
    {
        foreach (var name in (string[])["List", "Button", "Target"]) SceneObject.Find(name)!.Add<Borders>();
        // Entering goes from the object outwards to its parents. Moving on to the bare list leaves
        // only the button, so coming back enters only the button again.
        _mouse.Move("Button");
        _mouse.Move(new Vector2(10, 10));
        _mouse.Move("Button");
        _mouse.Move("Target");
        Assert.Equal(
            "Button PointerEnter, List PointerEnter, Button PointerExit, "
            + "Button PointerEnter, Button PointerExit, List PointerExit, Target PointerEnter",
            Told());
        // The finger enters and leaves on its own account, although the mouse already rests on the
        // same target.
        _finger.Tap("Target");
        Assert.Equal("Target PointerEnter, Target PointerExit", Told());
        // The mouse rests, and other things come under it.
        SceneObject.Find("Target")!.SetActive(false);
        // The button now lies outside the list's rectangle, and the list is entered all the same,
        // since the hierarchy counts here. Target is inactive and is not told that it was left.
        SceneObject.Find("Button")!.Transform.Position = _mouse.Position;
        _game.Step(2);
        Assert.Equal("Button PointerEnter, List PointerEnter", Told());
    }

    [Fact]
    public void Who_is_switched_off_before_it_gets_the_keys_can_get_them_later()
    {
        var first = Block.Add(_canvas, "First", 250, 120, 50, 20, typeof(Field));
        var second = Block.Add(_canvas, "Second", 320, 120, 50, 20, typeof(Field));
        EventSystem.Focus(first.Object);
        // Switches off the second field in the middle of the handover, after the first has lost
        // the keys and before the second has gained them.
        first.Object.Get<Field>()!.Lost = () => second.Object.SetActive(false);
        EventSystem.Focus(second.Object);
        second.Object.SetActive(true);
        // The request that failed must not be remembered as done, or this one could pass for no
        // change and "Second gained" would be missing.
        EventSystem.Focus(second.Object);
        Assert.Equal("First gained, First lost, Second gained", Told());
    }

    [Theory]
    [InlineData(TriggerKind.PointerDown)]
    [InlineData(TriggerKind.BeginDrag)]
    [InlineData(TriggerKind.PointerUp)]
    [InlineData(TriggerKind.EndDrag)]
    public void An_object_may_destroy_itself_while_it_is_told(TriggerKind at)
    {
        var icon = SceneObject.Find("Icon")!;
        // Icon has two tellers, one for presses and one for drags. Both get the reaction, so
        // whichever is told of the given kind destroys the object from within its own handler.
        foreach (var teller in icon.GetAll<Teller>()) teller.Then = kind => { if (kind == at) SceneObject.DestroyNow(icon); };
        _finger.Drag("Icon", "Target", 1);
        // Nothing may follow the entry: after PointerUp, for example, there must be neither a Drop
        // on Target nor an EndDrag.
        Assert.EndsWith($"Icon {at}", Told());
        _finger.Tap("Button");
        Assert.EndsWith("Button PointerClick", Told());
        Assert.Empty(_game.Log);
    }

    [Fact]
    public void A_trigger_leaves_to_others_what_it_has_no_entry_for()
    {
        var trigger = SceneObject.Find("Button")!.Add<EventTrigger>();
        // The only entry. For dragging the trigger has none, so those events must pass on to the
        // list instead of ending at the button.
        trigger.Entries.Add(new() { Kind = TriggerKind.PointerDown });
        trigger.Entries[0].Event.Add(data => s_log.Add($"trigger {data.Kind}"));
        _finger.Drag("Button", new Vector2(100, 200), 1);
        Assert.Equal(
            "Button PointerDown, trigger PointerDown, List DragPress, Button PointerUp, List BeginDrag, List Drag, List EndDrag",
            Told());
    }

    [Fact]
    public void Keys_go_to_the_field_that_was_pressed_last_in_the_order_of_all_events()
    {
        Block.Add(_canvas, "Field", 250, 120, 100, 20, typeof(Field));
        Input.TextArea = new(250, 120, 100, 20);
        _game.Step();
        // No field has the keys yet, so "a" is lost. All records up to "d" are handled in one
        // step, and taking presses and keys in separate passes would send letters to the wrong
        // place.
        Input.Push(new(InputKind.Text) { Text = "a" });
        Push(InputKind.Press, 260, 130);
        Input.Push(new(InputKind.Text) { Text = "b" });
        // This record carries no text, which is why the expected string has a blank before the
        // comma.
        Input.Push(new(InputKind.KeyDown) { Key = KeyCode.Backspace });
        Input.Push(new(InputKind.Text) { Text = "c" });
        Push(InputKind.Release, 260, 130);
        // Nothing lies at this point, so the field loses the keys and "d" reaches nobody.
        Push(InputKind.Press, 399, 299);
        Input.Push(new(InputKind.Text) { Text = "d" });
        _game.Step();
        Assert.Equal("Field gained, Field Text b, Field KeyDown , Field Text c, Field lost", Told());
    }

    [Fact]
    public void Without_multitouch_only_the_first_finger_counts()
    {
        Input.MultiTouch = false;
        _finger.Press("Button");
        // The whole tap is ignored, and it must not release or click the button that the first
        // finger still holds.
        new Finger(_game, 1).Tap("Icon");
        Assert.Equal("Button PointerDown, List DragPress", Told());
    }

    /// <summary>
    /// Only queues the record; the caller has to step the game. The position stays at zero for
    /// kinds that need none, such as FocusLost.
    /// </summary>
    void Push(InputKind kind, float x = 0, float y = 0) => Input.Push(new(kind) { Position = new(x, y) });
}
