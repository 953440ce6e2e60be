using System;

namespace Engine;

/// <summary>Converts a reader to the mixer's rate and to stereo, by linear interpolation.</summary>
sealed class ResampledReader(SampleReader source) : SampleReader(Mixer.Rate, 2)
{
    readonly float[] _samples = new float[Mixer.BlockFrames * 2];
    readonly double _step = (double)source.Rate / Mixer.Rate;
    System.Numerics.Vector2 _from, _to;
    int _next, _count;

    /// <summary>The position between <see cref="_from"/> and <see cref="_to"/>. At 1 or more the next source frame is due.</summary>
    double _at = 2;

    public override int Read(Span<float> into)
    {
        for (var done = 0; done < into.Length; done += 2, _at += _step)
        {
            for (; _at >= 1; _at--)
            {
                if (_next == _count)
                {
                    var result = source.Read(_samples);
                    _next = 0;
                    _count = Math.Max(result, 0);
                    if (result <= 0) return done > 0 ? done : result;
                }
                _from = _to;
                _to = new(_samples[_next], _samples[_next + source.Channels - 1]);
                _next += source.Channels;
            }
            var frame = System.Numerics.Vector2.Lerp(_from, _to, (float)_at);
            into[done] = frame.X;
            into[done + 1] = frame.Y;
        }
        return into.Length;
    }
}
