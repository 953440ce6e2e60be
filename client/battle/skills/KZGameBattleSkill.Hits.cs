/*
 * Settles a whole skill in one pass. Decide runs the self trigger, the pre-triggers and the
 * release procedures, then _CheckHitAndProcessSkill rolls every stroke on each target still in the
 * battle. A stroke that lands goes through _ProcessSkillHit, which takes damage from
 * _ProcessDamage, lets triggers and buffs scale it, and has _ProcessHp apply it. The steps share
 * skillContex, whose targetIndex marks the current target, and _sdSkill, which can be swapped
 * between steps. Strokes, tips and struck characters are collected for the later show.
 */
using System;
using System.Collections.Generic;
using static KZ.KZCharacterState;

namespace KZ;

// Works out what a skill does. The steps draw random numbers, so their order decides the result.
public sealed partial class KZGameBattleSkill
{
    public struct DamageValue
    {
        /// <summary>
        /// Stays a float so that the ratios apply before the fraction is cut off.
        /// </summary>
        public float fDamage;
        public bool bCrit;
    }

    /// <summary>The result of one stroke on one target. The damage includes what the shield absorbs.</summary>
    internal readonly record struct Stroke(KZCharacterBase Target, KZSkillHitType Type, int Damage);

    readonly List<Stroke> _hits = [];

    /// <summary>All strokes in their order.</summary>
    internal IReadOnlyList<Stroke> Hits => _hits;

    /// <summary>
    /// Needs _srcCharacter and _sdSkill, which TryDecide sets just before the call.
    /// </summary>
    void Decide(KZCharacterBase source)
    {
        source.runData.ReSetWaitBattlePosition();
        // Targets are collected before any trigger runs, so ExitBattleSkill also resets those that
        // are replaced later.
        foreach (int id in Targets)
        {
            var target = Battle.GetRoundPlayer(id);
            if (!target) continue;
            target.runData.ReSetWaitBattlePosition();
            _struck.Add(target);
        }

        _ProcessTrigger(_sdSkill!.SelfTriggerID, source);
        // The count is fixed before the triggers run. If they shorten the target list, TargetAt
        // returns null for the missing places.
        int count = Targets.Length;
        for (int i = 0; i < count; i++)
        {
            var target = TargetAt(i);
            if (target) _ProcessTrigger(_sdSkill.PreTriggerID, target);
        }
        source.buffContainer.OnPhaseEvent(KZBuffPhase.PreTrigger, skillContex);
        for (int i = 0; i < count; i++)
        {
            var target = TargetAt(i);
            if (!target) continue;
            KZBattleProcedures.Release(skillContex, source, target);
            _HandleSkillDataChangeReturn();
        }
        _CheckHitAndProcessSkill(source);
    }

    /// <summary>Makes a target the context's current one. Null when it has left the battle.</summary>
    KZCharacterBase? TargetAt(int index)
    {
        if (index >= Targets.Length) return null;
        skillContex.targetIndex = index;
        return Battle.GetRoundPlayer(Targets[index]);
    }

    void _ProcessTrigger(string triggers, KZCharacterBase target)
    {
        // The ids come from the cell that was passed in, so a row swapped by the first trigger
        // doesn't alter which triggers follow.
        foreach (string id in BattleCells.Ids(triggers))
        {
            KZBattleTrigger.ProcessTrigger(id, _srcCharacter, target, skillContex, multiplier: 1);
            _HandleSkillDataChangeReturn();
        }
    }

    /// <summary>If a trigger has changed the skill's row, the skill goes on with the changed one.</summary>
    void _HandleSkillDataChangeReturn()
    {
        if (skillContex.changedSkillData is not { } changed) return;
        _sdSkill = changed;
        skillContex.sSkillId = changed.ID;
        skillContex.changedSkillData = null;
    }

    void _CheckHitAndProcessSkill(KZCharacterBase source)
    {
        int count = Targets.Length;
        for (int i = 0; i < count; i++)
        {
            var target = TargetAt(i);
            if (!target) continue;
            // HitCounts is read again before each stroke. If a trigger swaps in a row with 1
            // instead of 3 during the first stroke, the loop ends after that stroke.
            for (int hit = 0; hit < _sdSkill!.HitCounts; hit++)
            {
                if (!KZGameBattleFormula.HitSkillAccurateFormula(source, target, _sdSkill, skillContex))
                {
                    _missTargetList.Enqueue(target);
                    _hits.Add(new(target, KZSkillHitType.Miss, 0));
                    continue;
                }
                _ProcessSkillHit(source, target, i);
                target.SetNextStateType(StateType.E_SKILL);
            }
        }
    }

