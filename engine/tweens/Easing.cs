using System;

namespace Engine;

/// <summary>The formulas behind <see cref="Ease"/>.</summary>
public static class Easing
{
    enum Family { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce }

    /// <summary>The share of the way covered after a share of the time: 0 at 0 and 1 at 1. Elastic and back overshoot in between.</summary>
    public static float Evaluate(Ease ease, float t)
    {
        if (!(t > 0)) return 0;
        if (t >= 1) return 1;
        if (ease == Ease.Default) ease = Ease.OutQuad;
        if (ease is < Ease.InSine or > Ease.InOutBounce) return t;
        var (family, form) = Math.DivRem(ease - Ease.InSine, 3);
        return form switch
        {
            0 => In((Family)family, t),
            1 => 1 - In((Family)family, 1 - t),
            _ => t < 0.5f ? In((Family)family, 2 * t, true) / 2 : 1 - In((Family)family, 2 - 2 * t, true) / 2,
        };
    }

    /// <summary>The ease-in curve; ease-out mirrors it. Joined for in-out, back overshoots further and elastic swings slower.</summary>
    static float In(Family family, float t, bool joined = false) => family switch
    {
        Family.Sine => 1 - MathF.Cos(t * MathF.PI / 2),
        Family.Quad => t * t,
        Family.Cubic => t * t * t,
        Family.Quart => t * t * t * t,
        Family.Quint => t * t * t * t * t,
        Family.Expo => t > 0 ? MathF.Pow(2, 10 * (t - 1)) : 0,
        Family.Circ => 1 - MathF.Sqrt(1 - t * t),
        Family.Elastic => Elastic(t, joined ? 0.45f : 0.3f),
        Family.Back => Back(t, joined ? 1.70158f * 1.525f : 1.70158f),
        _ => 1 - Bounce(1 - t),
    };

    static float Elastic(float t, float period) =>
        t > 0 ? -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - period / 4) * 2 * MathF.PI / period) : 0;

    static float Back(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    static float Bounce(float t)
    {
        var (middle, floor) = t switch
        {
            < 1 / 2.75f => (0f, 0f),
            < 2 / 2.75f => (1.5f, 0.75f),
            < 2.5f / 2.75f => (2.25f, 0.9375f),
            _ => (2.625f, 0.984375f),
        };
        t -= middle / 2.75f;
        return 7.5625f * t * t + floor;
    }
}
