namespace Modelling;

/// <summary>A glow around a bone. What is friendly shines warm, what is hostile cold.</summary>
sealed record Light(Bone Bone, float Size, bool Warm)
{
    public bool Sparks { get; init; }
}
