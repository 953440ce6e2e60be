using System.Collections.Generic;

namespace KZ;

/// <summary>The buffs of one character.</summary>
// Skeleton.Todo: an empty container that keeps nothing.
public sealed class KZBattleBuffContainer(KZCharacterBase? holder)
{
    public KZCharacterBase? holder { get; set; } = holder;

    public void AddBuff(SDBattleBuff row, int layers, KZBattleSkillContext? context) { }

    /// <summary>Adds a copy.</summary>
    public void AddBuff(KZBattleBuff buff) { }

    public void RemoveBuff(KZBattleBuff buff) => RemoveBuff(buff.sBuffId);

    public void RemoveBuff(string buffId) { }

    public void OnTick(float seconds) { }

    public void OnPhaseEvent(KZBuffPhase phase, KZBattleSkillContext? context) { }

    public void OnOppoEvent(KZBuffOppo oppo, KZBattleSkillContext? context) { }

    public void AfterBattleHandle() { }

    public void OnSkillPullOutEvent(bool pulling) { }

    public void OnSkillBackOutEvent(bool backing) { }

    public void OnDeadHandle() { }

    public List<KZBattleBuff> GetExistBuffList() => [];

    public KZBattleBuff? GetExistBuffByID(string id) => null;

    /// <param name="matchType">1 contains the tag, 2 equals it.</param>
    public List<KZBattleBuff> GetBuffListByTag(string? tag, int matchType) => [];
}
