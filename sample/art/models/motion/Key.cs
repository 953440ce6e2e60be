using System;

namespace Modelling;

/// <summary>A stance at a time, and the easing on the way there; without one it is smooth.</summary>
readonly record struct Key(float Time, Stance Stance, Func<float, float>? Easing = null);
