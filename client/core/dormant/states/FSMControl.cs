using System;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>
/// A state machine. Its owner adds states, names the default one and calls <see cref="Update(float)"/> once a frame. The state
/// changes when the current one asks for it or the owner forces it.
/// </summary>
public class FSMControl(object? hoster = null)
{
    /// <summary>What the default state gets at its first entry, in place of the id of a former state.</summary>
    public const int NoneStateId = -1000;

    readonly Dictionary<int, FSMState> mStatesCache = [];
    FSMState? mDefaultState;
    FSMState? mCurrentState;
    int mLastStateId;
    int mGoalStateId;
    object?[]? mGoalStateParams;
    bool mForceChange;

    /// <summary>Called with the id of each newly entered state, except for the first entry of the default state.</summary>
    public Action<int>? onEnterState;

    /// <summary>The object that owns the machine.</summary>
    public object? Hoster => hoster;

    /// <summary>Replaces a state of the same id.</summary>
    public virtual void AddState(FSMState state) => mStatesCache[state.GetStateId()] = state;

    public FSMState? GetState(int id) => mStatesCache.GetValueOrDefault(id);

    public virtual void SetDefaultState(FSMState? state) => mDefaultState = state;

    public virtual void SetDefaultState(int id) => SetDefaultState(GetState(id));

    public FSMState? GetCurrentState() => mCurrentState;

    /// <summary>0 before there is a current state.</summary>
    public int GetCurrentStateId() => mCurrentState?.GetStateId() ?? 0;

    /// <summary>The id of the state that was current at the last attempt to change.</summary>
    public int GetLastStateId() => mLastStateId;

    /// <summary>Removes all states. The current one stays, but isn't updated until states are added again.</summary>
    public void Clear() => mStatesCache.Clear();

    public virtual void Update(float elapsedTime)
    {
        if (mStatesCache.Count == 0) return;
        if (mCurrentState is null) EnterDefaultState();
        if (mCurrentState is null) return;
        if (!mForceChange) mGoalStateId = mCurrentState.CheckNewStateId();
        mForceChange = false;
        // A change that a state asks for gets the values of the last forced one.
        ChangeState(mGoalStateId, mGoalStateParams);
        mCurrentState.Update(elapsedTime);
    }

    /// <summary>Changes the state at the next update.</summary>
    public void ForceToStateId(int id, object?[]? args)
    {
        mGoalStateId = id;
        mGoalStateParams = args;
        mForceChange = true;
    }

    /// <summary>Changes the state now.</summary>
    public void ForceToStateIdImmdiate(int id, object?[]? args)
    {
        mGoalStateId = id;
        ChangeState(id, args);
    }

    /// <summary>For an owner that is about to change or leave the machine, which itself never calls it.</summary>
    public virtual void PreExitState() => mCurrentState?.PreExitState();

    protected virtual void ChangeState(int id, object?[]? args)
    {
        var last = mCurrentState;
        if (last is not null && last.GetStateId() == id) return;
        if (GetState(id) is { } goal)
        {
            last?.ExitState();
            Enter(goal, args);
            onEnterState?.Invoke(id);
        }
        else
        {
            Log.Warning($"Cann't find the instance of FMSState: {id}");
        }
        mLastStateId = last?.GetStateId() ?? 0;
    }

    void EnterDefaultState()
    {
        if (mDefaultState is null) Log.Line("Miss the default state setting!");
        else Enter(mDefaultState, [NoneStateId]);
    }

    void Enter(FSMState state, object?[]? args)
    {
        mCurrentState = state;
        state.EnterState();
        state.EnterState(args);
    }
}
