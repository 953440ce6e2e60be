using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Moves two bars in from the edges of a pad's screen, until what is left between them is 16:9.</summary>
public sealed class PadMask : ScriptComponent
{
    public RectTransform? top, bottom;

    protected override void CreateStep()
    {
        SceneObject.KeepAcrossScenes(Object);
        var inset = KZScreenAdapter.PadInset(Get<CanvasScale>()!);
        if (top) top.AnchoredPosition = new(0, -inset);
        if (bottom) bottom.AnchoredPosition = new(0, inset);
    }
}
