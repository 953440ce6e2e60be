using System.Collections.Generic;
using Engine;
using Engine.UI;
using static KZ.UIBarStatusType;

namespace KZ;

// The three commands of a hero's turn: use a skill, change places, pass. The bars show the possible targets.
public sealed partial class UIBattleHUD
{
    enum SkillState { Skill, Switch }

    /// <summary>Says for a moment why a tap on a character did nothing. Has a label named "Text".</summary>
    public SceneObject tapTip = null!;

    SkillState _nSkillState;

    /// <summary>The button of the chosen skill; -1 for none.</summary>
    int _iSelectSkillIdx = -1;

    SDBattleSkill? _pSDSkill;

    /// <summary>What the round gets with a skill. Each turn has a new one.</summary>
    KZBattleSkillContext _pSkillCtx = new();

    /// <summary>Whether a skill was released in this turn, and whether a change of places was ordered.</summary>
    bool _bIsSkillReleased, _bIsDoSwitch;

    [Message] public void OnButtonSkill0() => HeroSelectSkill(0);
    [Message] public void OnButtonSkill1() => HeroSelectSkill(1);
    [Message] public void OnButtonSkill2() => HeroSelectSkill(2);
    [Message] public void OnButtonSkill3() => HeroSelectSkill(3);
    [Message] public void OnButtonSwitch() => OnSelectSwitchPos();

    bool CheckValidOP() => !KZBattleStatus.isSkilling && Battle.curRound is { IsTakingCommand: true } round && IsShown(round);

    void HeroSelectSkill(int idx)
    {
        if (!CheckValidOP()) return;
        _nSkillState = SkillState.Skill;
        if (!_pCurTurn || !_pCurTurn.isLeftSide || _pCurTurn.entityType == KZEntityType.Monster || idx >= _lSkillList.Count) return;
        _iSelectSkillIdx = idx;
        switchTip.SetActive(false);
        Battle.SetCurTurnCharacter(_pCurTurn);
        OnSelectSkill(_lSkillList[idx], idx);
    }

    void OnSelectSkill(SDBattleSkill skill, int idx)
    {
        if (_pSkillCtx is { isStart: true, isEnd: false } || !_pCurTurn) return;
        _pSkillCtx.sSkillId = skill.ID;
        _pSDSkill = skill;
        if (!_mSkillsStates.TryGetValue(skill.ID, out var block))
        {
            SetSkillInfo(skill, false, null, SkillBlock.None);
            return;
        }
        MarkSkillCell(SkillCells[idx]);
        SetSkillInfo(skill, true, _pCurTurn, block);
        if (block != SkillBlock.None)
        {
            ClearTargets();
            return;
        }
        Logger.LogLineChannel(LoggerChannel.Battle, "Select skill {0}", skill.ID);
        MarkTargets((KZSkillRangeType)skill.SkillTarget, _pCurTurn);
        Battle.SetSkillTargetStatus(skill, _pCurTurn);
    }

    /// <summary>Lets the bars of possible targets answer taps. Only heroes choose a skill here.</summary>
    void MarkTargets(KZSkillRangeType range, KZCharacterBase actor)
    {
        if (range is < KZSkillRangeType.Enemy or > KZSkillRangeType.FriendWithoutSelf) return;
        var friends = Battle.SelfRoundPlayers;
        if (range == KZSkillRangeType.FriendWithoutSelf)
        {
            friends = Battle.GetCopySelfRoundPlayers();
            friends.Remove(actor.instanceId);
            // A skill that was chosen before may have marked the actor.
            DoSetPlayerStatus(actor, STATUS_ONLY_HP | STATUS_SELFTURN);
        }
        var isAtFriends = range is KZSkillRangeType.Friend or KZSkillRangeType.FriendWithoutSelf;
        SetPlayersHpBarStatus(Battle.EnemyRoundPlayers, range == KZSkillRangeType.Enemy ? STATUS_RED_WAIT : STATUS_ONLY_HP);
        SetPlayersHpBarStatus(friends, isAtFriends ? STATUS_GREEN_WAIT : STATUS_ONLY_HP);
        if (range == KZSkillRangeType.Self) DoSetPlayerStatus(actor, STATUS_GREEN_WAIT);
    }

