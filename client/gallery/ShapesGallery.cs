using System.Collections;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Sits on a canvas. Adapts a panel to the screen's shape as the scripts do with their views, and shows the result.</summary>
public sealed class ShapesGallery : ScriptComponent
{
    public RectTransform panel = null!;
    public Label facts = null!;

    /// <summary>The picture of a notch, since a desktop screen has none.</summary>
    public SceneObject notch = null!;

    [Message]
    void Turn()
    {
        var wasLeft = Screen.Orientation == ScreenOrientation.LandscapeLeft;
        Screen.Orientation = wasLeft ? ScreenOrientation.LandscapeRight : ScreenOrientation.LandscapeLeft;
        notch.Transform.LocalScale = new(wasLeft ? -1 : 1, 1, 1);
        Run(TellLater());
    }

    protected override void StartStep()
    {
        Get<CanvasScale>()!.WidthOrHeight = KZGameBooterV2.CanvasMatch;
        KZScreenAdapter.AdjustCameraViewport();
        Get<KZIPhoneXScaler>()!.OnSetIphoneX(panel.Object);
        notch.SetActive(KZScreenAdapter.isiPhoneX);
        Tell();
    }

    // The orientation watcher notices the turn only in its next frame step.
    IEnumerator TellLater()
    {
        yield return null;
        Tell();
    }

    static string Shape => KZScreenAdapter.isiPhoneX ? "a notch" : KZScreenAdapter.isPad ? "a pad" : "nothing to adapt";

    void Tell() => facts.Text = $"""
        {Screen.Width} × {Screen.Height}, {Screen.Orientation}: {Shape}
        The canvas keeps its {(KZGameBooterV2.CanvasMatch == 0 ? "width" : "height")}.
        Insets: left {panel.OffsetMin.x:0.#}, right {0 - panel.OffsetMax.x:0.#}, above and below {panel.OffsetMin.y:0.#}
        """;
}
