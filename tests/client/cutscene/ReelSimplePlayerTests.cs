/*
 * Runs a ReelSimplePlayer against a one-second cutscene and counts how many plays have begun and
 * ended. After advances the game in frames of a tenth and returns both counts, which run on
 * through a test instead of starting again at zero. The tests differ in what sets off a play:
 * enabling, a restart time, a script's id or a click. In the tests that reach a play, the delay of
 * half a second comes before it.
 */
using System;
using Engine;
using KZ;
using Reel;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>A cutscene whose section "default" takes a second, played in frames of a tenth.</summary>
public sealed class ReelSimplePlayerTests : IDisposable
{
    readonly ClipStage _stage = new(options => options with { Width = 200, Height = 100 });
    readonly SceneObject _lantern = new("lantern");
    readonly ReelSimplePlayer _player;
    int _plays, _ends;

    public ReelSimplePlayerTests()
    {
        _stage.Cutscene.length = 1;
        _stage.AddSections(new Section("default", 0));
        Cutscene.OnCutsceneStarted += _ => _plays++;
        // The lantern is inactive while the player is added and set up, so that a test can still
        // change the phase or times before SetActive(true) sets it going.
        _lantern.SetActive(false);
        _player = _lantern.Add<ReelSimplePlayer>();
        _player.playingScene = _stage.Cutscene;
        _player.delayTime = 0.5f;
        _player.SetFinishCallback(() => _ends++);
    }

    /// <summary>How many plays have begun and ended after that many more seconds.</summary>
    (int Plays, int Ends) After(float seconds)
    {
        // Rounding keeps an inexact product from losing a frame to the cast: 0.3 seconds must give
        // 3 frames.
        _stage.Game.Step((int)MathF.Round(seconds * 10), 0.1f);
        return (_plays, _ends);
    }

    [Fact]
    public void Enabled_it_plays_once_after_its_delay_and_switches_itself_off()
    {
        _lantern.SetActive(true);
        Assert.Equal((0, 0), After(0.3f));
        // 0.7 seconds have passed, so the play begun at 0.5 is running and would end at about 1.5.
        Assert.Equal((1, 0), After(0.4f));
        Assert.Equal((1, 1), After(5));
        Assert.Equal((false, 0), (_player.Enabled, _stage.Cutscene.currentTime));
        _player.Enabled = true;
        Assert.Equal((2, 2), After(5));
    }

    [Fact]
    public void With_a_restart_time_it_plays_again_until_it_is_switched_off()
    {
        _player.restartTimeAfterDone = 2;
        _lantern.SetActive(true);
        // One round takes 0.5 of delay, 1 of play and 2 of waiting, 3.5 seconds in all. If the
        // delay came only once, a fourth play would have begun within these 10.5 seconds.
        Assert.Equal((3, 3), After(3 * 3.5f));
        _player.Enabled = false;
        Assert.Equal((3, 3), After(10));
    }

    [Fact]
    public void A_script_starts_it_by_its_id()
    {
        _player.playPhase = KZReelPlayerPhase.Script;
        _player.reelId = "bell";
        _lantern.SetActive(true);
        _player.StartPlayReel("drum");
        Assert.Equal((0, 0), After(2));
        _player.StartPlayReel("bell");
        Assert.Equal((1, 1), After(3));
        // Unlike the player that starts on being enabled, this one stays on after its play, so the
        // same id can start it again.
        Assert.True(_player.Enabled);
        _player.StartPlayReel("bell");
        Assert.Equal((1, 1), After(0.3f));
        Assert.Equal((2, 1), After(0.4f));
    }

    [Fact]
    public void A_click_on_its_collider_starts_it()
    {
        new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>().Orthographic = true;
        var glass = ClipStage.Below(_lantern.Transform, "glass", new(3, 0, 10));
        glass.Add<BoxCollider>();
        var other = new SceneObject("other");
        other.Add<BoxCollider>();
        other.Transform.Position = new(-3, 0, 10);
        _player.playPhase = KZReelPlayerPhase.Click;
        _lantern.SetActive(true);

        // The first click meets a collider that has nothing to do with the lantern and must start
        // nothing.
        Click(-3);
        Assert.Equal((0, 0), After(2));
        Click(3);
        Assert.Equal((1, 1), After(3));
    }

    [Fact]
    public void A_refused_play_isn_t_tried_again_and_again()
    {
        // Without sections, "default" can't be found. Thirty frames then bring one complaint, not
        // one per frame.
        _stage.Cutscene.directorGroup!.sections.Clear();
        _lantern.SetActive(true);
        After(3);
        Assert.Single(_stage.Game.Complaints);
    }

    void Click(float x) => new Finger(_stage.Game).Tap((Vector2)Camera.Main!.WorldToScreen(new(x, 0, 10)));

    public void Dispose() => _stage.Dispose();
}
