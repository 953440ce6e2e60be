/*
 * Widens a background by fixing its aspect ratio or, without a fitter, by moving its side edges
 * outwards.
 */
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Extends a panel's background under the notch, which the panel itself avoids.</summary>
public sealed class KZBGLayout : ScriptComponent
{
    const float NotchAspect = 2.165333f;

    public void SetOrientationOffset()
    {
        if (!KZScreenAdapter.Adapts || !KZScreenAdapter.isiPhoneX) return;
        var fitter = Get<AspectFitter>();
        var rect = Get<RectTransform>();
        if (fitter) fitter.AspectRatio = NotchAspect;
        else if (rect && rect.AnchorMax.x == 1)
        {
            // Cancels the panel's inset: for insets (56, 0), OffsetMin.x becomes -56 and the right
            // edge stays at 0.
            var (left, right) = KZScreenAdapter.Instance!.NotchInsets;
            rect.OffsetMin = new(-left, rect.OffsetMin.y);
            rect.OffsetMax = new(right, rect.OffsetMax.y);
        }
    }

    protected override void CreateStep() => SetOrientationOffset();
}
