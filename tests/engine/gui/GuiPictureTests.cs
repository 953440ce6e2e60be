/*
 * Tests what the GUI draws by capturing the screen and measuring the rectangle of the pixels that
 * pass a colour test. The tests run without a window, with the package that the class fixture
 * supplies. Tools draw during a step, and the screen is captured after it. Some tests mix GUI
 * calls with a blit, a camera or a failing tool to check that order and state survive. The last
 * one measures allocations instead of pixels.
 */
using System;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.gui;

public sealed class GuiPictureTests(BarePackage package) : IClassFixture<BarePackage>
{
    const int Width = 160, Height = 120;

    TestGame Game() => new(o => o with { Package = package.File, Display = Display.OffScreen, Width = Width, Height = Height });

    /// <summary>The smallest rectangle that holds all lit pixels. It counts from the upper left.</summary>
    static Rect Lit(Func<Color32, bool> isLit)
    {
        // The capture starts at the lower left, so rows are turned over. The right and lower edges
        // get 1 added to take in the last lit pixel. Without lit pixels the result is an empty
        // rectangle.
        var pixels = Screen.Capture();
        var lit = Enumerable.Range(0, pixels.Length).Where(i => isLit(pixels[i]))
            .Select(i => (X: i % Width, Y: Height - 1 - i / Width)).ToArray();
        return lit.Length == 0 ? default : Rect.MinMax(lit.Min(p => p.X), lit.Min(p => p.Y), lit.Max(p => p.X) + 1, lit.Max(p => p.Y) + 1);
    }

    [Fact]
    public void Texts_stand_where_the_anchor_says()
    {
        using var game = Game();
        var style = GuiSkin.Label with { FontSize = 20, Color = Color.White };
        Tool.Show(() => Gui.Label(new(30, 10, 100, 90), "口\n口口", style));
        foreach (var anchor in Enum.GetValues<TextAnchor>())
        {
            style = style with { Anchor = anchor };
            game.Step();
            var ink = Lit(c => c.g > 128);
            // The anchors are numbered row by row in threes. Two letters are 40 wide in a box of
            // 100, so each step across moves the centre by 30. The expected heights fit two lines
            // of 24 in a box of 90: 10 + 24, the middle at 55, and 100 - 24.
            var (across, down) = ((int)anchor % 3, (int)anchor / 3);
            // Two lines of two letters, each as wide as the font size. The anchor distributes the free room.
            Assert.Equal(30 + 30 * across + 20, ink.Center.x, 2f);
            Assert.InRange(ink.width, 32, 40);
            Assert.Equal(new[] { 34, 55, 76 }[down], ink.Center.y, 4f);
            Assert.InRange(ink.height, 36, 46);
        }
    }

    [Fact]
    public void Chinese_letters_are_in_the_font()
    {
        using var game = Game();
        var text = "";
        Tool.Show(() => Gui.Label(new(0, 0, 100, 30), text));
        // The last is no character in Unicode and shows what a missing letter looks like. If the
        // font lacked the other two, pictures would be equal. ToArray keeps the frames from
        // running again when the results are compared.
        var pictures = new[] { "左", "右", "\uFFFF" }.Select(letter =>
        {
            text = letter;
            game.Step();
            return string.Join(' ', Screen.Capture());
        }).ToArray();
        Assert.Equal(3, pictures.Distinct().Count());
    }

    [Fact]
    public void A_blit_keeps_its_place_among_the_rest()
    {
        using var game = Game();
        // Halves the rendered size, while the GUI must still count in pixels of the window.
        Screen.SetResolution(Width / 2, Height / 2);
        Tool.Show(() =>
        {
            Gui.Draw(new(0, 0, 80, 60), Color.Red);
            Graphics.Blit(Texture2D.White, null);
            Gui.Draw(new(100, 20, 40, 10), Color.Blue);
        });
        game.Step();
        Assert.Equal(new(0, 0, Width, Height), Lit(c => c.r == 255 || c.b == 255));
        // White has full red, so what remains is the blue quad, which must lie over the blit at
        // its exact place.
        Assert.Equal(new(100, 20, 40, 10), Lit(c => c.r < 128));
    }

    /// <summary>
    /// An image effect that leaves its destination untouched, so the camera adds no picture of its
    /// own.
    /// </summary>
    sealed class Nothing : ScriptComponent, IImageEffect
    {
        public void DrawEffect(RenderTexture source, RenderTexture? destination) { }
    }

    [Fact]
    public void A_camera_that_a_tool_calls_finds_the_rest_in_its_place()
    {
        using var game = Game();
        // Otherwise every new render texture is filled with colours, which draws all waiting quads too early.
        RenderTexture.Scrambles = false;
        var camera = new SceneObject("Inset").Add<Camera>();
        camera.Enabled = false;
        camera.ClearFlags = ClearFlags.Depth;
        camera.Viewport = new(0.5f, 0, 0.5f, 1);
        camera.Object.Add<Nothing>();
        Tool.Show(() =>
        {
            Gui.Draw(new(10, 20, 100, 40), Color.Red);
            // The red quad reaches across x = 80, where the camera's half begins. It may still be
            // waiting when the camera renders and must show in both halves.
            camera.Render();
        });
        game.Step(2);
        Assert.Equal(new(10, 20, 100, 40), Lit(c => c.r == 255));
    }

    [Fact]
    public void A_tool_that_fails_disturbs_no_other()
    {
        using var game = Game();
        var other = new RenderTexture(8, 8);
        Tool.Show(() => Gui.Window(0, new(80, 0, 50, 50), () =>
        {
            // Fails with a row open, the colour clear and another target active. If any of these
            // leaked, the green quad of the next tool would be misplaced or missing.
            using (Gui.Row())
            {
                Gui.Color = Color.Clear;
                RenderTexture.Active = other;
                throw new InvalidOperationException("broken tool");
            }
        }), "Broken");
        Tool.Show(() => Gui.Draw(new(10, 20, 30, 40), Color.Green));
        game.Step();
        Assert.Equal(new(10, 20, 30, 40), Lit(c => c.g == 255));
        Assert.Contains("Broken: Tool: System.InvalidOperationException: broken tool", Assert.Single(game.Log).Text);
    }

    [Fact]
    public void Frames_in_which_nothing_changes_allocate_nothing()
    {
        using var game = Game();
        var place = new Rect(0, 0, 100, 80);
        // Made once, so that the frames create no new delegate for it.
        Action content = static () => Gui.Button("下一个");
        Tool.Show(() =>
        {
            Gui.Label("29.8\nfps");
            place = Gui.Window(0, place, content);
        });
        // Lets caches fill before the measurement. The counter covers this thread alone.
        game.Step(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.Step(1000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
