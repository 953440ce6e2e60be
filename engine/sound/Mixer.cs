using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Mixes all voices. The main thread sends orders; the sound device, or the frame step when there is none, pulls the samples.
/// </summary>
public static partial class Mixer
{
    /// <summary>The output's sample rate, in frames a second. The output is stereo.</summary>
    public const int Rate = 48_000;

    /// <summary>
    /// The order within <see cref="Phase.Input"/> of the step that reports ended voices and, without a device, mixes the frame. Steps
    /// that read a voice's clock, such as a movie's, must come later.
    /// </summary>
    internal const int StepOrder = 50;

    const int MostVoices = 64;

    static readonly List<Voice> s_playing = [];
    static WavRecorder? s_recorder;

    /// <summary>The peak level of the latest frame on each side. Above 1 the output clips.</summary>
    public static (float Left, float Right) Peak { get; private set; }

    /// <summary>Starts a voice. When all voices are busy, the oldest one that <see cref="Voice.GivesWay"/> is stopped.</summary>
    internal static Voice Play(SampleReader reader, float volume = 1, float fade = 0, bool givesWay = false)
    {
        var voice = new Voice(reader, volume, fade) { GivesWay = givesWay };
        if (s_playing.Count >= MostVoices)
        {
            // If no voice gives way, the new one is dropped.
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
        if (options.SoundFile is { } file)
        {
            s_recorder = new(file);
            Listener = s_recorder.Write;
        }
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
        // This frame's delta was spent in the pause, so it must not be mixed.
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
