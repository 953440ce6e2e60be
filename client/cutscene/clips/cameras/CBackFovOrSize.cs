namespace Reel.ActionClips;

/// <summary>Zooms the camera of the blurred backdrop. The clip's actor doesn't matter.</summary>
public sealed class CBackFovOrSize : LensClip
{
    /// <summary>Whether the start size is known. The back camera may be created only after the entry.</summary>
    bool isSet;

    public override bool isValid => true;

    protected override void OnEnter()
    {
        base.OnEnter();
        isSet = false;
        ReadStart();
    }

    protected override void OnUpdate(float time)
    {
        if (!isSet) ReadStart();
        Set(SizeAt(time));
    }

    protected override void OnExit() => Set(SizeAtEnd);

    protected override void OnReverse()
    {
        if (isSet) Set(orignalFovSize);
    }

    void ReadStart()
    {
        var back = ScreenBlurContainer.backCamera;
        if (!back) return;
        orignalFovSize = back.Lens;
        isSet = true;
    }

    static void Set(float size)
    {
        var back = ScreenBlurContainer.backCamera;
        if (back) back.Lens = size;
    }
}