    /// <param name="waitSetStatus">The status to set. A mark for targets only goes to characters that the chosen skill reaches.</param>
    void SetPlayersHpBarStatus(OrderedDictionary<int, KZCharacterBase> characters, UIBarStatusType waitSetStatus)
    {
        const int Area = 1;
        const UIBarStatusType Wait = STATUS_RED_WAIT | STATUS_GREEN_WAIT;
        var reached = _pSDSkill is null ? [] : BattleCells.Ints(_pSDSkill.TargetPosition);
        var places = 0;
        foreach (var character in characters.Values)
        {
            if (character.GetCurStateType >= (int)KZCharacterState.StateType.E_DIEING) continue;
            var status = waitSetStatus;
            var isTargetMark = (status & Wait) != 0 && _pSDSkill is not null;
            if (isTargetMark && !KZGameBattleHelper.IsSkillValidForTargetpoint(character, reached)) status = STATUS_ONLY_HP;
            if ((status & Wait) != 0) places |= PlacesOf(character);
            if (status == STATUS_ONLY_HP && character == _pCurTurn) status |= STATUS_SELFTURN;
            DoSetPlayerStatus(character, status);
        }
        if (_pSDSkill?.AoeTag == Area && places != 0) LinkArea(characters, places);
    }

    /// <summary>Tells each bar of an area whether the next place belongs to it too.</summary>
    /// <param name="places">A bit for each place in the area.</param>
    void LinkArea(OrderedDictionary<int, KZCharacterBase> characters, int places)
    {
        foreach (var character in characters.Values)
        {
            var first = (int)character.runData.battleStandPos;
            var next = first + character.runData.iBulk;
            var isLinked = (places >> first & 1) != 0 && (places >> next & 1) != 0;
            if (!isLinked || !_mHpBarPlayerMap.TryGetValue(character.instanceId, out var bar)) continue;
            var status = bar.LastStatus | (character.isLeftSide ? STATUS_LEFT_AOE_TAG : STATUS_RIGHT_AOE_TAG);
            if (character.entityType == _pCurTurn!.entityType) status |= STATUS_ALLIANCE;
            DoSetPlayerStatus(character, status);
        }
    }

    /// <summary>A bit for each place that the character fills.</summary>
    static int PlacesOf(KZCharacterBase character) => (character.runData.iBulk == 2 ? 3 : 1) << (int)character.runData.battleStandPos;

    /// <summary>Shows why a tap on a character did nothing.</summary>
    /// <param name="reason">The key of the text. Null when the character isn't a target for the chosen command.</param>
    void TellWhyNot(string? reason)
    {
        if (!CheckValidOP() || !_pCurTurn || !_pCurTurn.isLeftSide) return;
        tapTip.Transform.Find("Text")!.Get<Label>()!.Text = LocalizationHelper.GetLocalDict(reason ?? WhyNoTarget());
        EngineUtils.Restart(tapTip);
    }

    /// <summary>The key of the text that says why the tapped character isn't a target.</summary>
    string WhyNoTarget()
    {
        if (_nSkillState == SkillState.Switch) return "BATTLE_TAP_SWITCH";
        if (_pSDSkill is null) return "BATTLE_TAP_NO_SKILL";
        if (_mSkillsStates.GetValueOrDefault(_pSDSkill.ID) != SkillBlock.None) return "BATTLE_TAP_BLOCKED";
        return "BATTLE_TAP_SKILL";
    }

    void OnSelectPlayer(int InstIdSender)
    {
        if (!CheckValidOP()) return;
        if (_nSkillState == SkillState.Switch) DoSwitch(InstIdSender);
        else if (!TryReleaseAt(InstIdSender)) return;
        DisableSkillButtons();
    }

