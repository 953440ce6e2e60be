using System;
using System.Collections.Generic;
using static KZ.KZCharacterState;

namespace KZ;

/// <summary>
/// One released skill. Its result is worked out as a whole when it is entered: hits, damage, and the effects of triggers and buffs. After
/// that it is only shown.
/// </summary>
public sealed partial class KZGameBattleSkill
{
    /// <summary>A skill is shown for at least this many seconds.</summary>
    const float ShortestShow = 0.2f;

    /// <summary>All characters that have been targets: a buff or trigger can replace one by another.</summary>
    readonly List<KZCharacterBase> _struck = [];

    KZCharacterBase? _srcCharacter;

    /// <summary>The caster's own copy of the row. A trigger can replace it while the skill is decided.</summary>
    SDBattleSkill? _sdSkill;

    /// <summary>Null before the skill is entered, and when it couldn't be decided.</summary>
    KZGameBattleSkillExpress? _skillExpress;

    /// <summary>The seconds since the skill was entered.</summary>
    float _fSkillDelta;

    /// <summary>Joins the queue of the battle, which runs one skill after the other.</summary>
    public KZGameBattleSkill() => Battle.AppendSkill(this);

    /// <summary>Names the source, the skill and the targets, and collects what happens.</summary>
    public KZBattleSkillContext skillContex { get; set; } = new();

    public bool isEnteredSkill { get; private set; }

    public bool IsShouldFinish => _fSkillDelta > ShortestShow && _skillExpress is null or { IsExprFinished: true };

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    int[] Targets => skillContex.iTargetsId ?? [];

    /// <summary>Decides the skill and begins to show it. Without its caster or its row it ends soon, and nothing happens.</summary>
    public void EnterBattleSkill()
    {
        KZBattleStatus.isSkilling = true;
        isEnteredSkill = true;
        if (!TryDecide()) return;
        _skillExpress = new(_sdSkill!.ExprID, skillContex) { bindSkill = this };
        _skillExpress.OnEnterSkill();
        _srcCharacter!.SetNextStateType(StateType.E_SKILL);
    }

    /// <summary>Works out the result and applies it, without showing anything. False without a caster or its row.</summary>
    internal bool TryDecide()
    {
        _srcCharacter = Battle.GetRoundPlayer(skillContex.iSourceId);
        if (!_srcCharacter)
        {
            Logger.LogBreak("EnterBattleSkill() source character is null");
            return false;
        }
        _sdSkill = _srcCharacter.runData.GetSkillDataByID(skillContex.sSkillId ?? "");
        if (_sdSkill is null)
        {
            Logger.LogBreak("EnterBattleSkill() sdSkill is null");
            return false;
        }

        Decide(_srcCharacter);
        return true;
    }

    public void TickBattleSkill(float dt)
    {
        _fSkillDelta += dt;
        _skillExpress?.OnTickSkill(dt);
        KZBattleStatus.isHasCharacterMoving = true;
    }

    public void ExitBattleSkill()
    {
        _skillExpress?.OnExitSkill();
        _skillExpress = null;
        foreach (var player in Battle.SelfRoundPlayers.Values) player.ShowNewestModel();
        foreach (var player in Battle.EnemyRoundPlayers.Values) player.ShowNewestModel();
        if (_srcCharacter) _srcCharacter.SetNextStateType(StateType.E_IDLE);
        foreach (var character in _struck)
        {
            if (!character) continue;
            if (!character.runData.IsHpDead)
            {
                character.SetNextStateType(StateType.E_IDLE);
                character.SetStateDirty();
            }
            else if (IsTakingPart(character)) Battle.curRound?.SkipDeadShow(character);
        }
        skillContex.isEnd = true;
        skillContex.isStart = false;
        KZBattleStatus.isSkilling = false;
    }

    /// <summary>Whether the character is the caster or a target, and so an actor of the skill's cutscene.</summary>
    internal bool IsTakingPart(KZCharacterBase character) =>
        character.instanceId == skillContex.iSourceId || Array.IndexOf(Targets, character.instanceId) >= 0;
}
