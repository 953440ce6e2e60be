/*
 * Compares pictures of screen elements taken before and after a blur is added, and reads the
 * values that the blurs write to their materials. Screen, Card and Text build the scene, and Add
 * and AddFocused hang a blur on an element and give it a shader and a canvas. The blurs do their
 * work while the game steps, so a test changes something, calls Game.Step and then captures the
 * screen or reads the material. At rest a blurred element has to look like the plain one within a
 * small tolerance.
 */
using System;
using System.Linq;
using Engine;
using Engine.Rendering;
using Engine.UI;
using KZ;
using Tests.engine.graphics;
using Xunit;

namespace Tests;

/// <summary>The blurs of single screen elements.</summary>
public sealed class ElementBlurTests() : RenderedGame(240, 160)
{
    /// <summary>Canvas, anchors, pivot, turn and scale of the element.</summary>
    public static TheoryData<CanvasSpace, float, float, float, float> Places => new()
    {
        { CanvasSpace.Overlay, 0.5f, 0.5f, 0, 1 },
        { CanvasSpace.Overlay, 0, 0, 30, 1.2f },
        { CanvasSpace.Camera, 0.5f, 1, -75, 0.8f },
        { CanvasSpace.Camera, 0, 0.3f, 0, -1 },
        { CanvasSpace.World, 0.5f, 0.5f, 200, 1 },
    };

    /// <summary>
    /// The blurs take turns on one canvas, so a round has to clear up before the next one starts.
    /// </summary>
    [Theory]
    [MemberData(nameof(Places))]
    public void An_element_at_rest_looks_and_stands_as_without_its_blur(
        CanvasSpace space, float anchor, float pivot, float turn, float scale)
    {
        var canvas = Screen(space);
        foreach (var add in (Func<Component, BlurBase>[])[Add<RotateBlur>, Add<MoveBlur>, AddFocused])
        {
            // Delegates are equal when they hold the same method and target, so the comparison
            // gives the focus blur a text and the other two an image.
            Graphic element = add == AddFocused ? Text(canvas) : Card(canvas);
            var above = ScreenParts.Place<Image>(canvas, "above", 20, 20);
            above.Color = Color.Yellow;
            above.RectTransform.AnchoredPosition = new(15, 5);
            var rect = element.RectTransform;
            rect.AnchorMin = new(anchor, anchor);
            rect.AnchorMax = new(1 - anchor, 0.5f);
            rect.Pivot = new(pivot, 1 - pivot);
            // SetSize comes after the anchors, because with an anchor of 0 they lie apart, at (0,
            // 0) and (1, 0.5), and would stretch the element with its parent.
            rect.SetSize(RectTransform.Axis.Horizontal, 90);
            rect.SetSize(RectTransform.Axis.Vertical, 50);
            rect.LocalEulerAngles = new(0, 0, turn);
            rect.LocalScale = new(scale, MathF.Abs(scale), 1);
            // Puts the middle of the element on its parent's pivot, whatever its own pivot, turn
            // and scale. With the pivot (0.3, 0.7) the middle lies at (18, -10). Negated and
            // scaled by (-1, 1) this gives the position (18, 10), from which the mirrored middle
            // comes back to 0.
            rect.LocalPosition = Quaternion.Euler(0, 0, turn) * Vector3.Scale(rect.LocalScale, -(Vector3)rect.Rect.Center);
            Game.Step();
            var plain = Engine.Screen.Capture();
            var children = Names(canvas);

            var blur = add(element);
            Game.Step(2);
            Assert.Empty(Game.Errors);
            // The bound allows a mean error of about 3 of the 255 steps of a channel. Alpha isn't
            // compared.
            Assert.InRange(Difference(plain, Engine.Screen.Capture()), 0, 0.012f);
            // The blur may add its helper image beside the element, but the other children have to
            // keep their names and order.
            Assert.Equal(children, Names(canvas).Where(name => name != "__BlurRawImage"));

            // Destroys the component and not its element. Afterwards the picture has to be exactly
            // the first one, and the helper image has to be gone.
            SceneObject.DestroyNow(blur);
            Game.Step();
            Assert.Equal(plain, Engine.Screen.Capture());
            Assert.Equal(children, Names(canvas));
            // The next round captures its own plain picture of the same canvas, in which these two
            // would show.
            SceneObject.DestroyNow(element.Object);
            SceneObject.DestroyNow(above.Object);
        }
    }

