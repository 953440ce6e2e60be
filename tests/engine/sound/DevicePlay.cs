using System;
using System.Diagnostics;
using System.Threading;
using Engine;

namespace Tests.engine.sound;

/// <summary>Plays one sound to its end in real time and writes what happened to the console. Runs in a separate process.</summary>
static class DevicePlay
{
    public static int Run(string folder, bool isStuck)
    {
        // Some steps after the end, in which the sound's time must stand still although the device asks for more.
        const int StepsAfterEnd = 30;
        Game.Start(new() { DataFolder = folder, Display = Display.Window });
        // The first frame compiles a lot of code, which can take longer than the sound on a busy machine.
        Game.Step(0);
        var voice = Mixer.Play(new Tone(440, seconds: 1));
        // Pauses only the device. The mixer doesn't know of it.
        if (isStuck) SoundDevice.Pause(true);
        var clock = Stopwatch.StartNew();
        var last = TimeSpan.Zero;
        var isUnderWay = false;
        var wentBack = false;
        double heard = 0;
        for (int after = 0; after < StepsAfterEnd && clock.Elapsed < TimeSpan.FromSeconds(20); after += voice.Ended ? 1 : 0)
        {
            Game.Step((float)(clock.Elapsed - last).TotalSeconds);
            last = clock.Elapsed;
            Thread.Sleep(2);
            var now = voice.SecondsHeard;
            wentBack |= now < heard;
            isUnderWay |= now is > 0 and < 1;
            heard = now;
        }
        Console.Write($"device {SoundDevice.IsOpen}, under way {isUnderWay}, back {wentBack}, ended {voice.Ended} after {heard:0.0}");
        Game.End();
        return 0;
    }
}
