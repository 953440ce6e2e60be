using System;
using static Sounding.Instruments;
using static Sounding.Part;

namespace Sounding;

// The sounds of a battle. Those with a pitch keep to D minor, as its music does: what helps rises, what harms falls or clashes.
static partial class Effects
{
    public static Take Hit() => Make(0.45, 0.8f, static take =>
    {
        take.Add(0, Drum(105, 0.35, 1));
        take.Add(0, Rush(0.12, 700, 6000, static time => Math.Exp(-45 * time)), 0.9);
        take.Add(0.004, Wood(430, 0.1), 0.6);
    });

    /// <summary>A heavier hit, which splinters and rings.</summary>
    public static Take Crit() => Make(0.85, 0.82f, static take =>
    {
        take.Add(0, Drum(78, 0.6, 1));
        take.Add(0, Drum(160, 0.25, 1), 0.6);
        take.Add(0, Whoosh(0.22, 1, Slide(4200, 900), Swell(0.01)), 0.7);
        take.Add(0.035, Wood(620, 0.1), 0.6);
        take.Add(0.01, Instruments.Bell(Pitch("D6"), 0.8), 0.75);
    }, room: 0.2f);

    public static Take Swing() => Make(0.34, 0.45f, static take =>
        take.Add(0, Whoosh(0.34, 3, static progress => 350 + 1300 * Swell(0.42)(progress), Swell(0.42))));

    /// <summary>The string's snap and twang, then the arrow.</summary>
    public static Take Bow() => Make(0.5, 0.7f, static take =>
    {
        take.Add(0, Wood(760, 0.05), 0.7);
        take.Add(0, Pluck(Pitch("G3"), 0.42, 0.55f), 1.2);
        take.Add(0.04, Whoosh(0.42, 9, Slide(4600, 2300), Swell(0.2)), 0.3);
    });

    /// <summary>A ball of light that leaves the hand.</summary>
    public static Take Bolt() => Make(0.6, 0.5f, static take =>
    {
        take.Add(0, Drum(190, 0.12), 0.4);
        take.Add(0, Glide(0.42, Slide(Pitch("D4"), Pitch("D6")), Swell(0.12)), 0.7);
        take.Add(0.02, Glide(0.42, Slide(Pitch("A4"), Pitch("A6")), Swell(0.2)), 0.35);
        take.Add(0, Whoosh(0.45, 4, Slide(900, 4200), Swell(0.25)), 0.35);
    }, room: 0.2f);

    /// <summary>Fire that shoots up, roars and crackles.</summary>
    public static Take Flare() => Make(0.95, 0.62f, static take =>
    {
        take.Add(0.02, Drum(62, 0.6, 0.2f), 0.7);
        take.Add(0, Whoosh(0.9, 1.4, static progress => 160 + 900 * Swell(0.25)(progress), Swell(0.14)));
        var chance = new Random(4);
        for (var at = 0.15; at < 0.85; at += 0.015 + 0.07 * chance.NextDouble())
            take.Add(at, Wood(1500 + 2500 * chance.NextDouble(), 0.014), 0.35 + 0.6 * chance.NextDouble() * (1 - at));
    }, room: 0.15f);

    public static Take Heal() => Make(0.95, 0.45f, static take =>
    {
        take.Add(0, Glide(0.85, static _ => Pitch("F4"), Swell(0.35)), 0.22);
        foreach (var (beat, _, pitch) in Read("F5:1 A5:1 C6:1 F6:1 A6:1"))
            take.Add(0.075 * beat, Chime(pitch, 0.9 - 0.075 * beat, attack: 0.012), 1 - 0.12 * beat);
    }, room: 0.35f);

    /// <summary>A hum that swells, and closes with the ring of glass.</summary>
    public static Take Shield() => Make(0.85, 0.5f, static take =>
    {
        foreach (var (_, _, pitch) in Read("D4:1 A4:1 D5:1"))
            take.Add(0, Glide(0.8, progress => pitch * (1 - 0.25 * Math.Exp(-16 * progress)), Throb), 0.5);
        take.Add(0.2, Chime(Pitch("A6"), 0.5), 0.6);

        static double Throb(double progress) => Swell(0.25)(progress) * (0.75 + 0.25 * Math.Sin(Math.Tau * 11 * progress));
    }, room: 0.2f);

    /// <summary>A hand bell, swung there and back.</summary>
    public static Take HandBell() => Make(0.98, 0.5f, static take =>
    {
        take.Add(0, Wood(2900, 0.02), 0.4);
        take.Add(0, Instruments.Bell(Pitch("A5"), 0.95, attack: 0.001));
        take.Add(0.2, Wood(2700, 0.02), 0.3);
        take.Add(0.2, Instruments.Bell(Pitch("A5"), 0.78, attack: 0.001), 0.7);
    }, room: 0.15f);

    /// <summary>Thick bubbles that sink in pitch, over a hiss.</summary>
    public static Take Poison() => Make(0.8, 0.42f, static take =>
    {
        var chance = new Random(9);
        for (var at = 0.0; at < 0.62; at += 0.04 + 0.06 * chance.NextDouble())
            take.Add(at, Drop((520 - 380 * at) * (0.7 + 0.6 * chance.NextDouble())), 1 - 0.7 * at);
        take.Add(0, Whoosh(0.75, 2, Slide(5200, 3400), Swell(0.2)), 0.09);
    });

    /// <summary>A tritone and a wind that grow until something arrives.</summary>
    public static Take Summon() => Make(0.98, 0.7f, static take =>
    {
        foreach (var (_, _, pitch) in Read("D4:1 Ab4:1 Eb5:1"))
            take.Add(0, Glide(0.62, progress => pitch * (1 + 0.025 * Math.Sin(Math.Tau * 5 * progress)), Swell(0.85)), 0.3);
        take.Add(0, Whoosh(0.62, 5, Slide(250, 2200), Swell(0.88)), 0.45);
        take.Add(0.56, Drum(88, 0.4, 0.8f));
    }, room: 0.25f);

    /// <summary>A fall, and a last breath.</summary>
    public static Take Death() => Make(0.95, 0.7f, static take =>
    {
        take.Add(0, Glide(0.8, Slide(Pitch("A4"), Pitch("D3")), Swell(0.04)), 0.55);
        take.Add(0, Whoosh(0.9, 3, Slide(1900, 240), Swell(0.1)), 0.3);
        take.Add(0.36, Drum(70, 0.5, 0.7f), 0.8);
    }, room: 0.25f);
}
