using System;

namespace Engine;

/// <summary>A volume that moves to a target along a quarter sine wave, which gives cross-fades a constant power.</summary>
struct Ramp(float volume)
{
    /// <summary>The shortest ramp, in frames: a faster change is heard as a click.</summary>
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
        _from = Value;
        _to = to;
        _at = 0;
        _length = (int)Math.Clamp(seconds * (double)Mixer.Rate, Shortest, int.MaxValue);
    }

    /// <summary>The volume after that many frames.</summary>
    public float Advance(int frames)
    {
        _at = Math.Min(_length, _at + frames);
        return Value;
    }
}