    void _ProcessSkillHit(KZCharacterBase source, KZCharacterBase target, int index)
    {
        int chosen = Targets[index];
        skillContex.targetIndex = index;
        target.buffContainer.OnOppoEvent(KZBuffOppo.BeAttacked, skillContex);
        // The ability TargetChange can have made another character the target.
        var other = Targets[index] == chosen ? null : Battle.GetRoundPlayer(Targets[index]);
        if (other)
        {
            target = other;
            if (!_struck.Contains(other)) _struck.Add(other);
        }

        // Read before damage and triggers, so a death from any step below is told, but a later
        // stroke on a dead target doesn't tell it again.
        bool wasAlive = !target.runData.IsHpDead;
        var damage = _ProcessDamage(source, target);
        _ProcessTrigger(_sdSkill!.TriggerID, target);
        source.buffContainer.OnPhaseEvent(KZBuffPhase.Trigger, skillContex);
        // Applied only now because the triggers and buffs above can change the ratios. Ratios of
        // 1.5 and 0.5 turn 200 into 150; a negative ratio counts as 0.
        damage.fDamage = Math.Max(skillContex.shootDamageRatio, 0) * Math.Max(skillContex.sufferDamageRatio, 0) * damage.fDamage;
        _ProcessHp(source, target, damage);
        _ProcessTrigger(_sdSkill.AfterDamageTriggerID, target);
        target.buffContainer.OnPhaseEvent(KZBuffPhase.AfterDamageTrigger, skillContex);
        KZBattleProcedures.Hit(skillContex, source, target);
        _HandleSkillDataChangeReturn();
        if (wasAlive && target.runData.IsHpDead) Battle.curRound?.TellDeath(target, skillContex);
        Battle.battleShowExpress.HandleDeadTips(target);
    }

    /// <summary>
    /// bCrit belongs to this stroke, the tag to the skill: after a critical and then a normal
    /// stroke, bCrit is false but the tag stays Crit.
    /// </summary>
    DamageValue _ProcessDamage(KZCharacterBase source, KZCharacterBase target)
    {
        float damage = KZGameBattleFormula.CalculateSkillDamageFormula(source, target, _sdSkill!, skillContex);
        if (KZGameBattleFormula.HitCritAccurateFormula(source, target, _sdSkill!, skillContex))
        {
            skillContex.skillHitTag = KZSkillHitType.Crit;
            return new() { fDamage = KZGameBattleFormula.CalculateCritDamageFormula(source, damage, _sdSkill!, skillContex), bCrit = true };
        }
        // One critical hit makes the whole skill look critical.
        if (skillContex.skillHitTag != KZSkillHitType.Crit) skillContex.skillHitTag = KZSkillHitType.Hit;
        return new() { fDamage = KZGameBattleFormula.CalculateNormalDamageFormula(target, damage, skillContex, calcType: 0) };
    }

    void _ProcessHp(KZCharacterBase source, KZCharacterBase target, DamageValue damage)
    {
        var data = target.runData;
        int hp = data.iCurHp, shield = data.blockHp, change = 0;
        // Recorded even at zero damage. The cast drops the fraction, so 12.9 becomes 12.
        _hits.Add(new(target, damage.bCrit ? KZSkillHitType.Crit : KZSkillHitType.Hit, (int)damage.fDamage));
        if (!Utils.IsFloatZero(damage.fDamage))
        {
            change = data.ReduceHp(damage.fDamage, skillContex);
            skillContex.AddDamage(target, change);
            source.buffContainer.OnOppoEvent(KZBuffOppo.Attack, skillContex);
            // Counts lost health only, not what the shield took.
            source.runData.AddAnalysis(KZAnalysisType._ANALYSIS_HURT, hp - data.iCurHp);
            if (hp > 0 && data.IsHpDead)
            {
                // Any other type counts as a boss.
                const int CommonEnemy = 1;
                source.runData.AddAnalysis(
                    target.SDData.Type == CommonEnemy ? KZAnalysisType._ANALYSIS_KILL_ENEMY : KZAnalysisType._ANALYSIS_KILL_BOSS, 1);
            }
        }

        if (!Utils.IsFloatZero(_sdSkill!.AtkMod))
        {
            // If the shield takes 30 and health changes by -20, two tips show 30 and 20. A fully
            // absorbed stroke gives only the shield tip, and one that changes nothing gives a tip
            // of 0.
            int blocked = shield - data.blockHp;
            if (blocked > 0) _hpTips.Add(new(target, HpTipKind.Shield, blocked));
            if (blocked <= 0 || change < 0) _hpTips.Add(new(target, damage.bCrit ? HpTipKind.Critical : HpTipKind.Normal, -change));
        }
        // A stroke that the shield absorbs whole leaves change at 0 and raises no event.
        if (Math.Abs(change) >= 1) target.buffContainer.OnOppoEvent(KZBuffOppo.BeDirectHurt, skillContex);
    }
}
