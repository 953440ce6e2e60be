using System;
using System.Diagnostics;
using System.Threading;
using Engine;

namespace Tests.engine.sound;

/// <summary>A short run against the clock that plays one sound to its end and tells how that went.</summary>
static class DevicePlay
{
    public static int Run(string folder, bool isStuck)
    {
        // The last of these steps are past the end of the sound, where its clock must stand still while the device asks for more.
        const int StepsAfterEnd = 30;
        Game.Start(new() { DataFolder = folder, Display = Display.Window });
        // The first frame compiles a good deal. On a busy machine that takes longer than the sound.
        Game.Step(0);
        var voice = Mixer.Play(new Tone(440, seconds: 1));
        // The device itself, so that the mixer knows of no pause.
        if (isStuck) SoundDevice.Pause(true);
        var (clock, last, isUnderWay, wentBack) = (Stopwatch.StartNew(), TimeSpan.Zero, false, false);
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
