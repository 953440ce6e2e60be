/*
 * Operates the cutscene gallery in an off-screen game and reads the results back from the scene:
 * figure places, camera, time scale, event text and pixels. xUnit constructs the class anew for
 * each test case, so every case starts with its own game, while the sample package is shared
 * through the class fixture. Tap and Pass move the game on; nothing happens between them, so a
 * check sees the state of the last frame stepped. Lookups through SceneObject are static and need
 * no reference to the game.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Reel;
using Xunit;

namespace Tests.gallery;

/// <summary>The scene "gallery/cutscenes", operated with a finger. Its tab "Scripts" has tests of its own.</summary>
public sealed class CutsceneGalleryTests : IClassFixture<SamplePackage>, IDisposable
{
    readonly TestGame _game;
    readonly Finger _finger;

    public CutsceneGalleryTests(SamplePackage sample)
    {
        _game = new(o => o with
        {
            Package = sample.File, Scene = "gallery/cutscenes", Display = Display.OffScreen, Width = 480, Height = 270,
        });
        _finger = new(_game);
        _game.Step(3);
    }

    static string Events => SceneObject.Find("Events/Text")!.Get<Label>()!.Text;

    static Vector3 Home(KZCharacterBase figure) => figure.Transform.Position;

    [Theory]
    [InlineData("Skills", "Page/Skills")]
    [InlineData("Shows", "Controls/Shows")]
    [InlineData("Shows", "Controls/Status")]
    [InlineData("Clips", "Controls/Clips")]
    public void Every_button_works_while_another_cutscene_plays(string tab, string rows)
    {
        Tap(tab);
        Pass(0.2f);
        // Figures, places and camera are noted before the first button is tapped, because the
        // checks at the end compare with this untouched stage.
        var figures = SceneObject.FindAll<KZCharacterBase>();
        var homes = figures.Select(Home).ToArray();
        var camera = DirectorCamera.position;
        var buttons = SceneObject.Find(rows)!.GetAllBelow<Button>();
        // Without this a path that finds few or no buttons would let the loop pass without testing
        // anything.
        Assert.True(buttons.Length > 3);

        // Backwards, then forwards: buttons A B C D are tapped as D C B A A B C D. So neighbours
        // follow each other in both directions, and A also follows itself. Successive taps are
        // about 0.5 s apart, so a cutscene that lasts longer is interrupted by the next one.
        foreach (var button in buttons.Reverse().Concat(buttons))
        {
            Tap($"{button.Transform.Parent!.Name}/{button.Name}");
            Pass(0.05f);
            Assert.True(SceneObject.FindAll<Cutscene>().Any(cutscene => cutscene.isActive), button.Name);
            Pass(0.4f);
        }
        // 120 frames without a tap let the last cutscene end; until then figures and camera may
        // still be away from home.
        Pass(6);
        Assert.Equal(1, Time.Scale);
        Assert.False(ScreenBlurContainer.isBlurred);
        // Zip pairs by position, which holds because both arrays come from the same single search.
        Assert.All(figures.Zip(homes), pair => Assert.Equal(0, Vector3.Distance(Home(pair.First), pair.Second), 0.01f));
        Assert.Equal(0, Vector3.Distance(camera, DirectorCamera.position), 0.01f);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void The_outcome_decides_what_happens_to_the_target()
    {
        Tap("Kill", "Bram_Blow");
        Pass(2);
        Assert.Contains("Mire Toad: DissolvingChar", Events);
        var toad = SceneObject.FindAll<KZCharacterBase>().First(figure => !figure.isLeftSide);
        Assert.Equal(1, Dissolved(toad));

        // After Flip the numbers are expected at Bram, and the toad that was dissolved by the kill
        // must be whole again.
        Tap("Miss", "Flip", "Bram_Blow");
        Pass(1.2f);
        Assert.Contains("Bram: GetHitTips", Events);
        // The space after GetHit matters: "GetHitTips", which was just required, begins with the
        // same letters and would otherwise make this check fail.
        Assert.DoesNotContain("GetHit ", Events);
        Assert.Equal(0, Dissolved(toad));
    }

    [Fact]
    public void Time_stops_soon_after_the_numbers_have_come_and_goes_on_with_the_next_skill()
    {
        Tap("Freeze", "Crit", "Bram_Blow");
        Pass(3);
        Assert.Equal(0, Time.Scale);
        // These taps are made while the time scale is 0, so the controls have to answer although
        // the game's time stands still.
        Tap("Freeze", "Wren_Mend");
        Pass(1);
        Assert.Equal(1, Time.Scale);
        Assert.Contains("Wren", Events);
    }

    [Fact]
    public void A_click_on_the_lantern_plays_the_cutscene_that_stands_in_the_scene()
    {
        Tap("Clips");
        Pass(0.3f);
        var halo = SceneObject.Find("Lamp/Post/Halo")!.Transform;
        var size = halo.LocalScale;
        // Aims one unit above the origin of the post. The world position is turned into a screen
        // point, since the lantern is part of the scenery and not a named control.
        _finger.Tap((Vector2)Camera.Main!.WorldToScreen(SceneObject.Find("Lamp/Post")!.Transform.Position + Vector3.Up));
        Pass(0.5f);
        // Half a second after the tap the halo must be more than 1.5 times as large, and two
        // seconds later exactly as large as before.
        Assert.True(halo.LocalScale.x > size.x * 1.5f);
        Pass(2);
        Assert.Equal(size, halo.LocalScale);
    }

    [Fact]
    public void Rain_snow_and_ripple_change_the_picture()
    {
        Tap("Weather");
        Pass(0.2f);
        // Each name serves as the button's name and as the type name of the effect. The first tap
        // switches the effect on, the second off; then both captures are taken with it disabled
        // and must not differ in a single counted pixel.
        foreach (string weather in (string[])["Rain", "Snow"])
        {
            Tap(weather);
            Assert.True(ChangedPixels(weather) > 500, weather);
            Tap(weather);
            Assert.Equal(0, ChangedPixels(weather));
        }
        Tap("Ripple");
        Pass(0.4f);
        Assert.True(SceneObject.FindFirst<DistortionRipple>());
        Assert.Empty(_game.Complaints);
    }

    /// <summary>
    /// The run ends 1.2 s after the last tap, with several cutscenes and switches used. The using
    /// declaration disposes of the game before the lambda returns, so what is examined afterwards
    /// is what outlives a game.
    /// </summary>
    [Fact]
    public void After_a_walk_no_static_remembers_the_run() => Statics.AssertForgottenAfter(new SamplePackage(), static package =>
    {
        using var gallery = new CutsceneGalleryTests(package);
        gallery.Tap("Shows", "ShowOn", "Clips", "Blur", "Skills", "Freeze", "Wren_Flare");
        gallery.Pass(1.2f);
    });

    public void Dispose() => _game.Dispose();

    static float Dissolved(KZCharacterBase figure)
    {
        var block = new PropertyBlock();
        figure.GetShaderFinderComponent()!.AllRenderers[0]!.GetBlock(block);
        return block.GetFloat("_DissolveBlend");
    }

    /// <summary>The number of pixels that differ between frames with and without this effect of the camera.</summary>
    int ChangedPixels(string effect)
    {
        // Takes one capture with the effect forced off and one with its own setting restored. Both
        // steps last 0 seconds, so nothing else should move between them and the difference
        // belongs to the effect. Just the red channel is compared: 100 against 108 counts as
        // equal, 100 against 109 as changed.
        var component = (Behaviour)Camera.Main!.GetAll<WeatherEffect>().First(weather => weather.GetType().Name == effect);
        bool isOn = component.Enabled;
        component.Enabled = false;
        _game.Step(seconds: 0);
        var without = Screen.Capture();
        component.Enabled = isOn;
        _game.Step(seconds: 0);
        return Screen.Capture().Zip(without).Count(pair => Math.Abs(pair.First.r - pair.Second.r) > 8);
    }

    /// <summary>Taps the controls, and fails for one that is covered or off the screen.</summary>
    void Tap(params string[] controls)
    {
        foreach (string control in controls)
        {
            Assert.True(Finger.Reach(control) is not null, $"{control} can't be reached");
            _finger.Tap(control);
            _game.Step(seconds: 0.05f);
        }
    }

    /// <summary>
    /// Cuts the time into frames of 0.05 s: 1.2 s become 24 frames. A fraction of a frame is
    /// dropped, so less than 0.05 s passes no time.
    /// </summary>
    void Pass(float seconds) => _game.Step((int)(seconds * 20), 0.05f);
}
