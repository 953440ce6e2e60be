/*
 * Plays named sounds through WwiseHelper, through scripts and through the game's sound components,
 * and checks what can be heard in a recording. Each test sets up its banks and objects, gives a
 * command and calls Listen, which runs the game for 0.2 seconds and measures each tone over the
 * last 0.1. Listen thus also moves the game on, so the order and number of its calls are part of a
 * test's timing. A volume is told from the others by its pitch, so two sounds can be judged at
 * once.
 */
using System.Collections.Generic;
using Engine;
using KZ;
using Xunit;
using static Tests.client.render.SoundContent;

namespace Tests.client.render;

/// <summary>
/// xUnit builds this class anew for each case, so game and recording start fresh while the
/// SoundContent is shared.
/// </summary>
public sealed class SoundTests(SoundContent content) : SoundGame(content)
{
    [Theory]
    [InlineData(null, -100, 80)]
    [InlineData(30f, -100, 30)]
    [InlineData(30f, 55, 55)]
    [InlineData(30f, -99, 0)]
    public void Minus_100_stands_for_the_saved_volume(float? saved, float asked, int heard)
    {
        // With null nothing is saved and 80 is heard. A saved 30 counts only for exactly -100: 55
        // is taken as it is, and -99 ends in silence.
        if (saved is { } volume) Utils.SetPrefFloat("MusicVolume", volume);
        Utils.SetPrefFloat("SoundVolume", 10);
        WwiseHelper.LoadBank("Level", async: false);
        WwiseHelper.SetMusicVolume(asked);
        WwiseHelper.SetSoundVolume(-100, null);
        WwiseHelper.Play("Level", WwiseHelper.GetWwiseGlabal(), null);
        WwiseHelper.Play("Click", WwiseHelper.GetWwiseGlabal(), null);
        Assert.Equal([heard, 10], Listen(Level, Click));
    }

    [Fact]
    public void A_script_steers_the_sounds_of_one_object()
    {
        // The names are assigned without "local", so that the later scripts of this test can read
        // them. The click is heard at its object's 40 although the volume without an object is 0.
        Scripts.Start().Eval("""
            WwiseHelper.LoadBank("Level", true)
            own = Engine.SceneObject("Own")
            WwiseHelper.SetSoundVolume(0, nil)
            WwiseHelper.SetSoundVolume(40, own)
            id = WwiseHelper.Play("Click", own, function(playingId) ended = playingId end)
            WwiseHelper.Play("Level", own, nil)
            """);
        Assert.Equal([40, 100], Listen(Click, Level));
        Scripts.Eval("WwiseHelper.Pause('Level', own, 0)");
        Assert.Equal([40, 0], Listen(Click, Level));
        Scripts.Eval("WwiseHelper.Resume('Level', own, 0)");
        WwiseHelper.SetState(SDSoundState.GetElement("Layout_Open"));
        Assert.Equal([0, 50], Listen(Click, Level));
        // The first value shows that the callback got the same id that Play had returned.
        Assert.Equal("true, 1", Scripts.Eval("return id == ended, WwiseHelper.Stop('Level', own, 0)"));
        Assert.Equal([0], Listen(Level));
    }

    [Fact]
    public void A_character_posts_and_steers_sounds_on_its_own_object_or_on_the_entity_root()
    {
        const int Play = 1, Pause = 2, Resume = 3, Stop = 4, Unknown = 5;
        WwiseHelper.LoadBank("Level", async: false);
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        var character = new SceneObject().Add<KZCharacterHero>();
        (int OpCode, bool IsOwn, int Heard)[] steps =
        [
            (Play, true, 100), (Stop, false, 100), (Pause, true, 0), (Resume, true, 100), (Unknown, true, 100), (Stop, true, 0),
            (Play, false, 100), (Stop, true, 100), (Stop, false, 0),
        ];
        // The steps build on each other. Stopping on the root leaves the character's own sound at
        // 100, and near the end a sound on the root outlasts a stop on the character.
        Assert.All(steps, step =>
        {
            character.OnWWiseAudio("Level", step.OpCode, opParam: 0, step.IsOwn);
            Assert.Equal([step.Heard], Listen(Level));
        });
    }

