using Engine;
using Engine.UI;

namespace Veltra.Framework;

/// <summary>Shows sprites in turn on another object's image, which is active only meanwhile. The first time it waits for a delay.</summary>
public sealed class SequenceFrameAnim : SpriteSequence
{
    /// <summary>Seconds of playing before the object appears. They pass once in the component's life.</summary>
    public float delayTime;

    public SceneObject? imageObject;

    float _delta;

    public void InitAttribute() => ToStart();

    protected override Image? FindImage() => imageObject ? imageObject.Get<Image>() : null;

    protected override void EnableStep()
    {
        InitAttribute();
        if (autoPlay) Play();
    }

    protected override void FrameStep()
    {
        if (!imageObject) return;
        var isShown = mIsPlaying && FrameCount > 0 && HasWaited();
        if (imageObject.Active != isShown) imageObject.SetActive(isShown);
        if (isShown) Advance();
    }

    bool HasWaited()
    {
        _delta += Delta;
        return _delta >= delayTime;
    }
}
