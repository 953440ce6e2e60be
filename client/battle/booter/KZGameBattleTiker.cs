using Engine;

namespace KZ;

/// <summary>Ticks a battle that the scripts have started. A component of the battle's root object, and destroyed with it.</summary>
public sealed class KZGameBattleTiker : SingletonMono<KZGameBattleTiker>
{
    /// <summary>Doesn't register as the instance: the ticker of an ended battle may still exist when the next one starts.</summary>
    protected override void CreateStep() => KZEntityMgr.getInstance.ClearLuaBattleRemainsData();

    protected override void FrameStep()
    {
        float dt = Time.Delta;
        UIManager.getInstance.TickUIMgr(dt);
        if (HasEnded) return;
        KZSysEventMgr.getInstance.TickEventCmd(dt);
        if (HasEnded) return;
        KZGameBattleMgr.getInstance.OnTickBattle(dt);
        if (HasEnded) return;
        KZEntityMgr.getInstance.TickObjects(dt);
        KZGameEffectMgr.getInstance.TickEffectInsts(dt);
        KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(dt);
    }

    /// <summary>The battle's root is lost when its scene is replaced. After a regular end this changes nothing.</summary>
    protected override void OnClear() => KZGameBattleMgr.getInstance.OnRootLost(Object);

    /// <summary>Any of the calls can end the battle, which switches its root off, and even start the next one.</summary>
    bool HasEnded => !ActiveAndEnabled;
}
