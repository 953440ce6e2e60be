/*
 * Checks what the sample game makes audible, by walking its controls and measuring the mixer's
 * output. A Recording gives the loudness of one frequency within a span of seconds, which tells a
 * click from a bell, while Mixer.Peak only tells silence from sound. The last test instead goes
 * through the sound tables and asks the engine for every bank, event and state they name.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Tests.engine.sound;
using Xunit;

namespace Tests;

/// <summary>The sounds and the music of the sample game, from its splash to its menu.</summary>
public sealed class SoundRoadTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    /// <summary>The loudest frequency of each sound, in Hz.</summary>
    const double Bell = 587.3, Click = 1320, Back = 990;

    /// <summary>
    /// The road is already started when a test body begins, so the tests go straight on to the
    /// splash or the title.
    /// </summary>
    readonly Road _road = new Road(sample).Start();

    static bool IsSilent => Mixer.Peak == (0, 0);

    public void Dispose() => _road.Dispose();

    [Fact]
    public void The_splash_rings_and_controls_sound_also_when_their_click_closes_them()
    {
        var heard = new Recording();
        _road.Until(() => Road.IsSizeAsked);
        Assert.InRange(heard.Loudness(Bell, 1, 1.5), 0.05, 1);
        // With the music off, a press is the only thing left to hear, and the mixer can be
        // required to be silent half a second later.
        Utils.SetPrefString("MusicIsOn", "false");

        (string Control, double Pitch)[] presses =
        [
            ("Ok", Click), ("Notices", Click), ("Close", Back), ("SignIn", Click), ("Enter", Click), ("Account", Click),
        ];
        foreach (var (control, pitch) in presses)
        {
            _road.Press(control);
            // The time is taken right after the press, and the wait lets the recording run past
            // the end of the measured span, 0.04 seconds to either side.
            var pressed = heard.Seconds;
            _road.Wait(0.5f);
            Assert.True(heard.Loudness(pitch, pressed - 0.04, pressed + 0.04) > 0.02, $"{control} is silent");
            Assert.True(IsSilent, "the music is switched off");
        }
        Assert.Empty(_road.Errors);
    }

    [Fact]
    public void The_titles_music_ends_with_the_scripts_and_comes_back_with_them()
    {
        _road.ToTitle();
        _road.Press("Repair", "Confirm");
        _road.Until(() => Road.IsSizeAsked);
        _road.Wait(0.3f);
        // The scripts have started again but the title isn't reached yet, so nothing may play
        // here.
        Assert.True(IsSilent);
        _road.ToTitle();
        _road.Press("SignIn", "Enter", "Account");
        _road.Wait(0.5f);
        Assert.False(IsSilent);
        _road.Press("SignOut");
        _road.ToTitle();
        _road.Wait(1);
        Assert.False(IsSilent);

        // One unload is enough, because the earlier runs of the scripts have unloaded the bank as often as they loaded it.
        WwiseHelper.UnloadBank("Title");
        _road.Wait(0.2f);
        Assert.True(IsSilent);
    }

    [Fact]
    public void Every_row_names_a_bank_event_or_state_that_is_there()
    {
        _road.ToTitle();
        Assert.All(SDSoundBank.GetStrEleMap()!.Values.Cast<SDSoundBank>(),
            row => Assert.Equal(SoundResult.Success, WwiseHelper.LoadBank(row.SoundBankName, async: true)));
        Assert.All(SDSound.GetStrEleMap()!.Values.Cast<SDSound>(),
            row => Assert.True(WwiseHelper.Play(row.EventName, new SceneObject(), null) != 0, row.EventName));
        Assert.All(SDSoundState.GetStrEleMap()!.Values.Cast<SDSoundState>(),
            row => Assert.Equal(SoundResult.Success, WwiseHelper.SetState(row)));
    }
}
