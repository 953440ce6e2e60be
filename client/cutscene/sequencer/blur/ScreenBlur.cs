using Engine;

namespace Reel;

/// <summary>Blurs what is behind the performance. The blur grows and fades with the clip's blends.</summary>
public sealed class ScreenBlur : DirectorActionClip
{
    public EaseType interpolation;

    /// <summary>How often the size of the blurred picture is halved.</summary>
    public int DownSample;

    /// <summary>The blur's spread at full weight.</summary>
    public float Speed = 0.24f;

    public int Iteration = 2;

    [Saved("length")] float _length = 1;
    [Saved("blendIn")] float _blendIn = 0.2f;
    [Saved("blendOut")] float _blendOut = 0.2f;

    /// <summary>The effect's values before the clip.</summary>
    int lastDown, lastIter;
    float lastSpeed;

    public override float length { get => _length; set => _length = value; }
    public override float blendIn { get => _blendIn; set => _blendIn = value; }
    public override float blendOut { get => _blendOut; set => _blendOut = value; }

    protected override void OnEnter()
    {
        ScreenBlurContainer.DoSetBlur(true);
        var blur = ScreenBlurContainer.getSyncBlur;
        if (blur)
        {
            lastDown = blur.DownSampleNum;
            lastSpeed = blur.BlurSpreadSize;
            lastIter = blur.BlurIterations;
            blur.DownSampleNum = DownSample;
            blur.BlurSpreadSize = Speed;
            blur.BlurIterations = Iteration;
        }
        ScreenBlurContainer.SyncBackCamera();
    }

    protected override void OnUpdate(float time)
    {
        var blur = ScreenBlurContainer.getSyncBlur;
        if (Speed > 0 && blur) blur.BlurSpreadSize = Easing.Ease(interpolation, 0, Speed, GetClipWeight(time));
        ScreenBlurContainer.DoSetBlur(true);
        ScreenBlurContainer.SyncBackCamera();
    }

    // A clip outside the played section must not end the blur of another one.
    protected override void OnExit()
    {
        if (_isEnterActionClip) End();
    }

    protected override void OnReverseEnter() => OnEnter();
    protected override void OnReverse() => End();
    protected override void OnInterrupt() => End();

    void End()
    {
        ScreenBlurContainer.DoSetBlur(false);
        var blur = ScreenBlurContainer.getSyncBlur;
        if (!blur) return;
        blur.DownSampleNum = lastDown;
        blur.BlurSpreadSize = lastSpeed;
        blur.BlurIterations = lastIter;
    }
}
