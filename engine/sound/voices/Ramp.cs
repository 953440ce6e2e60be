using System;

namespace Engine;

/// <summary>
/// A volume on its way to another one, along a quarter of a sine: while one sound makes way for another, both together
/// stay equally loud.
/// </summary>
struct Ramp(float volume)
{
    /// <summary>In frames: a volume that changes within less can be heard as a click.</summary>
    const int Shortest = Mixer.Rate / 100;

    float _from = volume, _to = volume;
    int _at, _length;

    public readonly bool IsMoving => _at < _length;

    public readonly float Value
    {
        get
        {
            if (!IsMoving) return _to;
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * _at / _length);
            return _to > _from ? _from + (_to - _from) * sin : _to + (_from - _to) * cos;
        }
    }

    public void Go(float to, float seconds)
    {
        (_from, _to) = (Value, to);
        (_at, _length) = (0, (int)Math.Clamp(seconds * (double)Mixer.Rate, Shortest, int.MaxValue));
    }

    /// <summary>The volume after that many frames.</summary>
    public float Advance(int frames)
    {
        _at = Math.Min(_length, _at + frames);
        return Value;
    }
}
