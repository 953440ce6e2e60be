using Engine;

namespace KZ;

/// <summary>Ticks the delayed events once a frame for the whole run, in addition to any game state that ticks them.</summary>
public sealed class KZSysEventIndieTicker : ScriptComponent
{
    protected override void CreateStep() => SceneObject.KeepAcrossScenes(this);

    protected override void FrameStep() => KZSysEventMgr.getInstance.TickEventCmd(Time.Delta);
}
