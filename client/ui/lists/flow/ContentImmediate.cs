using Engine;
using Engine.UI;
using static Engine.RectTransform;

namespace GameUI;

/// <summary>Measures the content of its object at once, without waiting for the frame's layout.</summary>
public sealed class ContentImmediate : ScriptComponent
{
    ContentFitter? m_ContentSizeFitter;

    RectTransform rectTransform => (RectTransform)Transform;

    /// <summary>The size that the <see cref="ContentFitter"/> beside it would give, with the preferred size where it sets none.</summary>
    public Vector2 GetPreferredSize()
    {
        if (!m_ContentSizeFitter) m_ContentSizeFitter = Get<ContentFitter>();
        LayoutRebuild.Now(rectTransform);
        var fitter = m_ContentSizeFitter;
        return new(
            SizeOn(Axis.Horizontal, fitter ? fitter.Horizontal : default),
            SizeOn(Axis.Vertical, fitter ? fitter.Vertical : default));
    }

    float SizeOn(Axis axis, ContentFitter.Fit fit) =>
        fit == ContentFitter.Fit.Minimum ? LayoutSizes.Min(rectTransform, axis) : LayoutSizes.Preferred(rectTransform, axis);
}
