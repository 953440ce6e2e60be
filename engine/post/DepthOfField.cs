/*
 * Holds the depth of field settings that PostLook merges by index and PostLayer.DrawFocus turns
 * into a blur radius.
 */
namespace Engine;

/// <summary>Blurs what isn't as far away as the point in focus.</summary>
public sealed class DepthOfField : PostSetting
{
    public PostParameter<float> focusDistance = new(10);
    public PostParameter<float> aperture = new(5.6f);
    /// <summary>
    /// In millimetres, while focusDistance is in metres; the default 0 keeps Shows false.
    /// </summary>
    public PostParameter<float> focalLength = new();
    public PostParameter<int> kernelSize = new(1);

    internal override bool Shows => enabled.value && focalLength.value > 0 && aperture.value > 0;

    private protected override PostParameter? At(int number) => number switch
    {
        0 => focusDistance, 1 => aperture, 2 => focalLength, 3 => kernelSize, _ => null,
    };
}
