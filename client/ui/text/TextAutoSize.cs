using Engine;
using Engine.UI;

/// <summary>Lets a label grow with its text up to a width, and then wraps it.</summary>
public sealed class TextAutoSize : ScriptComponent
{
    public Label? mText;

    /// <summary>The label's own.</summary>
    public ContentFitter? mSizeFitter;

    public float maxWidth;

    /// <summary>Null before the first frame.</summary>
    bool? _isOverMax;

    protected override void StartStep()
    {
        if (mSizeFitter) mSizeFitter.Vertical = ContentFitter.Fit.Preferred;
    }

    protected override void FrameStep()
    {
        if (!mText || !mSizeFitter) return;
        var isOverMax = mText.PreferredWidth > maxWidth;
        if (isOverMax == _isOverMax) return;
        _isOverMax = isOverMax;
        mSizeFitter.Horizontal = isOverMax ? ContentFitter.Fit.Unconstrained : ContentFitter.Fit.Preferred;
        if (isOverMax) mText.RectTransform.SetSize(RectTransform.Axis.Horizontal, maxWidth);
    }
}
