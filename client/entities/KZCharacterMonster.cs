using Engine;

namespace KZ;

/// <summary>
/// An enemy: a monster of a battle, or the level boss. In wave mode it stands in a level, where the hero can challenge it.
/// </summary>
public sealed class KZCharacterMonster : KZCharacterBase
{
    const int TicksBetweenChecks = 11;

    int tickCnt;
    bool _bIsWaveData;

    public override KZEntityType entityType => KZEntityType.Monster;

    public SDMonsterWave? WaveData { get; private set; }

    /// <summary>In wave mode, whether the hero can challenge it.</summary>
    public bool IsHeroNear { get; private set; }

    /// <summary>Switches the wave mode on.</summary>
    public void InitMonsterWithWave(SDMonsterWave wave)
    {
        WaveData = wave;
        _bIsWaveData = true;
        KZCtrlAdaptor.getInstance.onTriggerAction += GoBattle;
    }

    /// <summary>Switches the wave mode off. The row becomes <see cref="KZCharacterBase.SDData"/>.</summary>
    public void InitMonsterWithData(SDCharacter row)
    {
        SDData = row;
        _bIsWaveData = false;
    }

    public override void Tick(float dt)
    {
        base.Tick(dt);
        if (!_bIsWaveData || ++tickCnt < TicksBetweenChecks) return;
        tickCnt = 0;
        CheckHero();
    }

    /// <summary>Notes whether the main hero is within the wave's warning radius, whatever its depth.</summary>
    public void CheckHero()
    {
        var hero = KZEntityMgr.getInstance.GetHero();
        if (!hero || WaveData is null) return;
        var apart = hero.Transform.Position - Transform.Position;
        IsHeroNear = new Vector2(apart.x, apart.y).Length <= WaveData.WarnRadius;
    }

    /// <summary>Starts the battle and removes the monster, if the hero was near at the last check.</summary>
    public void GoBattle()
    {
        if (!IsHeroNear) return;
        if (GameStateMgr.instance) GameStateMgr.instance.SetNextState(GameStateId.Battle, force: false);
        DoRemoveMe(isDestroy: true);
        IsHeroNear = false;
    }

    protected override void OnStart() => Logger.LogLine("Create a Monster");

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        KZCtrlAdaptor.getInstance.onTriggerAction -= GoBattle;
    }
}
