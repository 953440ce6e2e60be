using System.Collections.Generic;
using Engine;
using Reel;
using static KZ.KZCharacterState;

namespace KZ;

// When a character has died, its death is shown; then it leaves the battle, and the others close ranks.
public sealed partial class KZGameBattleRound
{
    /// <summary>The dead that haven't left the battle yet.</summary>
    readonly List<KZCharacterBase> _dieingList = [];

    /// <summary>Only used while <see cref="CheckDeadPlayers"/> filters the turn list.</summary>
    List<KZCharacterBase> _aliveList = [];

    /// <summary>The instance ids of the characters whose death has been shown.</summary>
    readonly HashSet<int> _playedDeadHs = [];

    /// <summary>The instance ids of the characters whose death has been reported to the passive skills.</summary>
    readonly HashSet<int> _toldDeadHs = [];

    /// <summary>The status cutscenes that show a death.</summary>
    readonly List<(Cutscene Status, Section Dead)> _deadShows = [];

    public void SwapRemainAliveList() => (_battlePlayers, _aliveList) = (_aliveList, _battlePlayers);

    /// <summary>Reports a death to the passive skills of all characters, once. A skill that kills passes its own context.</summary>
    internal void TellDeath(KZCharacterBase dead, KZBattleSkillContext context)
    {
        if (_toldDeadHs.Add(dead.instanceId)) KZBattleProcedures.Death(dead, context);
    }

    /// <summary>Called for a character whose death the skill's cutscene has shown already.</summary>
    internal void SkipDeadShow(KZCharacterBase dead) => _playedDeadHs.Add(dead.instanceId);

    /// <summary>Takes dead characters off the turn lists. True as long as one of them hasn't left the battle.</summary>
    bool CheckDeadPlayers()
    {
        int known = _dieingList.Count;
        foreach (var player in _battlePlayers)
        {
            if (player.IsDeadState()) AddDieing(player);
            else _aliveList.Add(player);
        }
        SwapRemainAliveList();
        _aliveList.Clear();

        for (int i = _finishedPlayers.Count - 1; i >= 0; i--)
        {
            if (!_finishedPlayers[i].IsDeadState()) continue;
            AddDieing(_finishedPlayers[i]);
            _finishedPlayers.RemoveAt(i);
        }
        // Characters that were summoned in this round are in neither list.
        foreach (var player in Battle.SelfRoundPlayers.Values) if (player.IsDeadState()) AddDieing(player);
        foreach (var player in Battle.EnemyRoundPlayers.Values) if (player.IsDeadState()) AddDieing(player);

        for (int i = known; i < _dieingList.Count; i++)
        {
            var dead = _dieingList[i];
            // A change of the HP attribute can leave a character without HP, but doesn't call DoDead.
            if (dead.nextStateType < (int)StateType.E_DIEING) dead.DoDead();
            TellDeath(dead, new());
        }
        return _dieingList.Count > 0;
    }

    void AddDieing(KZCharacterBase player)
    {
        if (!_dieingList.Contains(player)) _dieingList.Add(player);
    }

    void StartDeadMove()
    {
        DoDotDeadStat();
        SetRoundState(RoundState.DeadMove);
    }

    /// <summary>Shows the deaths that no skill's cutscene has shown.</summary>
    void DoDotDeadStat()
    {
        foreach (var player in _dieingList)
            if (_playedDeadHs.Add(player.instanceId)) ShowDeath(player);
    }

    void ShowDeath(KZCharacterBase player)
    {
        var show = Battle.battleShowExpress;
        player.reelEvents = (type, param) => show.OnReelActorEvent(type, param, player, isSrc: false);
        var status = show.CreateCharacterStatus(player);
        var dead = status ? status.GetSectionByName(player.runData.sdCharModel?.Dead ?? "") : null;
        Log.Line($"DoDead: {dead?.name ?? "null"}");
        if (dead is null) return;

        float endTime = 0;
        _deadShows.Add((status!, dead));
        show.TryPlayStatusSection(player, dead, WrapMode.Once, ref endTime, () => EndDeath(player), force: true);
    }

    static void EndDeath(KZCharacterBase player)
    {
        // The character may have been revived meanwhile.
        if (player && player.IsDeadState()) player.SetNextStateType(StateType.E_DEAD);
    }

    void DoRemoveDeadPlayers()
    {
        if (_dieingList.Count == 0 || _moveState != MoveState.Idle || _dieingList[0].GetCurStateType != (int)StateType.E_DEAD) return;
        // A character's state can change to E_DEAD before the cutscene of its death has ended.
        _deadShows.RemoveAll(static show => !show.Status || !show.Status.isActive || show.Status.playingSection != show.Dead);
        if (_deadShows.Count > 0 || _dieingList.Exists(IsDissolving)) return;

        foreach (var player in _dieingList) Battle.RemoveBattlePlayer(player);
        _dieingList.Clear();
        DoDeadMoving();
    }

    static bool IsDissolving(KZCharacterBase player)
    {
        var shaders = player.GetShaderFinderComponent();
        return shaders && shaders.IsDissolving;
    }
}
