/*
 * Holds the glow's parameters, hands them out by number and tells whether the effect shows.
 */
namespace Engine;

/// <summary>A glow round what is bright.</summary>
public sealed class Bloom : PostSetting
{
    public PostParameter<float> intensity = new();
    public PostParameter<float> threshold = new(1);
    public PostParameter<float> softKnee = new(0.5f);
    public PostParameter<float> clamp = new(100);
    public PostParameter<float> diffusion = new(7);
    public PostParameter<float> anamorphicRatio = new();

    /// <summary>
    /// Zero or negative intensity counts as off, even when enabled.
    /// </summary>
    internal override bool Shows => enabled.value && intensity.value > 0;

    /// <summary>
    /// Numbers run from 0 to 5 without gaps; any other gives null.
    /// </summary>
    private protected override PostParameter? At(int number) => number switch
    {
        0 => intensity, 1 => threshold, 2 => softKnee, 3 => clamp, 4 => diffusion, 5 => anamorphicRatio, _ => null,
    };
}