    [Fact]
    public void In_a_layout_it_takes_no_place_and_follows_its_element_which_it_also_hides_and_leaves()
    {
        var canvas = Screen(CanvasSpace.Overlay);
        var row = ScreenParts.Place<RowLayout>(canvas, "row", 240, 100);
        row.ControlsWidth = false;
        row.ControlsHeight = false;
        row.Alignment = TextAnchor.MiddleCenter;
        var cards = Enumerable.Range(0, 3).Select(_ => Card(row)).ToArray();
        foreach (var card in cards) card.RectTransform.SizeDelta = new(60, 40);
        Game.Step();
        var plain = Engine.Screen.Capture();
        var blurs = cards.Select(Add<MoveBlur>).ToArray();
        Game.Step(2);
        Assert.InRange(Difference(plain, Engine.Screen.Capture()), 0, 0.012f);
        // A zero vector means that no shift was recorded. Had the helper images taken places in
        // the row, the cards would have been pushed aside.
        Assert.All(blurs, blur => Assert.Equal(default, Material(blur).GetVector("_DeltaDistance8")));

        // With two cards gone the row moves the first one to the middle, and the blur has to go
        // with it.
        cards[1].Object.SetActive(false);
        cards[2].Object.SetActive(false);
        Game.Step();
        // Looks at row 80, column 200, where the third card stood: three widths of 60, centred in
        // 240 without gaps, reach from 30 to 210. Its blur has to vanish with it. Alpha is set to
        // 0 on the captured side, so that just the colour counts.
        Assert.Equal((Color32)Color.Clear, Engine.Screen.Capture()[80 * 240 + 200] with { a = 0 });
        cards[1].Object.SetActive(true);
        cards[2].Object.SetActive(true);
        // The blur shows the last nine frames, and the first card has moved aside and back.
        Game.Step(12);
        Assert.InRange(Difference(plain, Engine.Screen.Capture()), 0, 0.012f);
        // Ending a blur has to leave the card's own image switched on. The other two blurs are
        // still running when the row is destroyed, and their helper images have to go too.
        blurs[0].EndBlur();
        Assert.True(cards[0].Enabled);
        SceneObject.DestroyNow(row.Object);
        Game.Step();
        Assert.Empty(Game.Errors);
        Assert.Null(SceneObject.Find("__BlurRawImage"));
    }

    [Fact]
    public void It_fades_with_its_elements_group_and_a_copy_is_blurred_by_itself()
    {
        var canvas = Screen(CanvasSpace.Overlay);
        var card = Card(canvas);
        Game.Step();
        var plain = Engine.Screen.Capture();
        var group = card.Object.Add<CanvasGroup>();
        group.Alpha = 0.5f;
        Game.Step();
        var half = Engine.Screen.Capture();
        // The blur starts while its element can't be seen, so it has to take up the group's later
        // alpha values and not keep the one it began with.
        group.Alpha = 0;
        Add<MoveBlur>(card);
        Game.Step(2);
        foreach (var (alpha, expected) in ((float, Color32[])[])[(0.5f, half), (1, plain)])
        {
            group.Alpha = alpha;
            Game.Step();
            Assert.InRange(Difference(expected, Engine.Screen.Capture()), 0, 0.012f);
        }

        // With the original switched off, what is seen comes from the copy. Twelve frames are more
        // than the nine that the blur looks back on.
        var copy = SceneObject.Copy(card.Object, canvas.Transform);
        card.Object.SetActive(false);
        Game.Step(12);
        Assert.InRange(Difference(plain, Engine.Screen.Capture()), 0, 0.012f);
        SceneObject.DestroyNow(copy);
        card.Object.SetActive(true);
        // The helper image is a child of the canvas, so copying the whole canvas copies it as
        // well. The copy's blur must still end up with a single helper, which the list of names at
        // the end checks.
        var screen = SceneObject.Copy(canvas);
        canvas.Object.SetActive(false);
        Game.Step(12);
        Assert.InRange(Difference(plain, Engine.Screen.Capture()), 0, 0.012f);
        Assert.Equal(["__BlurRawImage", "card"], Names(screen));
    }

