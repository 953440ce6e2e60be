using Engine;
using Engine.UI;

namespace Veltra.Framework;

/// <summary>Shows sprites in turn on the image beside it, and starts again each time it is enabled.</summary>
public class SpriteAnim : SpriteSequence
{
    /// <summary>Shows the first sprite.</summary>
    [Message]
    public void Rewind()
    {
        if (FrameCount == 0) return;
        ToStart();
        Step();
    }

    protected override Image? FindImage() => Get<Image>();

    protected override void EnableStep()
    {
        Rewind();
        if (autoPlay) Play();
    }

    protected override void FrameStep()
    {
        if (mIsPlaying && FrameCount > 0) Advance();
    }
}
