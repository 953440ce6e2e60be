namespace Modelling;

/// <summary>The three stances of a blow: wound up, at the moment it lands, and followed through.</summary>
sealed record Blow(Stance WindUp, Stance Hit, Stance Follow)
{
    /// <summary>A shot is loosed within one frame; a stroke takes three.</summary>
    public bool IsShot { get; init; }

    public Key[] Landing(float time, float followSeconds) =>
        [new(time - (IsShot ? 0.033f : 0.1f), WindUp), new(time, Hit, Ease.In), new(time + followSeconds, Follow, Ease.Out)];

    /// <summary>The same, begun from where the blow before it has left the figure.</summary>
    public Blow After(Blow before) => this with { WindUp = WindUp with { Ahead = before.Follow.Ahead * 0.7f } };
}
