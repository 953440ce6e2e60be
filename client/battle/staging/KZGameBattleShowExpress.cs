using System;
using System.Collections.Generic;
using Engine;
using Reel;
using Reel.ActionClips;

namespace KZ;

/// <summary>
/// What a battle shows besides its skills: opening and closing, the camera's turns between the sides, each character's queue of tips, and
/// the status cutscenes in which characters are hit, die, arrive and cheer. One object serves all battles of a run.
/// </summary>
public sealed partial class KZGameBattleShowExpress
{
    readonly Dictionary<int, KZPlayerBattleTips> _mPlayerTips = [];

    /// <summary>The characters' status cutscenes, by instance id and path.</summary>
    readonly Dictionary<(int, string), Cutscene> _mSharedCharsStatus = [];

    /// <summary>Whether no character had a tip to play in this tick.</summary>
    public bool IsPlayedAllTips { get; private set; } = true;

    static KZGameBattleMgr Manager => KZGameBattleMgr.getInstance;

    static SceneObject? EntityRoot => KZEntityMgr.getInstance.GetRoot;

    /// <summary>Starts the opening show.</summary>
    public void OnEnterBattle()
    {
        IsShowingOnFinished = IsShowingOffFinished = false;
        KZBattleStatus.isEnteringBattle = KZBattleStatus.isExitingBattle = false;
        CreateBattleShowReels(true);
    }

    /// <summary>Drops everything that belongs to the battle. Its cutscenes are destroyed with the battle's root object.</summary>
    public void OnExitBattle()
    {
        _mPlayerTips.Clear();
        _mSharedCharsStatus.Clear();
        _waitSdChapterReelList.Clear();
        _lCmds.Clear();
        _tlastType = KZEntityType.None;
        _pLeftRoundTurnRot2 = _pRightRoundTurnRot2 = _pLeftRoundTurnRot4 = _pRightRoundTurnRot4 = null;
        _bIsTurning = false;
        _fMaxHeroExitTime = 0;
        _nMaxHeroExitCount = 0;
        IsPlayedAllTips = true;
    }

    public void OnTickShowExpress()
    {
        ExecShowCmd();
        ExecTipCmds();
    }

    /// <summary>Queues a tip on the character whose id the parameter has, and returns the tip's id; 0 when there is no such tip.</summary>
    public int TryFireTips(string eventId, KZGameEffectParameter parameter, bool isUsingEffect)
    {
        // In a list of tips, "0" means no tip.
        if (SDHelper.GetSDIsZeroString(eventId) || SDTipEvent.GetElement(eventId).OrLog(eventId) is not { } row) return 0;
        if (parameter.SourceInstID == 0) parameter.SourceInstID = 1;
        if (!_mPlayerTips.TryGetValue(parameter.SourceInstID, out var queue))
            _mPlayerTips[parameter.SourceInstID] = queue = new() { PlayerInstID = parameter.SourceInstID };
        var tip = new KZBattleTipNode
        {
            EventTipID = eventId,
            EffectPara = parameter,
            TipType = int.TryParse(row.PlayType, out int type) ? type : -1,
        };
        queue.AddNewNode(tip);
        return tip.TipSharedHintInstID;
    }

    /// <summary>Removes a tip, whether it is playing or waiting.</summary>
    internal void CancelTip(int instanceId, int tipId)
    {
        if (_mPlayerTips.TryGetValue(instanceId, out var queue)) queue.RemoveNode(tipId);
        KZGameEffectMgr.getInstance.GetEffectInst(tipId)?.NotifyEffectDone();
    }

    public bool HasWaitTips(int instanceId) => _mPlayerTips.TryGetValue(instanceId, out var queue) && queue.PendingCount > 0;

    /// <summary>Lets each character's queue play on.</summary>
    public void ExecTipCmds()
    {
        IsPlayedAllTips = true;
        foreach (var queue in _mPlayerTips.Values)
            if (queue.PlayNode()) IsPlayedAllTips = false;
    }

    public void HandleDeadTips(KZCharacterBase character) { }

