using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Switches a fitter on some frames after it was enabled itself, when what the fitter measures is ready.</summary>
public sealed class UIDelayContentSizeFitter : ScriptComponent
{
    public ContentFitter? fitter;

    /// <summary>With 0 the fitter stays off.</summary>
    public int delayFrame = 1;

    LayoutGroup? layout;
    int _frame;

    protected override void CreateStep()
    {
        if (!fitter) return;
        layout = fitter.Get<LayoutGroup>();
        fitter.Enabled = false;
    }

    protected override void EnableStep() => _frame = delayFrame;

    protected override void FrameStep()
    {
        if (!fitter || _frame <= 0) return;
        _frame--;
        if (_frame > 0) return;
        if (layout)
        {
            layout.SetWidths();
            layout.SetHeights();
        }
        fitter.Enabled = true;
    }

    protected override void DisableStep()
    {
        if (fitter) fitter.Enabled = false;
    }
}
