using System;
using System.Collections.Generic;

namespace Engine;

public static partial class SoundEngine
{
    /// <summary>The fade-out, in seconds, of a loop whose object was destroyed.</summary>
    const float LeavingFade = 0.3f;

    static readonly List<PlayedSound> s_playing = [];

    /// <summary>The postings that have an end callback which hasn't been called yet.</summary>
    static readonly List<Posting> s_postings = [];
    static uint s_lastPosting;

    /// <summary>
    /// Runs an event's actions on an object and returns the playing id. The id is 0 when the event is unknown or the object is
    /// missing; the callback is then never called.
    /// </summary>
    public static uint Post(string name, SceneObject? target, SoundEnded? ended = null)
    {
        if (!s_isOn) return 0;
        if (!target || FindEvent(name) is not { } found)
        {
            TellOnce(target ? $"No loaded bank has a sound event \"{name}\"" : $"Sound event \"{name}\" was posted on a missing object");
            return 0;
        }
        var posting = new Posting(++s_lastPosting, name, target, ended);
        foreach (var action in found.Actions)
        {
            var sound = found.Bank.Sounds[action.Sound!.Value];
            if (action.Play is not null) Play(sound, posting, action.Fade / 1000);
            else Do(KindOf(action), action.Fade, played => ReferenceEquals(played.Sound, sound) && played.IsOn(target));
        }
        if (ended is not null) s_postings.Add(posting);
        return posting.Id;
    }

    /// <summary>Stops, pauses or resumes the sounds that this event has started on this object. The fade is in milliseconds.</summary>
    public static int Act(string name, SoundAction action, SceneObject? target, int fade = 0)
    {
        if (!s_isOn) return SoundResult.Off;
        if (!target) return SoundResult.NoObject;
        if (FindEvent(name) is null) return SoundResult.NotFound;
        Do(action, fade, played => played.Posting.Event == name && played.IsOn(target));
        return SoundResult.Success;
    }

    static SoundAction KindOf(BankAction action) =>
        action.Stop is not null ? SoundAction.Stop : action.Pause is not null ? SoundAction.Pause : SoundAction.Resume;

    static (SoundBank Bank, BankAction[] Actions)? FindEvent(string name)
    {
        foreach (var bank in s_banks)
            if (bank.File.Events.TryGetValue(name, out var actions)) return (bank, actions);
        return null;
    }

    static void Play(BankedSound sound, Posting posting, float fade)
    {
        var voice = Mixer.Play(sound.Play(), VolumeOf(sound.Notes, posting.Object), fade, givesWay: !sound.Notes.Loop);
        s_playing.Add(new(sound, posting, voice));
        posting.Sounds++;
    }

    static void Do(SoundAction action, float fade, Predicate<PlayedSound> isMeant)
    {
        foreach (var played in s_playing)
            if (isMeant(played)) played.Do(action, fade);
    }

    /// <summary>Runs after the mixer has marked the voices that ended.</summary>
    [FramePart(Phase.Input, Mixer.StepOrder + 1)]
    static void Step()
    {
        for (var i = s_playing.Count - 1; i >= 0; i--)
        {
            var played = s_playing[i];
            if (played.Voice.Ended)
            {
                played.Posting.Sounds--;
                s_playing.RemoveAt(i);
            }
            // With its object destroyed, nothing could stop a loop or resume a paused sound.
            else if (!played.Posting.Object && (played.Sound.Notes.Loop || played.Voice.Paused)) played.Voice.Stop(LeavingFade);
        }
        for (var i = 0; i < s_postings.Count; i++)
        {
            var posting = s_postings[i];
            if (posting.Sounds > 0 || posting.Frame == Time.Frame) continue;
            s_postings.RemoveAt(i--);
            try { posting.Ended!(posting.Id); }
            catch (Exception e) { Listeners.Report(e, posting.Ended!); }
        }
    }
}