    /// <summary>
    /// Returns the character's status cutscene, which has the sections for its death, its reaction to a hit and so on. A battle creates it
    /// once for each character. Null, and logged, without a template.
    /// </summary>
    /// <param name="section">Ignored.</param>
    public Cutscene? CreateCharacterStatus(KZCharacterBase character, Section? section = null) =>
        CreateCharacterStatus(character.instanceId, StatusPath(character), character.Name, character.Object);

    /// <inheritdoc cref="CreateCharacterStatus(KZCharacterBase, Section)"/>
    /// <param name="section">Played at once.</param>
    public Cutscene? CreateCharacterStatus(int instanceId, string path, string name, SceneObject actor, Section? section = null)
    {
        var key = (instanceId, path);
        var status = _mSharedCharsStatus.GetValueOrDefault(key);
        if (!status)
        {
            status = StagedReel.Create(path, EntityRoot, $"{name}_STATUS");
            if (!status) return null;
            _mSharedCharsStatus[key] = status;
            status.SetGroupActorOfName("self", actor);
        }
        if (section is not null) StagedReel.Play(status, section.name, status.defaultWrapMode, out _, static () => { });
        return status;
    }

    /// <summary>Plays a section of the character's status cutscene, unless that is already playing in this mode.</summary>
    /// <param name="force">Plays the section in any case.</param>
    /// <param name="endTime">Where the section ends on the cutscene's timeline. Keeps its value unless the section starts.</param>
    /// <param name="callback">Called when the play stops.</param>
    public Cutscene? TryPlayStatusSection(
        KZCharacterBase character, Section section, WrapMode mode, ref float endTime, Action? callback, bool force)
    {
        var status = CreateCharacterStatus(character);
        if (status && !force && status.isActive && !status.isPaused && status.playingWrapMode == mode) return status;
        if (status) status.RewindNoUndo();
        // Never null, because the cutscene would then call the callback of its last play, which may be that of a death.
        StagedReel.Play(status, section.name, mode, out endTime, callback ?? (static () => { }));
        return status;
    }

    /// <summary>Stops the character's status cutscene if it is playing in this mode.</summary>
    public void TryStopSection(KZCharacterBase character, Section section, WrapMode mode)
    {
        var status = _mSharedCharsStatus.GetValueOrDefault((character.instanceId, StatusPath(character)));
        if (status && status.isActive && !status.isPaused && status.playingWrapMode == mode) status.Stop();
    }

    /// <summary>Stops the character's status cutscene, whose callback is then called.</summary>
    internal void StopStatus(KZCharacterBase character)
    {
        var status = _mSharedCharsStatus.GetValueOrDefault((character.instanceId, StatusPath(character)));
        if (status && status.isActive) status.Stop(Cutscene.StopMode.Hold);
    }

    static string StatusPath(KZCharacterBase character) => character.runData.sdCharModel?.StdStatusReelPrefab ?? "";

    /// <summary>Handles the actor events that don't belong to a skill.</summary>
    public void OnReelActorEvent(ActorEventType type, string? param, KZCharacterBase? holder, bool isSrc)
    {
        switch (type)
        {
            case ActorEventType.BATTLE_HUD_SHOW or ActorEventType.BATTLE_HUD_HIDE:
                KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_HUD_OP, new()
                {
                    intParam1 = type == ActorEventType.BATTLE_HUD_SHOW ? 1 : 0,
                    strParam1 = param ?? "",
                });
                break;
            case ActorEventType.DissolvingChar when holder:
                var shaders = holder.GetShaderFinderComponent();
                if (shaders) shaders.StartDissovling();
                break;
            case ActorEventType.PlayUIEffectTrigger:
                KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(param ?? "", null);
                break;
            case ActorEventType.LockHeroSet:
                KZCameraManager.getInstance.m_bIsPauseFollow = param == "1";
                break;
            case ActorEventType.DismissUIEffectTrigger:
                if (KZGameEffectMgr.getInstance.LivedUIEffects.Remove(param ?? "", out var effect)) SceneObject.Destroy(effect);
                break;
            case ActorEventType.HeroBattleExitShow when holder:
                ExitHero(holder);
                break;
        }
    }
}
