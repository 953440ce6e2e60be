/*
 * Builds short sounds by laying notes and noise from Instruments into a Take, each with its start
 * in seconds and a loudness. Make does the common work around a fill function: a new take, then
 * room, fade and level; Water builds its looping take itself. The noise comes from one random
 * sequence that the instruments share, so the order in which sounds are made changes their
 * samples.
 */
using System;
using static Sounding.Instruments;

namespace Sounding;

/// <summary>The short sounds: here those of screens and levels.</summary>
static partial class Effects
{
    public static Take Click() => Make(0.16, 0.5f, static take => take.Add(0, Wood(1320, 0.1)));

    public static Take Back() => Make(0.3, 0.5f, static take =>
    {
        take.Add(0, Wood(990, 0.1));
        take.Add(0.07, Wood(660, 0.14), 0.8);
    });

    /// <summary>Two dull knocks, the second a semitone lower.</summary>
    public static Take Deny() => Make(0.32, 0.38f, static take =>
    {
        foreach (var (at, pitch) in ((double, double)[])[(0, 311), (0.12, 294)])
        {
            take.Add(at, Wood(pitch, 0.16));
            take.Add(at, Glide(0.13, _ => pitch * 0.71, Swell(0.08)), 0.6);
        }
    });

    /// <summary>A handful that drops into a purse.</summary>
    public static Take Coins() => Make(0.7, 0.3f, static take =>
    {
        foreach (var (at, pitch) in ((double, double)[])[(0, 2350), (0.07, 2790), (0.12, 2090), (0.2, 3140), (0.25, 2350), (0.34, 3520)])
        {
            // Later coins are softer, down to 0.66 for the last, which ends at 0.34 + 0.34 = 0.68,
            // just before the take does.
            take.Add(at, Chime(pitch, 0.34), 1 - at);
            take.Add(at, Wood(pitch * 1.47, 0.07), 0.45);
        }
    }, room: 0.1f);

    public static Take Pickup() => Make(0.55, 0.5f, static take =>
    {
        take.Add(0, Drop(420), 0.6);
        take.Add(0.03, Pluck(Part.Pitch("A4"), 0.3, 0.6f), 0.8);
        take.Add(0.12, Pluck(Part.Pitch("D5"), 0.42, 0.6f));
        take.Add(0.12, Chime(Part.Pitch("D6"), 0.42), 0.4);
    }, room: 0.15f);

    /// <summary>Left and right on the planks of the pier, a little apart in sound. Goes round.</summary>
    public static Take Steps() => Make(0.8, 0.6f, static take =>
    {
        // The steps are 0.4 apart, half of the 0.8 seconds, so the gap is the same when the sound
        // starts again.
        foreach (var (at, pitch) in ((double, double)[])[(0.01, 92), (0.41, 84)])
        {
            take.Add(at, Drum(pitch, 0.16, 0.8f));
            take.Add(at + 0.03, Wood(pitch * 3.1, 0.09), 0.35);
            take.Add(at + 0.07, Rush(0.14, 900, 3500, static time => Math.Sin(Math.PI * time / 0.14)), 0.25);
        }
    });

    public static Take Thunder() => Make(4.5, 0.85f, static take =>
    {
        // Cracks first, then what comes back from the hills.
        take.Add(0, Rush(1, 200, 5000, static time => Math.Exp(-14 * time) + 0.8 * Math.Exp(-300 * Math.Pow(time - 0.13, 2))), 1.3);
        take.Add(0, Rush(4.5, 25, 170, Rumble), 16);

        // Rush adds no fade of its own, so the last factor brings the rumble from full at 3
        // seconds to nothing at 4.5.
        static double Rumble(double time) => (1 - Math.Exp(-12 * time)) * Math.Exp(-0.5 * time)
            * (0.65 + 0.35 * Math.Sin(9 * time + 3 * Math.Sin(2.3 * time))) * Math.Min(1, (4.5 - time) / 1.5);
    }, room: 0.4f);

    public static Take Stone() => Make(2, 0.7f, static take =>
    {
        take.Add(0, Rush(0.35, 250, 1800, static time => Math.Sin(Math.PI * time / 0.35) * (0.6 + 0.4 * Math.Sin(210 * time))), 1.1);
        take.Add(0.33, Drum(72, 0.5, 0.9f), 1.1);
        take.Add(0.34, Bell(Part.Pitch("D5"), 1.6), 0.35);
    }, room: 0.3f);

    /// <summary>Small waves that run up the shore, one after the other. Goes round.</summary>
    public static Take Water()
    {
        const double Length = 9.6;
        var take = new Take(Length, loops: true);
        for (var wave = 0; wave < 4; wave++)
        {
            var size = (double[])[1, 0.6, 0.85, 0.5];
            // The power of 0.7 puts the crest at about 1.3 of the 3.6 seconds, so a wave comes
            // faster than it goes. Rush calls the function before it returns; called after the
            // loop, it would find wave at 4, past the end of size.
            take.Add(wave * Length / 4, Rush(3.6, 180, 1100, time => size[wave] * Math.Pow(Math.Sin(Math.PI * Math.Pow(time / 3.6, 0.7)), 2)));
        }
        take.Add(0, Rush(Length, 120, 600, static _ => 0.25));
        take.Level(0.4f);
        return take;
    }

    /// <summary>
    /// Level comes last, because notes add up and the room changes their loudness. With room at 0
    /// there is no common fade-out, so the notes have to die away by themselves within the given
    /// seconds.
    /// </summary>
    static Take Make(double seconds, float peak, Action<Take> fill, float room = 0)
    {
        var take = new Take(seconds);
        fill(take);
        if (room > 0)
        {
            take.Ring(room, length: 0.85f, dullness: 0.5f);
            take.FadeOut(0.2);
        }
        take.Level(peak);
        return take;
    }
}
