using System;
using System.Collections.Generic;
using System.Globalization;

namespace Sounding;

/// <summary>Notes as text: "A4:1.5 -:0.5 Bb3:2" is a pitch for one and a half beats, half a beat of rest, and so on.</summary>
static class Part
{
    public static IEnumerable<(double Beat, double Beats, double Pitch)> Read(string notes)
    {
        var beat = 0.0;
        foreach (var note in notes.Split([' ', '|', '\n', '\r'], StringSplitOptions.RemoveEmptyEntries))
        {
            var colon = note.IndexOf(':');
            var beats = double.Parse(note[(colon + 1)..], CultureInfo.InvariantCulture);
            if (note[0] != '-') yield return (beat, beats, Pitch(note[..colon]));
            beat += beats;
        }
    }

    public static double Pitch(string name)
    {
        var step = "C D EF G A B".IndexOf(name[0]) + (name[1] == 'b' ? -1 : name[1] == '#' ? 1 : 0);
        return 440 * Math.Pow(2, (step - 9) / 12.0 + (name[^1] - '4'));
    }
}
