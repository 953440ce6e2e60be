using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

// Plays the turns of all who aren't heroes. A character's behaviour tree is asked first, but no tree can act yet.
public sealed partial class UIBattleHUD
{
    enum AiStep { Skill = 1, Target, Done }

    const string AI_WAIT_KEY = "EnemeyAiWait";

    /// <summary>The frames that a behaviour tree gets to act. An agent is ticked in every third.</summary>
    const int TreeFrames = 4;

    /// <summary>The seconds that a turn waits before it is decided. Read from the tables while it isn't positive.</summary>
    float _fAIWaitTime = -1;

    /// <summary>The seconds for which the round has waited for this turn's command, without those with the detail panel open.</summary>
    float _fStateDuration;

    AiStep _nSimpleAIState;

    /// <summary>The character whose behaviour tree runs, and the frame in which it was started.</summary>
    KZCharacterBase? _treeActor;
    int _treeStart;

    void AIOperation(float dt)
    {
        if (!_pCurTurn) return;
        if (_fAIWaitTime <= 0) _fAIWaitTime = SDHelper.GetSDConfigValueFloat(AI_WAIT_KEY);
        if (Battle.curRound is not { curRoundState: RoundState.Action } round)
        {
            // The tree has acted, or a death has broken the turn off.
            FinishTree();
            return;
        }
        if (_pCurTurn.entityType == KZEntityType.MainHero || KZBattleStatus.isOpenedCharacterInfo) return;
        _fStateDuration += dt;
        if (!KZBattleStatus.isAiRunCurRound) BTreeAI(_pCurTurn);
        if (!_treeActor || _fStateDuration < _fAIWaitTime || Time.Frame < _treeStart + TreeFrames || !round.IsTakingCommand) return;
        DecideTurn(round, _pCurTurn);
        FinishTree();
    }

    void BTreeAI(KZCharacterBase actor)
    {
        KZBattleStatus.isAiRunCurRound = true;
        _treeActor = actor;
        _treeStart = Time.Frame;
        actor.RunRoundAI();
    }

    void FinishTree()
    {
        if (_treeActor) _treeActor.FinishRunRoundAI();
        _treeActor = null;
    }

    void DecideTurn(KZGameBattleRound round, KZCharacterBase actor)
    {
        var skill = PickSkill(actor);
        var target = skill is null ? null : PickTarget(actor, skill);
        if (skill is null || !target)
        {
            round.DoPass();
            return;
        }
        _pSkillCtx.sSkillId = skill.ID;
        _pSkillCtx.iTargetsId = [target.instanceId];
        _pSkillCtx.iSourceId = actor.instanceId;
        round.ReleaseSkill(_pSkillCtx);
    }

    /// <summary>One of the skills that can be used in this round: the next in turn, or by one draw of the battle's generator.</summary>
    static SDBattleSkill? PickSkill(KZCharacterBase actor)
    {
        const int InTurn = 1;
        var runData = actor.runData;
        var skills = runData.roundValidSkillList;
        if (skills.Count == 0) return null;
        if (runData.sdCharacter!.SkillAiStrategy != InTurn) return runData.GetSkillDataByID(skills[Draw(skills.Count)]);
        var next = skills.IndexOf(runData.lastReleaseSkillId ?? "") + 1;
        runData.lastReleaseSkillId = skills[next % skills.Count];
        return runData.GetSkillDataByID(runData.lastReleaseSkillId);
    }

    /// <summary>One of those whom the skill reaches, by one draw even when there is only one. The actor itself needs none.</summary>
    static KZCharacterBase? PickTarget(KZCharacterBase actor, SDBattleSkill skill)
    {
        var range = (KZSkillRangeType)skill.SkillTarget;
        if (range == KZSkillRangeType.Self) return actor;
        if (range is not (KZSkillRangeType.Enemy or KZSkillRangeType.Friend or KZSkillRangeType.FriendWithoutSelf)) return null;
        var isLeft = actor.isLeftSide != (range == KZSkillRangeType.Enemy);
        var reached = BattleCells.Ints(skill.TargetPosition);
        List<KZCharacterBase> candidates =
        [
            .. (isLeft ? Battle.SelfRoundPlayers : Battle.EnemyRoundPlayers).Values
                .Where(character => !character.runData.IsHpDead && KZGameBattleHelper.IsSkillValidForTargetpoint(character, reached))
                .Where(character => range != KZSkillRangeType.FriendWithoutSelf || character != actor),
        ];
        return candidates.Count == 0 ? null : candidates[Draw(candidates.Count)];
    }

    static int Draw(int count) => RandomHelper.MTRandomInt(0, count, Battle.sharedRandom);
}