    /// <summary>
    /// The factor is the turn since the last frame in radians: from 359.5 to 2.5 degrees it is 3
    /// degrees or 0.0524, not 357. The level doesn't depend on that turn alone, as half a degree
    /// gives level 0 after rest but 2 after a turn of 3 degrees.
    /// </summary>
    [Fact]
    public void Rotation_blur_goes_by_the_shortest_turn_of_a_frame()
    {
        var blur = Add<RotateBlur>(Card(Screen(CanvasSpace.Overlay)));
        Game.Step();
        foreach (var (turn, factor, level) in ((float, float, float)[])
            [(0, 0, 0), (359.5f, 0.0087f, 0), (2.5f, 0.0524f, 2), (3, 0.0087f, 2), (4, 0.01745f, 1), (8, 0.0698f, 3), (8, 0, 0)])
        {
            blur.Transform.LocalEulerAngles = new(0, 0, turn);
            Game.Step();
            Assert.Equal(factor, Material(blur).GetFloat("_RotateFactor"), 3);
            Assert.Equal(level, Material(blur).GetFloat("_MipMapLevel"));
        }
    }

    /// <summary>
    /// Slots are filled from 8 down to 1 at first, so after seven moves slot 0 is still empty. From
    /// then on the values shift up by one and the newest goes into slot 0. The empty slot moves
    /// along, which is the 0 between 8 and 7 in the second string.
    /// </summary>
    [Fact]
    public void Move_blur_keeps_the_last_nine_frames_as_the_element_sees_them()
    {
        var blur = Add<MoveBlur>(Card(Screen(CanvasSpace.Overlay)));
        blur.Transform.LocalEulerAngles = new(0, 0, 90);
        Game.Step();
        // The last of the nine slots has been filled by the frame in which the blur started.
        for (var i = 1; i <= 7; i++) Move(i);
        Assert.Equal("0 7 6 5 4 3 2 1 0", Slots());
        Move(8);
        Move(9);
        Assert.Equal("9 8 0 7 6 5 4 3 2", Slots());
        // The element is turned by 90 degrees, so a move along its parent's x axis points down its
        // own y axis: x is 0 and y is negative.
        var newest = Slot(0);
        Assert.Equal((0f, true, 0f), (MathF.Round(newest.x, 4), newest.y < 0, newest.w));

        Vector4 Slot(int i) => Material(blur).GetVector($"_DeltaDistance{i}");
        // The z value holds a fifth of the distance moved, so times five it gives back the
        // argument of Move.
        string Slots() => string.Join(" ", Enumerable.Range(0, 9).Select(i => MathF.Round(Slot(i).z * 5)));

        void Move(float distance)
        {
            blur.Transform.LocalPosition += new Vector3(distance, 0, 0);
            Game.Step();
        }
    }

    /// <summary>
    /// The expected spreads follow 16 * (1 - n / 60), where n counts the frames since the blur was
    /// added, including the single step before the loop. So n = 37 gives 6.13 and n = 38 gives
    /// 5.87, which are the frames on both sides of the change from level 4 to 3.
    /// </summary>
    [Fact]
    public void A_text_comes_into_focus_in_steps()
    {
        var blur = Add<FontBlur>(Text(Screen(CanvasSpace.Overlay)));
        Game.Step();
        (int Frames, float Spread, float Level)[] steps = [(36, 6.13f, 4), (1, 5.87f, 3), (15, 1.87f, 2), (4, 0.8f, 1), (4, 0, 0)];
        foreach (var (frames, spread, level) in steps)
        {
            Game.Step(frames);
            var material = Material(blur);
            Assert.Equal((spread, level), (MathF.Round(material.GetFloat("_BlurSpread"), 2), material.GetFloat("_MipMapLevel")));
        }
        // The waves have moved in each of the 60 frames until the text was sharp.
        Assert.Equal(0.218f, Material(blur).GetTextureOffset("_WaveMap").y, 0.0005f);
    }

