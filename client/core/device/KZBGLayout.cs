using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Lets the background of a panel reach under the notch from which the panel keeps away.</summary>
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
            var (left, right) = KZScreenAdapter.Instance!.NotchInsets;
            (rect.OffsetMin, rect.OffsetMax) = (new(-left, rect.OffsetMin.y), new(right, rect.OffsetMax.y));
        }
    }

    protected override void CreateStep() => SetOrientationOffset();
}
