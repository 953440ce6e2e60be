using Engine;

namespace KZ;

/// <summary>Ticks the delayed events once in each frame of the whole run, whether a game state does so too or not.</summary>
public sealed class KZSysEventIndieTicker : ScriptComponent
{
    protected override void CreateStep() => SceneObject.KeepAcrossScenes(this);

    protected override void FrameStep() => KZSysEventMgr.getInstance.TickEventCmd(Time.Delta);
}
