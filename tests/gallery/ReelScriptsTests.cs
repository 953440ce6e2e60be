/*
 * Taps the buttons of the "Scripts" tab and checks the text that the cutscenes report, the place
 * of Wren and the time scale. The constructor starts a new game for each test and opens the tab,
 * which must happen before any other button can be reached. After does the rest: it taps, lets
 * time pass and returns the report.
 */
using System;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.gallery;

/// <summary>The tab "Scripts" of the scene "gallery/cutscenes", operated with a finger.</summary>
public sealed class ReelScriptsTests : IClassFixture<SamplePackage>, IDisposable
{
    readonly TestGame _game;
    readonly Finger _finger;

    public ReelScriptsTests(SamplePackage sample)
    {
        _game = new(o => o with
        {
            Package = sample.File, Scene = "gallery/cutscenes", Display = Display.OffScreen, Width = 480, Height = 270,
        });
        _finger = new(_game);
        _game.Step(3);
        // With 0 seconds only the tap and its single step happen, and the text isn't read.
        After(0, "Scripts");
    }

    static string Told => SceneObject.Find("Told/Text")!.Get<Label>()!.Text;

    static Vector3 Wren => SceneObject.Find("Wren")!.Transform.Position;

    [Fact]
    public void A_cutscene_tells_what_happens_and_brings_everybody_home()
    {
        Assert.Equal("The toad: Croak!", After(1.3f, "Meet"));
        Assert.Equal("It is over", After(1));
        // Shy is tapped first and changes what the toad answers to the same Meet.
        Assert.Equal("The toad: …", After(1.3f, "Shy", "Meet"));
        Assert.Equal("The toad is hit", After(1, "Strike"));
        Assert.Equal("It is over", After(1));
        Assert.Equal(-1, Wren.x, 0.001f);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void Every_button_works_while_another_cutscene_plays()
    {
        string[] buttons = ["Whole", "Meet", "Dance", "Strike", "Flip", "Vignette", "Shy"];
        // All 49 ordered pairs of the seven buttons, a button after itself included. The second
        // tap comes 0.05 s after the first, so it meets a cutscene that has hardly begun.
        foreach (string first in buttons)
            foreach (string second in buttons)
                After(0.5f, first, second);
        // Leaves the tab right after Strike has begun, comes back, and stops Dance just after its
        // start. Wren must be home afterwards and time must run normally.
        After(0.5f, "Strike", "Skills", "Scripts", "Dance", "Stop");
        Assert.Equal((new Vector3(-1, 0, 0), 1), (Wren, Time.Scale));
        Assert.Empty(_game.Complaints);
    }

    /// <summary>
    /// Stops 0.9 s after the taps; the game is disposed of when the lambda ends, before the statics
    /// are examined.
    /// </summary>
    [Fact]
    public void After_a_play_no_static_remembers_the_run() => Statics.AssertForgottenAfter(new SamplePackage(), static package =>
    {
        using var tab = new ReelScriptsTests(package);
        tab.After(0.9f, "Dance", "Strike");
    });

    public void Dispose() => _game.Dispose();

    /// <summary>Taps the buttons, lets the time pass and returns the text below the tabs.</summary>
    string After(float seconds, params string[] buttons)
    {
        foreach (string button in buttons)
        {
            Assert.True(Finger.Reach(button) is not null, $"{button} can't be reached");
            _finger.Tap(button);
            _game.Step(seconds: 0.05f);
        }
        _game.Step((int)(seconds * 20), 0.05f);
        return seconds > 0 ? Told : "";
    }
}