    [Fact]
    public void The_levels_music_is_paused_by_a_battle_and_never_plays_twice()
    {
        var music = new SceneObject().Add<KZWwiseEventManager>();
        var toads = SDLevelBattle.GetElement("Toads")!;
        // Stopping must also work before anything has been played.
        music.StopAllBGM();
        music.PlayMainBGM();
        music.PlayMainBGM();
        Assert.Equal([100, 0], Listen(Level, Battle));
        music.PlayBattleBGM(toads);
        music.PlayBattleBGM(toads);
        Assert.Equal([0, 100], Listen(Level, Battle));
        music.PlayMainBGM();
        Assert.Equal([100, 0], Listen(Level, Battle));
        music.PlayBattleBGM(toads);
        music.StopAllBGM();
        Assert.Equal([0, 0], Listen(Level, Battle));
        music.PlayMainBGM();
        Assert.Equal([100, 0], Listen(Level, Battle));
        // Checked here because the next call is meant to fail, and exactly one error may follow
        // from it.
        Assert.Empty(Scripts.Errors);

        music.PlayBattleBGM(SDLevelBattle.GetElement("Typo")!);
        Assert.Contains("SDSound has no row Bgein", Assert.Single(Scripts.Errors));
    }

    [Fact]
    public void The_banks_go_with_the_first_manager_and_not_with_a_second()
    {
        var music = new SceneObject().Add<KZWwiseEventManager>();
        music.PlayMainBGM();
        var second = new SceneObject().Add<KZWwiseEventManager>();
        Assert.Equal([100], Listen(Level));
        // A destroyed component converts to false, so the second manager has removed itself and
        // the music plays on.
        Assert.False(second);
        SceneObject.DestroyNow(music);
        Assert.Equal([0], Listen(Level));
        Assert.Equal(SoundResult.NotFound, WwiseHelper.UnloadBank("Battle"));
    }

    [Fact]
    public void The_chapters_minutes_rise_in_steps_until_the_duration_is_over()
    {
        // For the type 2, the clock has its full volume after 6 seconds.
        var chapter = new SceneObject().Add<ChapterSoundRTPCHelper>();
        WwiseHelper.LoadBank("Level", async: false);
        WwiseHelper.Play("Clock", chapter.Object, null);
        ChapterSoundRTPCHelper.InitConfigRtpcName("Type", "Minutes");
        // Each round below lasts 8 + 2 frames of 0.1 seconds, so the windows end at 1, 2, 3, 4 and
        // 5 seconds. Steps at about 1.5 and 3 seconds give 25 and 50 percent of the 6 seconds, and
        // the duration is over before a third.
        chapter.SetConfig(type: 2, duration: 3.2f, interval: 1.49f);
        var heard = new List<int>();
        for (var second = 0; second < 5; second++)
        {
            Game.Step(8, 0.1f);
            heard.AddRange(Listen(Clock));
        }
        Assert.Equal([0, 25, 25, 50, 50], heard);
        Assert.Equal((false, 0), (chapter.Enabled, chapter.adjustDuration));
    }

    [Fact]
    public void The_clip_player_stacks_music_and_tells_each_end_once()
    {
        var player = new SceneObject().Add<KZSoundManager>();
        var level = SDSound.GetElement("LevelClip")!;
        var battle = SDSound.GetElement("BattleClip")!;
        var ends = new List<string>();
        player.PushBGM(level, () => ends.Add("level"));
        player.SetVolume(KZSoundType.BGM, 0.4f);
        // The 0.4 was set while the level's clip was on top. The battle's clip is heard in full,
        // and the level's at 40 once it is on top again.
        player.PushBGM(battle, null);
        Assert.Equal([0, 100], Listen(Level, Battle));
        player.PopBGM();
        // The second shot is started from within the end of the first, while the player is still
        // telling it.
        player.PlayOneShot(battle, () => player.PlayOneShot(battle, () => ends.Add("second shot")));
        Assert.Equal([40, 100], Listen(Level, Battle));
        player.SetVolume(KZSoundType.BGM, 0.7f);
        Game.Step(10, 0.1f);
        Assert.Equal([70, 0], Listen(Level, Battle));
        player.PopBGM();
        Assert.Equal([0], Listen(Level));
        Assert.Equal(["level", "second shot"], ends);
    }
}
