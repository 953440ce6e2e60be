using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Fades the image beside it out and in again without end.</summary>
public sealed class KZUIBlinkAnim : ScriptComponent
{
    const float LeastAlpha = 0.4f;

    /// <summary>Seconds from the least to the greatest opacity.</summary>
    public float duration = 1;

    Image? img;
    bool _fadesOut;
    float _delta;

    protected override void CreateStep() => img = Get<Image>();

    protected override void FrameStep()
    {
        if (!img) return;
        if (_delta >= duration) _fadesOut = true;
        else if (_delta <= 0) _fadesOut = false;
        _delta += _fadesOut ? -Time.Delta : Time.Delta;
        var share = duration > 0 ? _delta / duration : 1;
        img.Color = img.Color with { a = Maths.Clamp(share, LeastAlpha, 1) };
    }
}