    bool TryReleaseAt(int instId)
    {
        if (!_pCurTurn || _pSDSkill is null || (_pCurTurn.isLeftSide && _iSelectSkillIdx < 0)) return false;
        if (!_mSkillsStates.TryGetValue(_pSDSkill.ID, out var block) || block != SkillBlock.None) return false;
        var target = Battle.GetRoundPlayer(instId);
        if (!target || !_mHpBarPlayerMap.ContainsKey(instId)) return false;
        var isFriend = target.entityType == _pCurTurn.entityType;
        var isFitting = (KZSkillRangeType)_pSDSkill.SkillTarget switch
        {
            KZSkillRangeType.Enemy => !isFriend,
            KZSkillRangeType.Friend => isFriend,
            KZSkillRangeType.Self => target == _pCurTurn,
            _ => true,
        };
        if (!isFitting) return false;

        _pSkillCtx.iTargetsId = [instId];
        Logger.LogLineChannel(LoggerChannel.Battle, "On select user{0}", instId);
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_RELEASE_SKILL);
        ResetAllBarStatus();
        DoSetPlayerStatus(target, isFriend ? STATUS_GREEN_MARK : STATUS_RED_MARK);
        DoReleaseSkill();
        return true;
    }

    void DoReleaseSkill()
    {
        if (_bIsSkillReleased || !_pCurTurn) return;
        _pSkillCtx.iSourceId = _pCurTurn.instanceId;
        _bIsSkillReleased = Battle.curRound!.ReleaseSkill(_pSkillCtx);
    }

    void OnSelectSwitchPos()
    {
        if (!CheckValidOP() || !_pCurTurn || _pCurTurn.entityType != KZEntityType.MainHero) return;
        if (buffDetails.Object.Active) buffDetails.OnClickCloseButton();
        switchTip.SetActive(true);
        SetSkillInfo(null, false, null, SkillBlock.None);
        _nSkillState = SkillState.Switch;
        ResetAllBarStatus();
        DoSetPlayerStatus(_pCurTurn, STATUS_SELF_PASS_TURN);
        var (front, back) = MoveRangeOf(_pCurTurn);
        for (var i = 1; i <= front; i++) MarkPlace(-i, STATUS_MOVE_FRONT);
        for (var i = 1; i <= back; i++) MarkPlace(i, STATUS_MOVE_BACK);
        UnmarkSkillCell();
    }

    /// <summary>How many places the character may move forward and back.</summary>
    static (int Front, int Back) MoveRangeOf(KZCharacterBase character) => BattleCells.Ints(character.runData.sdCharacter!.MoveRange) switch
    {
        [] => (3, 1),
        [var both] => (both, both),
        [var front, var back, ..] => (front, back),
    };

    void MarkPlace(int offset, UIBarStatusType status)
    {
        var character = Battle.GetRoundPlayer(_pCurTurn!.runData.battleStandPos + offset, _pCurTurn.isLeftSide, isContainBulk: false);
        if (character) DoSetPlayerStatus(character, status);
    }

    void DoSwitch(int instId)
    {
        var target = Battle.GetRoundPlayer(instId);
        if (_bIsDoSwitch || !target || !Battle.curRound!.DoSwitchPos(target)) return;
        _bIsDoSwitch = true;
        switchTip.SetActive(false);
        ResetAllBarStatus();
    }

    /// <summary>Returns to the choice of a skill, with none chosen.</summary>
    void ClearSkillState()
    {
        _iSelectSkillIdx = -1;
        _nSkillState = SkillState.Skill;
        _pSDSkill = null;
        SetSkillInfo(null, false, null, SkillBlock.None);
        ResetAllBarStatus();
        Battle.SetCurTurnCharacter(_pCurTurn);
        UnmarkSkillCell();
        switchTip.SetActive(false);
    }

    void ResetAllBarStatus()
    {
        ClearTargets();
        Battle.SetCurTurnCharacter(null);
    }

    /// <summary>Takes the marks of possible targets off the bars and the ground.</summary>
    void ClearTargets()
    {
        SetPlayersHpBarStatus(Battle.EnemyRoundPlayers, STATUS_ONLY_HP);
        SetPlayersHpBarStatus(Battle.SelfRoundPlayers, STATUS_ONLY_HP);
        Battle.ClearSkillTargetStatus();
    }

    void OnPassRound(KZSysEventCtx? ctx)
    {
        switchTip.SetActive(false);
        ResetAllBarStatus();
        DisableSkillButtons();
    }
}
