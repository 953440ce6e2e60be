/*
 * Compares the screen's orientation with the last one seen on each frame, and passes a change to
 * KZIphoneXMgr, whose registered scalers then set their panels' insets again.
 */
using Engine;

namespace KZ;

/// <summary>Notices when the device is turned.</summary>
public sealed class KZDeviceOrientationWatcher : ScriptComponent
{
    ScreenOrientation _curOrientation;

    protected override void CreateStep() => _curOrientation = Screen.Orientation;

    protected override void FrameStep()
    {
        if (Screen.Orientation == _curOrientation) return;
        _curOrientation = Screen.Orientation;
        Log.Line($"Change newOrientation-{_curOrientation}");
        KZIphoneXMgr.getInstance.OnChangeOrientation(_curOrientation);
    }
}
