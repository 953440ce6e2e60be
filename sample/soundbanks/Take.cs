using System;
using System.Linq;

namespace Sounding;

/// <summary>A piece of sound in the making, with a left and a right side.</summary>
sealed class Take(double seconds, bool loops = false)
{
    public const int Rate = 48_000;

    public float[] Left { get; } = new float[(int)Math.Round(seconds * Rate)];
    public float[] Right { get; } = new float[(int)Math.Round(seconds * Rate)];

    /// <summary>Adds a sound at a time, from -1 on the left to 1 on the right. In a loop its end rings on at the beginning.</summary>
    public void Add(double at, float[] sound, double loudness = 1, double side = 0)
    {
        var (left, right) = ((float)(loudness * Math.Sqrt((1 - side) / 2)), (float)(loudness * Math.Sqrt((1 + side) / 2)));
        var start = (int)Math.Round(at * Rate) + (loops ? Left.Length : 0);
        for (var i = 0; i < sound.Length; i++)
        {
            var place = loops ? (start + i) % Left.Length : start + i;
            if (place < 0 || place >= Left.Length) continue;
            Left[place] += left * sound[i];
            Right[place] += right * sound[i];
        }
    }

    /// <summary>Lets it ring in a room. A loop runs through twice, so that the second time begins with the first one's echoes.</summary>
    public void Ring(float wet, float length, float dullness)
    {
        var (left, right) = (new Room(length, dullness, 0), new Room(length, dullness, 23));
        for (var pass = loops ? 0 : 1; pass < 2; pass++)
        {
            var (dryLeft, dryRight) = (Left.ToArray(), Right.ToArray());
            for (var i = 0; i < Left.Length; i++)
            {
                var sent = (dryLeft[i] + dryRight[i]) / 2;
                var (echoLeft, echoRight) = (left.Next(sent + dryLeft[i]), right.Next(sent + dryRight[i]));
                if (pass == 0) continue;
                Left[i] += wet * echoLeft;
                Right[i] += wet * echoRight;
            }
        }
    }

    /// <summary>Fades the last seconds out, so that an echo isn't cut off with a click.</summary>
    public void FadeOut(double seconds)
    {
        var length = (int)(seconds * Rate);
        for (var i = 0; i < length; i++)
        {
            Left[^(i + 1)] *= (float)i / length;
            Right[^(i + 1)] *= (float)i / length;
        }
    }

    /// <summary>Brings the loudest moment to a height. Single peaks are pressed down softly, so that the rest can be heard.</summary>
    public void Level(float peak, float press = 1)
    {
        var loudest = Math.Max(Left.Max(MathF.Abs), Right.Max(MathF.Abs));
        foreach (var side in (float[][])[Left, Right])
            for (var i = 0; i < side.Length; i++) side[i] = peak * MathF.Tanh(press * side[i] / loudest) / MathF.Tanh(press);
    }
}
