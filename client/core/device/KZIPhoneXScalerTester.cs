using Engine;

namespace KZ;

/// <summary>For trying a panel with other insets, as shares of the screen's width.</summary>
public sealed class KZIPhoneXScalerTester : ScriptComponent
{
    public float xLeft = 0.2f, xRight;

    protected override void FrameStep()
    {
        var rect = Get<RectTransform>();
        if (rect) (rect.OffsetMin, rect.OffsetMax) = (new(xLeft * Screen.Width, 0), new(-xRight * Screen.Width, 0));
    }
}
