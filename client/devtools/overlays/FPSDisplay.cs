using Engine;
using Reel;

namespace KZ;

/// <summary>Shows the time of a frame, and the position and field of view of the cutscenes' camera. Draws in debug builds only.</summary>
public sealed class FPSDisplay : ScriptComponent, IGui
{
    /// <summary>How many GUI passes are skipped, until the figures have settled.</summary>
    const int FirstWait = 10;

    /// <summary>The length of a frame in real seconds, smoothed.</summary>
    internal float deltaTime;

    GuiStyle? style;
    Rect rect, rect1;
    int wait = FirstWait;
    DirectorCamera? _pCam;

    void IGui.OnGui()
    {
        if (!AppHelper.isDebugBuild) return;
        if (wait > 0)
        {
            wait--;
            return;
        }
        Gui.Label(rect, $"{deltaTime * 1000:0.0} ms ({1 / deltaTime:0.} fps)", style);
        if (!_pCam) return;
        var place = _pCam.Transform.Position;
        Gui.Label(rect1, $"X{place.x:N2} Y{place.y:N2} Z{place.z:N2}\n FOV{DirectorCamera.fieldOfView:N2}", style);
    }

    protected override void StartStep()
    {
        float height = Screen.Height * 2 / 100;
        rect = new(0, 0, Screen.Width, height);
        rect1 = new(0, 20, Screen.Width, height);
        style = GuiSkin.Label with { FontSize = 18, Color = new(0, 0.9f, 0, 1), Anchor = TextAnchor.UpperRight };
        _pCam = DirectorCamera.current;
        wait = FirstWait;
    }

    protected override void FrameStep() => deltaTime += (Time.RealDelta - deltaTime) * 0.1f;
}
