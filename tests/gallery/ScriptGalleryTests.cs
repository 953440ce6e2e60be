/*
 * Operates the lantern lake, whose behaviour comes from Lua scripts, and checks labels, pixels,
 * errors and the life of the Lua state. Each test has its own game, started by the constructor
 * without any step, so a test must let time pass before it looks for a lantern. Most checks depend
 * on how many seconds have gone by since the last tap, so the waits belong together.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests.gallery;

/// <summary>The lake that the sample's scripts make, operated with a finger.</summary>
public sealed class ScriptGalleryTests : IClassFixture<SamplePackage>, IDisposable
{
    const int Width = 640, Height = 360;

    readonly TestGame _game;
    readonly Finger _finger;

    public ScriptGalleryTests(SamplePackage sample)
    {
        _game = new(o => o with
        {
            Package = sample.File,
            Scene = "gallery/scripts",
            Display = Display.OffScreen,
            Width = Width,
            Height = Height,
        });
        _finger = new(_game);
    }

    /// <summary>The paper of the oldest lantern, which is the first one found.</summary>
    static Finger.Spot Paper => "Sky/SkyLantern/Paper";

    [Fact]
    public void A_click_lights_a_lantern_once_and_the_water_puts_it_out()
    {
        Pass(4);
        var lantern = SceneObject.Find("Sky/SkyLantern")!;
        // Taken before the tap, as the lit paper is compared with this colour.
        var dark = Shown(Paper);
        var saying = Text("Saying");
        // Two taps on the same paper, while the count must come to 1: a lantern that burns already
        // isn't counted again.
        _finger.Tap(Paper);
        _finger.Tap(Paper);
        Pass(0.5f);
        Assert.Equal("Lanterns lit: 1", Text("Count"));
        Assert.True(Shown(Paper).g > dark.g + 0.25f, $"{dark} became {Shown(Paper)}");
        if (Environment.GetEnvironmentVariable("GALLERY_PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(folder).FullName, "scripts.png"), Screen.CapturePng());

        // The flame is still full 4.5 s after the taps and must be out at 6 s. Within the same
        // time the saying has moved from the first to the second.
        Pass(4);
        Assert.Equal(1, SceneObject.Find("SkyLantern/Paper/Flame")!.Get<CanvasGroup>()!.Alpha);
        Assert.Equal([Saying(1), Saying(2)], [saying, Text("Saying")]);
        Pass(1.5f);
        Assert.Equal(0, SceneObject.Find("SkyLantern/Paper/Flame")!.Get<CanvasGroup>()!.Alpha);
        Pass(2);
        // The reference was taken while the lantern flew. It converts to false once the object is
        // destroyed, which shows that the lantern is removed and not just dark.
        Assert.False(lantern);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void After_a_failing_callback_all_goes_on()
    {
        Pass(3);
        _finger.Tap("Fail");
        _finger.Tap(Paper);
        // Exactly one error is allowed, and it must name the script and the message. The lantern
        // tapped after it is still counted, so the failure hasn't stopped the scripts.
        Assert.Matches("gallery/LanternLake.*\"Fail\" was clicked", Assert.Single(_game.Errors));
        Assert.Equal("Lanterns lit: 1", Text("Count"));
    }

    [Fact]
    public void A_restart_gives_a_new_lake_without_a_flicker()
    {
        Pass(3);
        _finger.Tap(Paper);
        // Keeps hold of the old state, since the manager has another one after the restart.
        var old = LuaScriptMgr.Instance.luaState;
        var sky = Shown(new Vector2(20, 200));
        _finger.Tap("Restart");
        // The local still holds its reference, so this relies on the == of the state's type, which
        // equates a closed state with null.
        Assert.True(old == null);
        // No time is passed between the tap on Restart and these captures, so they show the first
        // picture after it, where a flicker would be seen.
        Assert.Equal(sky, Shown(new Vector2(20, 200)));
        Assert.DoesNotContain(Screen.Capture(), pixel => pixel is { r: 255, g: 0, b: 255 });

        Pass(3);
        // A second monitor would mean that the one of the old state has outlived the restart.
        Assert.Single(SceneObject.FindAll<LuaVmDestroyMonitor>());
        Assert.Equal(("Click a lantern to light it", Saying(1)), (Text("Count"), Text("Saying")));
        Assert.Matches(@"^\d+\n\d+\n\d+ KB$", Text("Figures/Values"));
        _finger.Tap(Paper);
        Assert.Equal("Lanterns lit: 1", Text("Count"));
        Assert.Empty(_game.Errors);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Lets the time pass in frames of 0.1 s. Fewer frames save time, because each is drawn.</summary>
    void Pass(float seconds) => _game.Step((int)(seconds * 10), 0.1f);

    static string Text(string label) => SceneObject.Find(label)!.Get<Label>()!.Text;

    /// <param name="number">Counts from 1.</param>
    static string Saying(int number) => SDDynamicText.GetElement(ScriptGallery.FirstSaying + number - 1)!.DynamicText.Replace('|', '\n');

    /// <summary>
    /// Captures the screen anew at each call and picks the pixel by row and column, so it shows the
    /// present state and costs a whole capture.
    /// </summary>
    static Color Shown(Finger.Spot spot) => Screen.Capture()[(int)spot.Point.y * Width + (int)spot.Point.x];
}
