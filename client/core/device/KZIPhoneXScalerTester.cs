using Engine;

namespace KZ;

/// <summary>A tool for trying other insets on a panel; they are fractions of the screen's width.</summary>
public sealed class KZIPhoneXScalerTester : ScriptComponent
{
    public float xLeft = 0.2f, xRight;

    protected override void FrameStep()
    {
        var rect = Get<RectTransform>();
        if (!rect) return;
        rect.OffsetMin = new(xLeft * Screen.Width, 0);
        rect.OffsetMax = new(-xRight * Screen.Width, 0);
    }
}
