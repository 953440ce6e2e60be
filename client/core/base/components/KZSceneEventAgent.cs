using Engine;

namespace KZ;

/// <summary>Base of the components through which a scene reacts to the start or end of a battle.</summary>
public class KZSceneEventAgent : ScriptComponent
{
    public KZSceneEventType evtType;

    public virtual void Do() { }

    protected override void CreateStep() => KZSceneEventMgr.getInstance.RegAgent(this);

    protected override void DestroyStep() => KZSceneEventMgr.getInstance.UnRegAgent(this);
}
