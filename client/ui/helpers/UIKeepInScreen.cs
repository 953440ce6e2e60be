/*
 * Works out each frame where the panel's pivot may lie on the screen, clamps it to that range and
 * moves the panel only if this changes its place. The canvas that gives the scale is sought by
 * name once and kept until it is destroyed or the game ends.
 */
using Engine;
using Engine.UI;

/// <summary>Keeps its panel inside the screen. One that is too large has its upper and right edges there.</summary>
public sealed class UIKeepInScreen : ScriptComponent
{
    static Canvas? _uiCanvas;

    static UIKeepInScreen() => Game.Ended += static () => _uiCanvas = null;

    static float Scale
    {
        get
        {
            if (!_uiCanvas)
            {
                var holder = SceneObject.Find("UICanvas");
                _uiCanvas = holder ? holder.Get<Canvas>() : null;
            }
            return _uiCanvas ? _uiCanvas.ScaleFactor : 1;
        }
    }

    protected override void FrameStep()
    {
        var camera = KZ.EngineUtils.uiCamera;
        if (Transform is not RectTransform { Parent: RectTransform parent } panel) return;
        var room = panel.Rect;
        // At scale 2, a rectangle from x -50 to 50 on a screen 1000 wide lets the pivot range from
        // 100 to 900.
        var low = -Scale * room.Position;
        var high = new Vector2(Screen.Width, Screen.Height) - Scale * (room.Position + room.Size);
        var place = RectTools.ToScreenPoint(camera, panel.Position);
        // Min comes last, so the upper limit wins where the two conflict.
        var kept = Vector2.Min(Vector2.Max(place, low), high);
        if (kept == place || !RectTools.ToLocalPoint(parent, kept, camera, out var local)) return;
        panel.LocalPosition = new(local.x, local.y, panel.LocalPosition.z);
    }
}
