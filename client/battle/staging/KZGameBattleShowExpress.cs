using System;
using Engine;
using Reel;
using Reel.ActionClips;

namespace KZ;

/// <summary>Shows what belongs to no single skill: opening and closing, camera turns, tips, and the characters' status cutscenes.</summary>
public sealed class KZGameBattleShowExpress
{
    /// <summary>Called when the opening (true) or the closing show has ended.</summary>
    public Action<bool>? OnReelFinish;

    public bool IsShowingOnFinished { get; private set; }
    public bool IsShowingOffFinished { get; private set; }
    public bool IsPlayedAllTips { get; private set; }
    public bool IsCameraTurnning { get; private set; }

    public void OnEnterBattle() => throw Skeleton.Todo;

    /// <summary>Forgets everything of the battle: commands, shows, tips, hero exits and status cutscenes.</summary>
    public void OnExitBattle() => throw Skeleton.Todo;

    public void ExecShowCmd() => throw Skeleton.Todo;

    public void ExecTipCmds() => throw Skeleton.Todo;

    public void OnBattleWinOverEvent() => throw Skeleton.Todo;

    public void OnRoundTurn(KZCharacterBase? character) => throw Skeleton.Todo;

    /// <summary>Returns the instance id of the tip's effect; 0 for an unknown tip.</summary>
    public int TryFireTips(string tipId, KZGameEffectParameter parameter, bool isUsingEffect) => throw Skeleton.Todo;

    public bool HasWaitTips(int instanceId) => throw Skeleton.Todo;

    public Cutscene? CreateCharacterStatus(KZCharacterBase character, Section? section = null) => throw Skeleton.Todo;

    public Cutscene? CreateCharacterStatus(int instanceId, string path, string name, SceneObject actor, Section? section = null) =>
        throw Skeleton.Todo;

    /// <param name="endTime">Keeps its value unless the section starts.</param>
    public Cutscene? TryPlayStatusSection(
        KZCharacterBase character, Section section, WrapMode mode, ref float endTime, Action? callback, bool force) =>
        throw Skeleton.Todo;

    public void TryStopSection(KZCharacterBase character, Section section, WrapMode mode) => throw Skeleton.Todo;

    public void OnReelActorEvent(ActorEventType type, string? param, KZCharacterBase? holder, bool isSrc) => throw Skeleton.Todo;

    public void HandleDeadTips(KZCharacterBase character) { }
}
