using Engine;

namespace KZ;

/// <summary>Fades the shimmer that an image lays over a screen.</summary>
public sealed class ScreenDistortionEffectController : ImageValueController
{
    static readonly PropertyId s_tintColor = "_TintColor";

    /// <summary>The value that was set last.</summary>
    public float transparency = 1;

    /// <summary>From 0, invisible, to 1.</summary>
    public void SetEffectTransparency(float value)
    {
        if (!_uiMat) return;
        transparency = value;
        _uiMat.SetColor(s_tintColor, _uiMat.GetColor(s_tintColor) with { a = value });
    }
}
