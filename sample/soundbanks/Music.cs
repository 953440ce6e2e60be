/*
 * Builds five pieces of music as sample buffers, three that loop and two that end. Each piece
 * makes a Take whose length is fixed at the start, then lays voices over it with Play, which reads
 * notes from text through Part.Read and adds one rendered sound for each. Room echo follows once
 * the notes are in, and Level comes last because it scales by the loudest sample. All pieces draw
 * from one random generator, so their result depends on the order in which they are made.
 */
using System;
using static Sounding.Instruments;

namespace Sounding;

/// <summary>The pieces of the lake. All loop, except for the two that end a battle.</summary>
static class Music
{
    /// <summary>
    /// The fixed seed makes every run alike. Each sounded note takes two draws and a rest takes
    /// none, so a note added to one piece also shifts the timing and loudness of the pieces made
    /// after it.
    /// </summary>
    static readonly Random s_hand = new(7);

    /// <summary>Night at the shore: few notes, much room.</summary>
    public static Take Shore()
    {
        const double Beat = 60 / 63.0;
        // 32 beats are eight bars of four, about 30.5 s. Nothing checks that a voice adds up to
        // that: the '|' in the notes is skipped like a space, and what runs past the end of a loop
        // lands on its beginning.
        var take = new Take(32 * Beat, loops: true);
        Play(take, Beat, 0.75, -0.15, """
            A4:1.5 C5:0.5 D5:2        | F5:1 D5:0.5 C5:0.5 A4:2 | G4:1 A4:1 C5:2         | A4:3 -:1
            D5:1.5 F5:0.5 G5:2        | A5:1 G5:0.5 F5:0.5 D5:2 | C5:1 D5:0.5 C5:0.5 A4:1 G4:1 | A4:3 -:1
            """, static (pitch, beats) => Sway(Pluck(pitch, 4.5, 0.72f), 0.004, 0.35));
        Play(take, Beat, 0.5, 0.3, """
            D3:0.5 A3:0.5 D4:0.5 F4:0.5 -:0.5 A3:0.5 D4:1  | D3:0.5 A3:0.5 F4:0.5 A4:0.5 -:1 D4:1
            Bb2:0.5 F3:0.5 Bb3:0.5 D4:0.5 -:0.5 F3:0.5 D4:1 | F3:0.5 C4:0.5 F4:0.5 A4:0.5 -:1 C4:1
            G2:0.5 D3:0.5 G3:0.5 Bb3:0.5 -:0.5 D3:0.5 G3:1 | D3:0.5 A3:0.5 D4:0.5 F4:0.5 -:1 A3:1
            Bb2:0.5 F3:0.5 Bb3:0.5 D4:0.5 -:0.5 F3:0.5 Bb3:1 | A2:0.5 E3:0.5 A3:0.5 D4:0.5 -:1 E3:1
            """, static (pitch, beats) => Pluck(pitch, 3.6, 0.84f));
        // beats * Beat is the note's length in seconds, and the factor 1.6 lets it run into the
        // next one: D3:8 gives 8 * 1.6 * 60 / 63, about 12.2.
        Play(take, Beat, 0.3, 0, "D3:8 Bb2:4 F3:4 G3:4 D3:4 Bb2:4 A2:4", static (pitch, beats) => Bell(pitch, beats * 1.6 * Beat, attack: 1.2));
        Play(take, Beat, 0.32, -0.3, "D4:16 A3:16", static (pitch, beats) => Bell(pitch, 9));
        // The drum ignores the pitch, so D2 only has to be readable; the numbers set the time from
        // one stroke to the next.
        Play(take, Beat, 0.22, 0, "D2:6 D2:2 D2:8 D2:6 D2:2 D2:8", static (pitch, beats) => Drum(66, 1.6, 0.05f));
        // Lanterns that touch the water.
        Play(take, Beat, 0.12, 0.55, "-:3 D6:5 -:3.5 A5:4.5 -:2.5 F6:5.5 -:3 C6:5", static (pitch, beats) => Drop(pitch));
        take.Ring(wet: 0.9f, length: 0.9f, dullness: 0.35f);
        take.Level(0.7f, press: 1.8f);
        return take;
    }

