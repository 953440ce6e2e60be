using System;

namespace Engine;

/// <summary>Gives samples of another rate at the mixer's, with straight lines between them.</summary>
sealed class ResampledReader(SampleReader source) : SampleReader(Mixer.Rate, 2)
{
    readonly float[] _samples = new float[Mixer.BlockFrames * 2];
    readonly double _step = (double)source.Rate / Mixer.Rate;
    System.Numerics.Vector2 _from, _to;
    int _next, _count;

    /// <summary>The place between the two frames; from 1 on another one is due.</summary>
    double _at = 2;

    public override int Read(Span<float> into)
    {
        for (var done = 0; done < into.Length; done += 2, _at += _step)
        {
            for (; _at >= 1; _at--)
            {
                if (_next == _count)
                {
                    (_next, _count) = (0, source.Read(_samples));
                    if (_count <= 0)
                    {
                        var reason = _count;
                        _count = 0;
                        return done > 0 ? done : reason;
                    }
                }
                _from = _to;
                _to = new(_samples[_next], _samples[_next + source.Channels - 1]);
                _next += source.Channels;
            }
            var frame = System.Numerics.Vector2.Lerp(_from, _to, (float)_at);
            (into[done], into[done + 1]) = (frame.X, frame.Y);
        }
        return into.Length;
    }
}
