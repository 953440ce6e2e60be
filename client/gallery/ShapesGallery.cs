using System.Collections;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>On a canvas: adapts a panel as the scripts do with their views, and tells what came of it.</summary>
public sealed class ShapesGallery : ScriptComponent
{
    public RectTransform panel = null!;
    public Label facts = null!;

    /// <summary>Drawn at the left edge of the screen, where a desktop has none.</summary>
    public SceneObject notch = null!;

    [Message]
    void Turn()
    {
        Screen.Orientation = Screen.Orientation == ScreenOrientation.LandscapeLeft ? ScreenOrientation.LandscapeRight : ScreenOrientation.LandscapeLeft;
        notch.Transform.LocalScale = new(Screen.Orientation == ScreenOrientation.LandscapeLeft ? 1 : -1, 1, 1);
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

    // The watcher sees the turn in its next frame step.
    IEnumerator TellLater()
    {
        yield return null;
        Tell();
    }

    void Tell() => facts.Text = $"""
        {Screen.Width} × {Screen.Height}, {Screen.Orientation}: {(KZScreenAdapter.isiPhoneX ? "a notch" : KZScreenAdapter.isPad ? "a pad" : "nothing to adapt")}
        The canvas keeps its {(KZGameBooterV2.CanvasMatch == 0 ? "width" : "height")}.
        Insets: left {panel.OffsetMin.x:0.#}, right {0 - panel.OffsetMax.x:0.#}, above and below {panel.OffsetMin.y:0.#}
        """;
}