    /// <summary>A fight on the pier: drums, and strings that don't let go.</summary>
    public static Take Battle()
    {
        const double Beat = 60 / 132.0;
        var take = new Take(48 * Beat, loops: true);
        for (var bar = 0; bar < 12; bar++)
        {
            // Bars 3, 7 and 11 close a group of four and get busier drums. Every pattern in this
            // loop must fill four beats, as bar * 4 is where the next one starts.
            var isLast = bar % 4 == 3;
            Play(take, Beat, 0.7, 0, isLast ? "D2:1 D2:0.5 D2:1 D2:0.5 D2:0.5 D2:0.5" : "D2:1.5 D2:1 D2:1.5", static (pitch, beats) => Drum(74, 0.7), bar * 4);
            Play(take, Beat, 0.5, 0.35, isLast ? "-:1 A2:0.5 A2:0.5 A2:0.25 A2:0.25 A2:0.5 A2:0.25 A2:0.25 A2:0.25 A2:0.25" : "-:1 A2:0.75 A2:0.25 -:1 A2:0.5 A2:0.5",
                static (pitch, beats) => Drum(118, 0.4, 0.5f), bar * 4);
            Play(take, Beat, 0.16, -0.45, "D4:0.5 D4:0.25 D4:0.25 D4:0.5 D4:0.5 D4:0.5 D4:0.25 D4:0.25 D4:0.5 D4:0.5", static (pitch, beats) => Wood(1150, 0.07), bar * 4);
            var root = (bar % 4) switch { 2 => "Bb2:0.5 F3:0.5 Bb2:0.5 Bb3:0.5 F3:0.5 Bb2:0.5 D4:0.5 Bb3:0.5", 3 => "A2:0.5 E3:0.5 A2:0.5 A3:0.5 G3:0.5 E3:0.5 C4:0.5 A3:0.5", _ => "D3:0.5 A3:0.5 D3:0.5 D4:0.5 C4:0.5 A3:0.5 F4:0.5 D4:0.5" };
            Play(take, Beat, 0.6, -0.2, root, static (pitch, beats) => Pluck(pitch, 1.2, 0.78f), bar * 4);
        }
        // Enters at beat 16, after four bars without a melody, and its eight bars end with the
        // loop at beat 48.
        Play(take, Beat, 0.9, 0.15, """
            D5:1.5 F5:0.5 G5:1 A5:1 | C6:0.5 A5:0.5 G5:1 F5:0.5 D5:0.5 -:1 | D5:0.5 F5:0.5 G5:0.5 F5:0.5 D5:1 Bb4:1 | C5:1 A4:2 -:1
            A5:1.5 G5:0.5 A5:1 C6:1 | D6:1 C6:0.5 A5:0.5 G5:1 A5:1 | F5:0.5 G5:0.5 F5:0.5 D5:0.5 F5:1 G5:1 | A5:3 -:1
            """, static (pitch, beats) => Sway(Pluck(pitch, 2.6, 0.68f), 0.005, 0.15), 16);
        Play(take, Beat, 0.4, -0.3, "D4:16 D4:16 A3:16", static (pitch, beats) => Bell(pitch, 5));
        take.Ring(wet: 0.45f, length: 0.8f, dullness: 0.4f);
        take.Level(0.7f, press: 1.5f);
        return take;
    }

    /// <summary>Slow bells over water.</summary>
    public static Take Title()
    {
        // A beat is 0.9375 s, so the loop lasts 30 s. The ten waves below, 3.2 beats or 3 s apart,
        // divide it evenly; the tenth starts at 27 s and runs on into the beginning.
        const double Beat = 60 / 64.0;
        var take = new Take(32 * Beat, loops: true);
        Play(take, Beat, 0.6, 0.2, """
            A5:2 F5:1 E5:1 | D5:3 F5:1               | C5:1.5 F5:0.5 A5:1 C6:1 | G5:3 -:1
            A5:2 C6:1 D6:1 | F5:1.5 G5:0.5 A5:1 F5:1 | D5:2 F5:1 G5:1          | E5:2 C5:1 -:1
            """, static (pitch, beats) => Chime(pitch, 3 + beats));
        Play(take, Beat, 0.36, -0.35, """
            D4:1.5 A4:1 F4:1.5 | Bb3:1.5 F4:1 D4:1.5 | F3:1 C4:1.5 A4:1.5  | C4:1.5 G4:1 E4:1.5
            D4:1.5 A4:1 F4:1.5 | Bb3:1 F4:1.5 D4:1.5 | G3:1.5 D4:1 Bb4:1.5 | C4:1.5 G4:1 E4:1.5
            """, static (pitch, beats) => Chime(pitch, 5, attack: 0.008));
        Play(take, Beat, 0.48, 0, "D3:4 Bb2:4 F3:4 C3:4 D3:4 Bb2:4 G2:4 C3:4", static (pitch, beats) => Chime(pitch, 6, attack: 0.7));
        Play(take, Beat, 0.3, 0.1, "D4:16 D4:16", static (pitch, beats) => Bell(pitch, 7));
        Play(take, Beat, 0.07, -0.6, "-:6.5 A5:8 D6:9 F5:8 C6:0.5", static (pitch, beats) => Drop(pitch));
        take.Ring(wet: 0.7f, length: 0.88f, dullness: 0.3f);
        // The waves come after the room, as they are close by. They overlap, left and right in turn.
        for (var wave = 0; wave < 10; wave++)
            take.Add(wave * 3.2 * Beat, Rush(5.5, 250, 1500, static time => Swell(0.35)(time / 5.5)), 0.3, wave % 2 - 0.5);
        // Has to follow the waves too: anything added later could rise above the peak of 0.6.
        take.Level(0.6f, press: 1.2f);
        return take;
    }

