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
        LayoutRebuild.Now(rectTransform);
        return new(SizeOn(Axis.Horizontal), SizeOn(Axis.Vertical));
    }

    /// <summary>Spares a text the layout that measures its width.</summary>
    internal float GetPreferredHeight()
    {
        LayoutRebuild.Now(rectTransform);
        return SizeOn(Axis.Vertical);
    }

    float SizeOn(Axis axis)
    {
        if (!m_ContentSizeFitter) m_ContentSizeFitter = Get<ContentFitter>();
        var fitter = m_ContentSizeFitter;
        var isMinimum = fitter && (axis == Axis.Horizontal ? fitter.Horizontal : fitter.Vertical) == ContentFitter.Fit.Minimum;
        return isMinimum ? LayoutSizes.Min(rectTransform, axis) : LayoutSizes.Preferred(rectTransform, axis);
    }
}
