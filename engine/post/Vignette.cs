/*
 * Holds the corner colour and strength that PostLayer.Finish packs into one shader vector, with
 * strength 0 while Shows is false.
 */
namespace Engine;

/// <summary>The corners take a colour.</summary>
public sealed class Vignette : PostSetting
{
    public PostParameter<Color> color = new(Color.Black);
    public PostParameter<float> intensity = new();

    internal override bool Shows => enabled.value && intensity.value > 0;

    private protected override PostParameter? At(int number) => number switch { 0 => color, 1 => intensity, _ => null };
}
