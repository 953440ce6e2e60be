using System.Collections.Generic;
using Engine;
using Reel;
using static KZ.KZCharacterState;

namespace KZ;

// Whoever has died is shown dying, then leaves the battle, and the others close ranks.
public sealed partial class KZGameBattleRound
{
    /// <summary>The dead that haven't left the battle yet.</summary>
    readonly List<KZCharacterBase> _dieingList = [];

    /// <summary>Only used while the turn list is filtered.</summary>
    List<KZCharacterBase> _aliveList = [];

    /// <summary>Whose death was shown, and whose was told to the passive skills, by instance id.</summary>
    readonly HashSet<int> _playedDeadHs = [], _toldDeadHs = [];

    /// <summary>The status cutscenes that show a death.</summary>
    readonly List<(Cutscene Status, Section Dead)> _deadShows = [];

    public void SwapRemainAliveList() => (_battlePlayers, _aliveList) = (_aliveList, _battlePlayers);

    /// <summary>Tells everybody's passive skills of a death, once. The skill that kills does so with its own context.</summary>
    internal void TellDeath(KZCharacterBase dead, KZBattleSkillContext context)
    {
        if (_toldDeadHs.Add(dead.instanceId)) KZBattleProcedures.Death(dead, context);
    }

    /// <summary>Called for somebody whose death a skill has shown.</summary>
    internal void SkipDeadShow(KZCharacterBase dead) => _playedDeadHs.Add(dead.instanceId);

    /// <summary>Takes the dead out of the round. True as long as somebody dead hasn't left the battle.</summary>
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
        // Those that were summoned in this round are in neither list.
        foreach (var player in Battle.SelfRoundPlayers.Values) if (player.IsDeadState()) AddDieing(player);
        foreach (var player in Battle.EnemyRoundPlayers.Values) if (player.IsDeadState()) AddDieing(player);

        for (int i = known; i < _dieingList.Count; i++)
        {
            var dead = _dieingList[i];
            // HP that an attribute took along have killed nobody yet.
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

    /// <summary>Shows the deaths that no skill has shown.</summary>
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
        // A revival may have come first.
        if (player && player.IsDeadState()) player.SetNextStateType(StateType.E_DEAD);
    }

    void DoRemoveDeadPlayers()
    {
        if (_dieingList.Count == 0 || nRoundState != MoveIdle || _dieingList[0].GetCurStateType != (int)StateType.E_DEAD) return;
        // The state Dieing lasts for a moment only, and its end doesn't wait for a cutscene.
        _deadShows.RemoveAll(static show => !show.Status || !show.Status.isActive || show.Status.playingSection != show.Dead);
        if (_deadShows.Count > 0) return;

        foreach (var player in _dieingList) Battle.RemoveBattlePlayer(player);
        _dieingList.Clear();
        DoDeadMoving();
    }
}
