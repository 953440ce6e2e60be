/*
 * Holds the settings from which PostLayer.DrawMotion smears the picture.
 */
namespace Engine;

/// <summary>Smears the picture the way the camera moves.</summary>
public sealed class MotionBlur : PostSetting
{
    /// <summary>
    /// DrawMotion divides it by 360 and caps the result at 1: 180 gives 0.5.
    /// </summary>
    public PostParameter<float> shutterAngle = new();
    public PostParameter<int> sampleCount = new(8);

    internal override bool Shows => enabled.value && shutterAngle.value > 0;

    private protected override PostParameter? At(int number) => number switch { 0 => shutterAngle, 1 => sampleCount, _ => null };
}
