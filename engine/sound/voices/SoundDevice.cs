using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's sound device. It requests samples from the mixer on its own thread.</summary>
static unsafe class SoundDevice
{
    const int FrameBytes = 2 * sizeof(float);

    static SDL_AudioStream* s_stream;
    static volatile int s_requests;
    static int s_seen;
    static float s_silence;

    // A device callback during the runtime's shutdown would crash the process.
    static SoundDevice() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Close();

    public static bool IsOpen => s_stream is not null;

    public static void Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Warning($"No sound: {SDL_GetError()}");
            return;
        }
        s_stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Give, 0);
        if (s_stream is null)
        {
            Log.Warning($"No sound device can be opened: {SDL_GetError()}");
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
        else SDL_ResumeAudioStreamDevice(s_stream);
    }

    public static void Close()
    {
        if (s_stream is null) return;
        SDL_DestroyAudioStream(s_stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        s_stream = null;
        s_silence = 0;
    }

    public static void Pause(bool paused)
    {
        if (s_stream is null) return;
        if (paused) SDL_PauseAudioStreamDevice(s_stream);
        else SDL_ResumeAudioStreamDevice(s_stream);
    }

    /// <summary>
    /// Closes a device that has requested no samples for a second; otherwise the game would wait for sounds that never end.
    /// </summary>
    public static void Watch()
    {
        if (s_stream is null) return;
        if (s_seen != s_requests)
        {
            s_seen = s_requests;
            s_silence = 0;
            return;
        }
        // The delta is capped, because one long frame says nothing about the device.
        s_silence += Math.Min(Time.RealDelta, 0.1f);
        if (s_silence <= 1) return;
        Log.Warning("The sound device asks for nothing; the game goes on without it");
        Close();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Give(nint _, SDL_AudioStream* stream, int wanted, int total)
    {
        // No exception may reach the native caller. Missing samples are heard as silence.
        try
        {
            s_requests++;
            Mixer.Mix((wanted + FrameBytes - 1) / FrameBytes, static block =>
            {
                fixed (float* samples = block) SDL_PutAudioStreamData(s_stream, (nint)samples, block.Length * sizeof(float));
            });
        }
        catch (Exception e) { Log.Exception(e, "sound device"); }
    }
}
