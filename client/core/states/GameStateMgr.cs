using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// The game's top-level state machine. A frame either makes the transition that was asked for last or ticks a state.
/// Its object needs <see cref="DontDestroy"/>, or the first scene that a state loads destroys it.
/// </summary>
public sealed class GameStateMgr : SingletonMono<GameStateMgr>
{
    /// <summary>Is requested when the manager starts. None requests nothing.</summary>
    public GameStateId firstState;

    readonly Dictionary<GameStateId, GameState> mStatesCache = [];
    GameStateId _iCurState, _iNextState;
    bool _bIsDirty;

    /// <summary>
    /// The state that gets the ticks. After a load through the loading state it is the loaded one, while the current id is still
    /// Loading.
    /// </summary>
    internal GameState? TickedState { get; private set; }

    /// <summary>Does nothing when there is no manager.</summary>
    public static void GoGameState(GameStateId id, bool withLoading)
    {
        if (!instance) return;
        if (withLoading) instance.SetNextStateWithLoading(id);
        else instance.SetNextState(id, false);
    }

    /// <param name="force">Leaves and enters the state even when it is the current one.</param>
    public void SetNextState(GameStateId id, bool force)
    {
        if (!Accepts(id)) return;
        _iNextState = id;
        _bIsDirty = force;
    }

    public void SetNextStateWithLoading(GameStateId id)
    {
        if (id == GameStateId.Loading) Logger.LogErr("The loading state can't load itself");
        else if (Accepts(id) && GetGameState(GameStateId.Loading) is GameStateLoading loading)
        {
            loading.m_eWaitLoadId = id;
            SetNextState(GameStateId.Loading, true);
        }
    }

    /// <summary>Sets the first state. An immediate one begins inside this call, without leaving any previous state.</summary>
    public void SetDefaultState(GameStateId id, bool immediate)
    {
        if (!Accepts(id)) return;
        SetNextState(id, false);
        if (!immediate) return;
        _iCurState = GameStateId.None;
        TickedState = null;
        TickStates();
    }

    /// <summary>
    /// Exits the ticked state and ticks the given one from now on, without entering it. The current and next ids don't change.
    /// </summary>
    public void ForceSwapState(GameStateId id)
    {
        if (!Accepts(id)) return;
        TickedState?.OnExitState();
        TickedState = mStatesCache[id];
    }

    public GameState? GetGameState(GameStateId id) => mStatesCache.GetValueOrDefault(id);
    public GameState? GetCurrentState() => GetGameState(_iCurState);
    public GameStateId GetCurrentStateID() => _iCurState;
    public bool IsInState(GameStateId id) => id == _iCurState;

    public void OnBeginLoadLevel(string levelName, float progress) { }
    public void OnUpdateLoadLevel(string levelName, float progress) { }
    public void OnCompleteLoadLevel(string levelName, float progress) { }
    public void OnCompleteEmptyLevel(string levelName, float progress) { }

    internal void Register(GameState state) => mStatesCache[state.StateId] = state;

    protected override void OnInit()
    {
        Register(new GameStateLogin());
        Register(new GameStateMain());
        Register(new GameStateLevel());
        Register(new GameStateLoading());
        Register(new GameStateBattle());
    }

    /// <summary>What was being played ends with the manager.</summary>
    protected override void OnClear()
    {
        var beneath = FindBeneath(TickedState);
        TickedState?.OnWillExitState();
        beneath?.OnWillExitState();
        TickedState?.OnExitState();
        beneath?.OnExitState();
        TickedState = null;
        mStatesCache.Clear();
    }

    protected override void StartStep() => GoGameState(firstState, withLoading: false);

    protected override void FrameStep() => TickStates();

    protected override void LateStep() => KZCameraManager.getInstance.UpdateCamera();

    bool Accepts(GameStateId id)
    {
        if (mStatesCache.ContainsKey(id)) return true;
        if (id != GameStateId.None) Logger.LogErr($"No game state is registered as {id}");
        return false;
    }

    void TickStates()
    {
        if (_iCurState != _iNextState || _bIsDirty) Change(TickedState, mStatesCache[_iNextState]);
        else TickedState?.Tick(Time.Delta);
    }

    void Change(GameState? old, GameState next)
    {
        _bIsDirty = false;
        var inBattle = old is { IsBattleState: true };
        if (inBattle && next.IsBattleState)
        {
            _iNextState = _iCurState;
            return;
        }
        _iCurState = _iNextState;
        var level = GetGameState(GameStateId.Level);
        if (next.IsBattleState) EnterBattle(next, level);
        else if (inBattle && next == level) ReturnToLevel(old!, level);
        else Replace(old, FindBeneath(old), next);
    }

    /// <summary>The state that has to be exited with the given one: the level under a battle, or the one that is being loaded.</summary>
    GameState? FindBeneath(GameState? state) =>
        state is { IsBattleState: true } ? GetGameState(GameStateId.Level) : (state as GameStateLoading)?.EnteredInner;

    void EnterBattle(GameState battle, GameState? level)
    {
        level?.OnSwitchStatus(false);
        battle.OnWillEnterState();
        TickedState = battle;
        battle.OnEnterState();
    }

    void ReturnToLevel(GameState battle, GameState level)
    {
        battle.OnWillExitState();
        TickedState = level;
        battle.OnExitState();
        level.OnSwitchStatus(true);
    }

    void Replace(GameState? old, GameState? beneath, GameState next)
    {
        // A state that is entered again prepares after its exit, which would otherwise undo the preparation.
        var comesAgain = next == old || next == beneath;
        old?.OnWillExitState();
        beneath?.OnWillExitState();
        if (!comesAgain) next.OnWillEnterState();
        old?.OnExitState();
        beneath?.OnExitState();
        if (comesAgain) next.OnWillEnterState();
        TickedState = next;
    }
}
