namespace Reel;

/// <summary>The easing functions. Content stores their numbers, which differ from those of <see cref="Engine.Ease"/>.</summary>
public enum EaseType
{
    Linear,
    QuadraticIn, QuadraticOut, QuadraticInOut,
    QuarticIn, QuarticOut, QuarticInOut,
    QuinticIn, QuinticOut, QuinticInOut,
    CubicIn, CubicOut, CubicInOut,
    ExponentialIn, ExponentialOut, ExponentialInOut,
    CircularIn, CircularOut, CircularInOut,
    SinusoidalIn, SinusoidalOut, SinusoidalInOut,
    ElasticIn, ElasticOut, ElasticInOut,
    BounceIn, BounceOut, BounceInOut,
    BackIn, BackOut, BackInOut,
}
