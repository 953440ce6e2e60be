using Engine;
using Engine.UI;

namespace Veltra.Framework;

/// <summary>Shows sprites in turn on an image.</summary>
public abstract class SpriteSequence : ScriptComponent
{
    public Sprite?[] AllSprites = [];
    public bool isLoop = true;

    /// <summary>Seconds for the whole sequence.</summary>
    public float time = 1;

    public bool ignoreTimeScale;

    /// <summary>Whether it plays whenever it is enabled.</summary>
    public bool autoPlay = true;

    protected bool mIsPlaying;

    Image? mImage;
    int mCurSpriteIndex;

    /// <summary>Seconds for each sprite.</summary>
    float mfDelta;

    float mtimer;

    public int FrameCount => AllSprites.Length;

    /// <summary>Null when there is none to show the sprites on.</summary>
    public Image? Image
    {
        get
        {
            if (!mImage) mImage = FindImage();
            return mImage;
        }
    }

    protected float Delta => ignoreTimeScale ? Time.RealDelta : Time.Delta;

    /// <summary>Goes on. A sequence without loop that has ended stays at its end.</summary>
    [Message]
    public void Play()
    {
        Enabled = true;
        mIsPlaying = true;
    }

    [Message]
    public void Pause() => mIsPlaying = false;

    /// <summary>Shows the next sprite, or stops after the last one of a sequence without loop.</summary>
    public void Step()
    {
        if (FrameCount == 0) return;
        mCurSpriteIndex++;
        if (mCurSpriteIndex >= FrameCount)
        {
            if (!isLoop)
            {
                mIsPlaying = false;
                return;
            }
            mCurSpriteIndex = 0;
        }
        if (Image) Image.Sprite = AllSprites[mCurSpriteIndex];
    }

    protected abstract Image? FindImage();

    /// <summary>The next step shows the first sprite.</summary>
    protected void ToStart()
    {
        if (FrameCount > 0) mfDelta = time / FrameCount;
        mtimer = 0;
        mCurSpriteIndex = -1;
    }

    /// <summary>Steps when the present sprite's time is over. What exceeds it is dropped.</summary>
    protected void Advance()
    {
        mtimer += Delta;
        if (mtimer <= mfDelta) return;
        mtimer = 0;
        Step();
    }
}
