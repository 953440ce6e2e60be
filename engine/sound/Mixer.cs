using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Mixes all that is heard. The main thread says what should play; a sound device, or the frame without one, asks for the samples.</summary>
public static partial class Mixer
{
    /// <summary>Of the output, in frames a second; it has two channels.</summary>
    public const int Rate = 48_000;

    /// <summary>
    /// Place in <see cref="Phase.Input"/> of the step in which ends are reported and, without a device, the frame's time
    /// is mixed. What goes by a voice's clock, such as a movie, comes after it.
    /// </summary>
    internal const int StepOrder = 50;

    const int MostVoices = 64;

    static readonly List<Voice> s_playing = [];
    static WavRecorder? s_recorder;

    /// <summary>The highest sample of the latest frame on each side. 1 is the most that an output can give.</summary>
    public static (float Left, float Right) Peak { get; private set; }

    /// <summary>Begins a sound. When all voices are busy, the oldest that gives way has to.</summary>
    internal static Voice Play(SampleReader reader, float volume = 1, float fade = 0, bool givesWay = false)
    {
        var voice = new Voice(reader, volume, fade) { GivesWay = givesWay };
        if (s_playing.Count >= MostVoices)
        {
            // Without one that gives way it is the new sound that isn't heard.
            var oldest = s_playing.Find(static v => v.GivesWay) ?? voice;
            oldest.Stop();
            s_playing.Remove(oldest);
        }
        s_playing.Add(voice);
        Send(new(voice, VoiceOrder.Kind.Play, 0, 0));
        return voice;
    }

    internal static void Start(GameOptions options)
    {
        Application.Paused += Pause;
        if (options.SoundFile is { } file) Listener = (s_recorder = new(file)).Write;
        else if (!Application.IsRepeatable) SoundDevice.Open();
    }

    static Mixer() => Game.Ended += static () =>
    {
        SoundDevice.Close();
        s_recorder?.Dispose();
        s_recorder = null;
        s_playing.Clear();
        Peak = default;
        Forget();
    };

    static void Pause(bool paused)
    {
        s_paused = paused;
        // The time of this frame has passed during the pause.
        if (!paused) s_resumed = Time.Frame;
        SoundDevice.Pause(paused);
    }

    [FramePart(Phase.Input, StepOrder)]
    static void Step()
    {
        if (s_paused || s_resumed == Time.Frame) return;
        SoundDevice.Watch();
        if (!SoundDevice.IsOpen) MixFrame();
        TakeReports();
    }
}
