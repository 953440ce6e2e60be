/*
 * Runs the scene "gallery/canvas" and checks that its controls react to input. Two tables of cases
 * drive most of it: each case opens a new game, taps the tab of its page, performs a gesture given
 * as a delegate, and compares what the scene then shows with an expected value. Gestures reads
 * anything in the scene through a second delegate, while Controls reads the value label in the
 * control's own row. One more test sends a mouse drag through SDL's queue instead of using Finger.
 * The small helpers at the end look elements up by name in the running scene, so they work only
 * while a game is open.
 */
using System;
using Engine;
using Engine.UI;
using SDL;
using Xunit;
using static SDL.SDL_EventType;

namespace Tests.gallery;

/// <summary>The gallery of the canvas, operated with a finger.</summary>
public sealed class CanvasGalleryTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>The page, a name for the case, the gesture, what to read afterwards, and the expected value.</summary>
    public static TheoryData<string, string, Action<Finger>, Func<object>, object> Gestures => new()
    {
        {
            "Layout",
            "a slider pulls the sail to half its way",
            f => f.Drag("Anchors/Width/Way/Handle", "Anchors/Width/Way"),
            () => Size("Sail").x,
            272f
        },
        { "Layout", "a toggle takes one out of a row", f => f.Tap("Row/Rows/Second"), () => Size("Flexible/Three").x, 264f },
        { "Layout", "a button makes a text longer", f => f.Tap("Fitter/Long"), () => Size("Bubble").y > 100, true },
        {
            "Graphics",
            "a slider fills a moon to its half",
            f => f.Drag("Filled/Amount/Way/Handle", "Filled/Amount/Way"),
            () => MathF.Round(SceneObject.Find("Filled/Half")!.Get<Image>()!.FillAmount, 3),
            0.5f
        },
        { "Graphics", "a button gives a lantern its own size", f => f.Tap("Kinds/Size"), () => Size("Kinds/Native"), new Vector2(64, 64) },
        {
            "Graphics",
            "a toggle takes the outline away",
            f => f.Tap("Effects/Lit"),
            () => SceneObject.Find("Effects/Outline")!.Get<Outline>()!.Enabled,
            false
        },
        { "Text", "a button", f => f.Tap("Texts/Short"), () => Text("Fitted/Text"), "Fog until noon." },
        { "Text", "a toggle", f => f.Tap("Follow"), () => SceneObject.Find("Tags/Rows/Frame/Text")!.Get<Label>()!.Markup, false },
        {
            "Text",
            "a slider",
            f => f.Drag("Alpha/Way/Handle", "Alpha/Way"),
            () => MathF.Round(SceneObject.Find("Tags/Rows/Frame")!.Get<CanvasGroup>()!.Alpha, 3),
            0.5f
        },
        { "Scrolling", "a button in a list", f => f.Tap("Curlew"), () => Text("Boats/Value"), "Curlew" },
        {
            "Scrolling",
            "a drag of a button in a list",
            f => f.Drag("Skua", "Heron"),
            () => (Text("Boats/Value"), Scrolled("Boats/List").y < 0.5f),
            ("–", true)
        },
        {
            "Scrolling",
            "a slider",
            f => f.Drag("Boats/Place/Way/Handle", "Boats/Place/Way"),
            () => MathF.Round(Scrolled("Boats/List").y, 3),
            0.5f
        },
        { "Scrolling", "a toggle", f => f.Tap("Hiding/More"), () => (Exists("Hiding/List/Bar"), Size("Hiding/List/View").x), (true, 356f) },
        { "Scrolling", "a wheel over a grid", f => f.Turn("Shelf/List", new(0, 99)), () => Scrolled("Shelf/List").x, 1f },
        { "Scrolling", "a button in a list in a list", f => f.Tap("Tar 2"), () => Text("Streets/Value"), "Tar 2" },
        {
            "Scrolling",
            "a drag of it",
            f => f.Drag("Tar 3", "Tar 1"),
            () => (Text("Streets/Value"), Scrolled("Tar Lane").x > 0.3f, Scrolled("Streets/List").y),
            ("–", true, 1f)
        },
        { "Pointer", "a drop on the left", f => f.Drag("Lantern", "Left", 1), () => Text("Lines"), """
            Lantern PointerEnter
            Lantern PointerDown
            Lantern PointerExit
            Left PointerEnter
            Lantern BeginDrag
            Lantern Drag
            Lantern PointerUp
            Left Drop
            Lantern EndDrag
            Left PointerExit
            """ },
        { "Pointer", "a drop on the right", f => f.Drag("Lantern", "Right"), () => Stands("Lantern", "Right"), true },
        { "Pointer", "a drop on nothing", f => f.Drag("Lantern", "Play/Title"), () => Stands("Lantern", "Start"), true },
        {
            "Pointer",
            "a button",
            f =>
            {
                // The lantern has to be moved away first; still at its start, it would pass the
                // check without the button doing anything.
                f.Drag("Lantern", "Left");
                f.Tap("Back");
            },
            () => Stands("Lantern", "Start"),
            true
        },
        { "Pointer", "a toggle", f => f.Tap("Open"), () => Exists("Right"), false },
        {
            "Pointer",
            "a slider",
            f => f.Drag("Light/Way/Handle", "Light/Way"),
            () => MathF.Round(SceneObject.Find("Lantern")!.Get<CanvasGroup>()!.Alpha, 3),
            0.5f
        },
        {
            "Controls",
            "a toggle that opens what is made in code",
            f => Tap(f, "Built", "Factory/Rows/Dropdown", "Three"),
            () => Text("Factory/Rows/Dropdown/Text"),
            "Three"
        },
    };

    /// <summary>
    /// The delegates in the table run here, not when the table is built, because they need the open
    /// scene. Expected values are boxed, so a number should have the type that the reading delegate
    /// returns, such as 272f for a float.
    /// </summary>
    [Theory]
    [MemberData(nameof(Gestures))]
    public void A_gesture_does_what_it_should(string page, string what, Action<Finger> make, Func<object> read, object expected)
    {
        using var game = Open();
        var finger = new Finger(game);
        finger.Tap("Tabs/" + page);
        make(finger);
        // The value is read one frame after the gesture has ended.
        game.Step();
        // The name of the case stands on both sides so that a failure shows which one it was.
        Assert.Equal((what, expected), (what, read()));
        // A message in the log fails the case even if the value is right.
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// Taps in the given order, which matters where one tap brings up the next control: "Built"
    /// comes before the dropdown made in code, and the dropdown before its entry "Three".
    /// </summary>
    static void Tap(Finger finger, params string[] controls)
    {
        foreach (string control in controls) finger.Tap(control);
    }

    /// <summary>
    /// The tap on the field comes first so that the typed text goes there. What arrives may be less
    /// than what was typed: "1a23.4567" in the number field becomes "123456", without the letter,
    /// the point and the seventh digit.
    /// </summary>
    static void TypeInto(Finger finger, string row, string text)
    {
        finger.Tap(row + "/Field");
        finger.Type(text);
    }

    /// <summary>The row of a control, what is done there, and the event's value that the row then shows; "–" for no event.</summary>
    public static TheoryData<string, string, Action<Finger, string>, string> Controls => new()
    {
        { "Buttons/Rows/Tinted", "tap", (f, row) => f.Tap(row + "/Button"), "lit" },
        { "Buttons/Rows/Disabled", "tap", (f, row) => f.Tap(row + "/Button"), "–" },
        { "Toggles/Rows/Single", "tap", (f, row) => f.Tap(row + "/Toggle"), "False" },
        { "Toggles/Rows/Disabled", "tap", (f, row) => f.Tap(row + "/Toggle"), "–" },
        { "Toggles/Rows/Night", "tap on another of its group", (f, row) => f.Tap("Dusk/Toggle"), "False" },
        { "Toggles/Rows/Night", "tap on the one that is on", (f, row) => f.Tap(row + "/Toggle"), "–" },
        { "Sliders/Rows/Right", "pull to the end", (f, row) => f.Drag(row + "/Slider/Way/Handle", row + "/Value"), "1" },
        { "Sliders/Rows/Right", "press on its middle", (f, row) => f.Tap(row + "/Slider"), "0.5" },
        { "Sliders/Rows/Left", "pull to its middle", (f, row) => f.Drag(row + "/Slider/Way/Handle", row + "/Slider/Way"), "5" },
        { "Sliders/Rows/Disabled", "pull to the end", (f, row) => f.Drag(row + "/Slider/Way/Handle", row + "/Value"), "–" },
        { "Sliders/Rows/Upright", "pull up", (f, row) => f.Drag(row + "/Up/Way/Handle", Finger.On(row + "/Up", 0.5f, 0.99f)), "1" },
        { "ScrollBars/Rows/Right", "pull to the end", (f, row) => f.Drag(row + "/Bar/Handle", row + "/Value"), "1" },
        { "ScrollBars/Rows/Disabled", "press on its end", (f, row) => f.Tap(Finger.On(row + "/Bar", 0.05f)), "–" },
        { "Fields/Rows/Name", "type", (f, row) => TypeInto(f, row, "Möwe 海鸥"), "Möwe 海鸥" },
        { "Fields/Rows/Number", "type letters and too many digits", (f, row) => TypeInto(f, row, "1a23.4567"), "123456" },
        {
            "Fields/Rows/Secret",
            "type and press elsewhere",
            (f, row) =>
            {
                f.Tap(row + "/Field");
                // The field already holds "lantern"; End puts the caret behind it, so that the
                // typed mark comes last and gives "lantern!".
                f.Key(KeyCode.End);
                f.Type("!");
                // A press on something outside the field must leave the typed value in place.
                f.Tap("Buttons/Title");
            },
            "lantern!"
        },
        { "Fields/Rows/Disabled", "type", (f, row) => TypeInto(f, row, "x"), "–" },
        {
            "Fields/Rows/Notes",
            "type two lines",
            (f, row) =>
            {
                TypeInto(f, row, "a");
                // Return has to break the line in this field and keep it open for typing, or the
                // "b" would not follow in the second line.
                f.Key(KeyCode.Return);
                f.Type("b");
            },
            "a\nb"
        },
        { "Dropdowns/Rows/Place", "choose", (f, row) => Tap(f, row + "/Dropdown", "North quay"), "0" },
        { "Dropdowns/Rows/Place", "press elsewhere", (f, row) => Tap(f, row + "/Dropdown", "Tinted/Button"), "–" },
        { "Buttons/Rows/Tinted", "tap while a list is open", (f, row) => Tap(f, "Place/Dropdown", row + "/Button"), "–" },
    };

    /// <summary>
    /// The row serves twice: the delegate builds the paths of the controls from it, and the result
    /// is read from the label below it, for "Sliders/Rows/Right" from "Sliders/Rows/Right/Value". A
    /// label that still shows "–" proves that no event came, as for the disabled controls.
    /// </summary>
    [Theory]
    [MemberData(nameof(Controls))]
    public void A_control_tells_its_new_value(string row, string what, Action<Finger, string> use, string expected)
    {
        using var game = Open();
        var finger = new Finger(game);
        finger.Tap("Tabs/Controls");
        use(finger, row);
        Assert.Equal((row, what, expected), (row, what, Text(row + "/Value")));
        Assert.Empty(game.Log);
    }

    /// <summary>The events go through the window system's queue, like those of a real mouse.</summary>
    [Fact]
    public unsafe void The_window_passes_on_what_the_mouse_does()
    {
        // The other tests run with Display.None; this one draws off-screen, like the other tests
        // that push events into SDL's queue.
        using var game = Open(Display.OffScreen);
        new Finger(game).Tap("Tabs/Pointer");
        // Both places are worked out before any event is handled, since the drag moves the
        // lantern.
        var (from, to) = (InWindow("Lantern"), InWindow("Left"));
        // A whole drag with the left button, which is 1 in SDL: move onto the lantern, press, move
        // to the target, release.
        SDL_Event[] events =
        [
            new() { motion = new() { type = SDL_EVENT_MOUSE_MOTION, x = from.x, y = from.y } },
            new() { button = new() { type = SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, x = from.x, y = from.y } },
            new() { motion = new() { type = SDL_EVENT_MOUSE_MOTION, x = to.x, y = to.y } },
            new() { button = new() { type = SDL_EVENT_MOUSE_BUTTON_UP, button = 1, x = to.x, y = to.y } },
        ];
        foreach (var e in events) SDL3.SDL_PushEvent(&e);
        // All four events are waiting by now, so a single step has to handle the complete drag in
        // the order in which they were pushed.
        game.Step();
        Assert.True(Stands("Lantern", "Left"));

        // Turns a point counted from the bottom, as Finger gives it, into SDL's count from the
        // top: at a height of 720, y 719 becomes 0 and y 0 becomes 719.
        static Vector2 InWindow(string element)
        {
            var point = Finger.On(element).Point;
            return new(point.x, Screen.Height - 1 - point.y);
        }
    }

    /// <summary>
    /// Starts a fresh game from the package that the class shares, and lets two frames pass before
    /// the first gesture. The caller owns the game and has to dispose it.
    /// </summary>
    TestGame Open(Display display = Display.None)
    {
        var game = new TestGame(o => o with
        {
            Package = sample.File,
            Scene = "gallery/canvas",
            Display = display,
            Width = 1280,
            Height = 720,
        });
        game.Step(2);
        return game;
    }

    /// <summary>
    /// The "!" only quiets the compiler: a name that isn't found, or an object without a label,
    /// ends the test with a NullReferenceException. The next two helpers behave the same way.
    /// </summary>
    static string Text(string label) => SceneObject.Find(label)!.Get<Label>()!.Text;

    static Vector2 Size(string element) => SceneObject.Find(element)!.Get<RectTransform>()!.Rect.Size;

    /// <summary>
    /// Runs from 0 to 1 on both axes. A vertical list that hasn't been scrolled is at y 1, as
    /// "Streets/List" still is when a drag moves only the "Tar Lane" inside it; x grows as a list
    /// is scrolled to its end.
    /// </summary>
    static Vector2 Scrolled(string list) => SceneObject.Find(list)!.Get<ScrollView>()!.NormalizedPosition;

    /// <summary>
    /// Uses the conversion of SceneObject to bool, so a missing element gives false instead of an
    /// exception.
    /// </summary>
    static bool Exists(string element) => SceneObject.Find(element);

    /// <summary>
    /// Compares the points at which a finger would touch the two elements, not their sizes, and
    /// allows 0.01 for rounding.
    /// </summary>
    static bool Stands(string element, string place) => Vector2.Distance(Finger.On(element).Point, Finger.On(place).Point) < 0.01f;
}