    [Fact]
    public void What_it_lacks_is_said_once_and_leaves_the_element_alone()
    {
        var canvas = Screen(CanvasSpace.Overlay);
        (Action<RotateBlur> Spoil, string Reason)[] faults =
        [
            (b => b.shader = null, "a shader"),
            (b => b.mainCanvas = null, "a main canvas"),
            (b => b.Get<RectTransform>()!.SizeDelta = default, "an area"),
        ];
        foreach (var (spoil, reason) in faults)
        {
            var blur = Add<RotateBlur>(Card(canvas));
            spoil(blur);
            // Three frames but a single error show that the complaint isn't repeated. The blurs of
            // earlier rounds are still there and have to stay quiet too, as the log is cleared
            // between rounds.
            Game.Step(3);
            Assert.Contains(reason, Assert.Single(Game.Errors));
            Assert.True(blur.Get<Image>()!.Enabled);
            Game.Log.Clear();
        }
        // The canvas has no parent, so the blur finds no canvas above its element, although Add
        // could still set mainCanvas to the canvas itself.
        Add<RotateBlur>(canvas);
        Game.Step(3);
        Assert.Contains("a canvas above", Assert.Single(Game.Errors));
    }

    /// <summary>
    /// Hides the engine's class of the same name, which is why captures here are written
    /// Engine.Screen. An existing main camera is used again, so a second call doesn't add another.
    /// The size is set for a world canvas alone, to match the 240 x 160 picture.
    /// </summary>
    static Canvas Screen(CanvasSpace space)
    {
        var camera = Engine.Camera.Main;
        if (!camera)
        {
            camera = Tests.engine.rendering.Stage.Look(160);
            camera.Transform.Position = new(0, 0, -100);
        }
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Space = space;
        canvas.Camera = camera;
        if (space == CanvasSpace.World) canvas.RectTransform.SizeDelta = new(240, 160);
        return canvas;
    }

    /// <summary>An image of four colours, with a child that sticks out at a corner.</summary>
    static Image Card(Component parent)
    {
        var card = ScreenParts.Place<Image>(parent, "card", 90, 50);
        var picture = Pixels.Picture(2, new(255, 0, 0), new(0, 160, 0), new(0, 0, 255), new(200, 200, 200));
        card.Sprite = new(picture, new(0, 0, 2, 2), default, 1);
        var child = ScreenParts.Place<Image>(card, "child", 20, 20);
        // Half transparent, so that the picture would change if the child were drawn twice, by
        // itself and by the blur.
        child.Color = new(1, 0, 1, 0.5f);
        child.RectTransform.AnchoredPosition = new(40, 20);
        return card;
    }

    static Label Text(Component parent)
    {
        var label = ScreenParts.Place<Label>(parent, "text", 90, 50);
        label.Text = "Lake";
        label.FontSize = 36;
        return label;
    }

    /// <summary>
    /// Loads the shader by the name of the blur's type, so a new blur needs a shader of that name
    /// under "Looks/". Both fields have to be set before the next step, in which the blur checks
    /// them.
    /// </summary>
    static T Add<T>(Component element) where T : BlurBase, new()
    {
        var blur = element.Object.Add<T>();
        blur.shader = Resources.Load<Shader>("Looks/" + typeof(T).Name);
        blur.mainCanvas = element.GetAbove<Canvas>()!.Object;
        return blur;
    }

    /// <summary>
    /// A delay of 0 has the text sharp within the two frames that the test at rest waits, where the
    /// default would still show it out of focus.
    /// </summary>
    static BlurBase AddFocused(Component element)
    {
        var blur = Add<FontBlur>(element);
        blur.delay = 0;
        return blur;
    }

    /// <summary>
    /// Holds a material once the blur has started, so step the game at least once before reading
    /// from it.
    /// </summary>
    static Material Material(BlurBase blur) => blur.m_Material!;

    static string[] Names(Component parent) =>
        [.. Enumerable.Range(0, parent.Transform.ChildCount).Select(i => parent.Transform.GetChild(i).Object.Name)];

    /// <summary>The mean difference of all channels, from 0 to 1.</summary>
    static float Difference(Color32[] a, Color32[] b) =>
        a.Zip(b, static (x, y) => Math.Abs(x.r - y.r) + Math.Abs(x.g - y.g) + Math.Abs(x.b - y.b)).Sum() / (765f * a.Length);
}
