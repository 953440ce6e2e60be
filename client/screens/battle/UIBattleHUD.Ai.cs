using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

// Decides the turns of all characters that aren't heroes. A character's behaviour tree runs first, but the actions of trees do nothing.
public sealed partial class UIBattleHUD
{
    enum AiStep { Skill = 1, Target, Done }

    const string AI_WAIT_KEY = "EnemeyAiWait";

    /// <summary>The frames that a behaviour tree gets to act. An agent is ticked in every third.</summary>
    const int TreeFrames = 4;

    /// <summary>The seconds that the AI waits before it decides a turn. Read from the tables while 0 or less.</summary>
    float _fAIWaitTime = -1;

    /// <summary>
    /// The seconds for which the round has waited for this turn's command. Stands still while the details of a character are open.
    /// </summary>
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
            // The turn has been decided, or a death has ended it.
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

    /// <summary>Picks a skill that the actor can use in this round: the next one of the list, or a random one.</summary>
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

    /// <summary>
    /// Picks a random character that the skill reaches. A single candidate costs a random number too, a skill on the actor itself doesn't.
    /// </summary>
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
