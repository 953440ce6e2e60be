using System;
using System.Collections.Generic;

namespace Filming;

/// <summary>What one movie shows.</summary>
sealed record Film(string File)
{
    public const int Width = 640, Height = 360, PicturesPerSecond = 20;
    public const float Seconds = 3;

    public required IReadOnlyList<Lantern> Lanterns { get; init; }
    public IReadOnlyList<Rocket> Rockets { get; init; } = [];

    /// <summary>Where the lake begins, in pixels from the top, at each moment.</summary>
    public Func<float, float> Horizon { get; init; } = _ => 150;

    /// <summary>From 0, black, to 1.</summary>
    public Func<float, float> Light { get; init; } = _ => 1;

    /// <summary>The music. What lanterns and rockets do is heard by itself.</summary>
    public required Action<Track> Sound { get; init; }

    /// <summary>A village with lit windows on the far shore.</summary>
    public bool Village { get; init; }
}