    /// <summary>A run upwards that turns the battle's D minor into major.</summary>
    public static Take Victory()
    {
        const double Beat = 0.11;
        // Two seconds, whatever the beat. The last plucked note starts at 6.4 * 0.11, about 0.7 s,
        // and is 1.8 long; Take.Add drops what lies past the end, and Close fades out what is
        // left.
        var take = new Take(2);
        Play(take, Beat, 0.8, -0.15, "D4:1 F#4:1 A4:1 D5:2 A4:1 D5:1", static (pitch, beats) => Pluck(pitch, 1.3, 0.65f));
        // Melody, chimes, strings and drum meet at beat 6. The lengths of 0.3 here and 0.2 below
        // spread the final chord, a few hundredths of a second between notes.
        Play(take, Beat, 0.55, 0.25, "-:3 A5:3 D6:0.3 F#6:0.3 A6:1", static (pitch, beats) => Chime(pitch, 1.5));
        Play(take, Beat, 0.5, 0, "-:6 D3:0.2 A3:0.2 F#4:1", static (pitch, beats) => Pluck(pitch, 1.8, 0.75f));
        Play(take, Beat, 0.6, 0, "D2:3 D2:2 D2:1 D2:1", static (pitch, beats) => Drum(88, 0.5));
        return Close(take);
    }

    /// <summary>Four notes that sink to a low bell.</summary>
    public static Take Defeat()
    {
        const double Beat = 0.26;
        var take = new Take(2);
        Play(take, Beat, 0.8, -0.15, "A4:1 F4:1 Eb4:1.3 D4:1", static (pitch, beats) => Sway(Pluck(pitch, 1.5, 0.78f), 0.008, 0.1));
        // The rest of 3.3 beats puts the bell on the melody's last note, after 1 + 1 + 1.3, and
        // the second drum stroke falls there as well. Change one and the others must follow.
        Play(take, Beat, 0.55, 0.2, "-:3.3 D3:1", static (pitch, beats) => Bell(pitch, 1.6));
        Play(take, Beat, 0.4, 0, "D2:3.3 D2:1", static (pitch, beats) => Drum(62, 0.9, 0.1f));
        return Close(take);
    }

    /// <summary>
    /// Ends a take that doesn't loop. The fade must come after the echoes, which reach to the last
    /// sample, and before the levelling, which keeps that sample at zero.
    /// </summary>
    static Take Close(Take take)
    {
        take.Ring(wet: 0.45f, length: 0.8f, dullness: 0.4f);
        take.FadeOut(0.4);
        take.Level(0.75f, press: 1.3f);
        return take;
    }

    /// <summary>No hand strikes twice alike.</summary>
    static void Play(Take take, double beat, double loudness, double side, string notes, Func<double, double, float[]> instrument, double from = 0)
    {
        // Positions are in beats until multiplied: from 8 and at 1.5 in the battle give 9.5 * 60 /
        // 132, about 4.32 s. A note comes up to 8 ms late, never early, and its loudness varies by
        // a factor from 0.85 to 1.15.
        foreach (var (at, beats, pitch) in Part.Read(notes))
            take.Add((from + at) * beat + 0.008 * s_hand.NextDouble(), instrument(pitch, beats), loudness * (0.85 + 0.3 * s_hand.NextDouble()), side);
    }
}
