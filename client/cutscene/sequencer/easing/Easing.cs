using System;
using System.Linq;
using Engine;

namespace Reel;

/// <summary>Interpolates between two values with an <see cref="EaseType"/>. A time outside 0 to 1 returns the nearer of the two.</summary>
public static class Easing
{
    static readonly Ease[] s_families =
    [
        Engine.Ease.InQuad, Engine.Ease.InQuart, Engine.Ease.InQuint, Engine.Ease.InCubic, Engine.Ease.InExpo,
        Engine.Ease.InCirc, Engine.Ease.InSine, Engine.Ease.InElastic, Engine.Ease.InBounce, Engine.Ease.InBack,
    ];

    /// <summary>By the number of the <see cref="EaseType"/>; the arguments are from, to and the time from 0 to 1.</summary>
    public static readonly Func<float, float, float, float>[] EaseFunctions =
        [.. Enum.GetValues<EaseType>().Select(type => FunctionOf(EngineEase(type)))];

    public static Func<float, float, float, float> Function(EaseType type) => EaseFunctions[(int)type];

    public static float Ease(EaseType type, float from, float to, float t) => t <= 0 ? from : t >= 1 ? to : Function(type)(from, to, t);

    public static Vector3 Ease(EaseType type, Vector3 from, Vector3 to, float t) =>
        t <= 0 ? from : t >= 1 ? to : Vector3.LerpUnclamped(from, to, Function(type)(0, 1, t));

    public static Quaternion Ease(EaseType type, Quaternion from, Quaternion to, float t) =>
        t <= 0 ? from : t >= 1 ? to : Quaternion.LerpUnclamped(from, to, Function(type)(0, 1, t));

    public static Color Ease(EaseType type, Color from, Color to, float t) =>
        t <= 0 ? from : t >= 1 ? to : Color.LerpUnclamped(from, to, Function(type)(0, 1, t));

    /// <summary>Both enumerations list the in, out and in-out form of a family one after another.</summary>
    static Ease EngineEase(EaseType type)
    {
        if (type == EaseType.Linear) return Engine.Ease.Linear;
        var (family, form) = Math.DivRem(type - EaseType.QuadraticIn, 3);
        return s_families[family] + form;
    }

    static Func<float, float, float, float> FunctionOf(Ease ease) =>
        (from, to, t) => Maths.LerpUnclamped(from, to, Engine.Easing.Evaluate(ease, t));
}
