using System.Collections.Generic;
using Engine;
using static KZ.KZCharacterState;

namespace KZ;

// States are only requested; the switch happens in the character's next tick.
public partial class KZCharacterBase
{
    readonly Dictionary<StateType, KZCharacterState> m_mStates = [];

    StateType _curStateType = StateType.E_NONE, _nextStateType = StateType.E_NONE;
    bool _bIsStateDirty;

    /// <summary>The state that was entered last; after <see cref="ForceSetState(int)"/> it isn't of the current type.</summary>
    KZCharacterState? _pCurState;

    /// <summary>A <see cref="StateType"/>; -1 before the first tick.</summary>
    public int GetCurStateType => (int)_curStateType;

    /// <summary>The <see cref="StateType"/> that was requested.</summary>
    public int nextStateType => (int)_nextStateType;

    public KZCharacterStateContext GetStateContext { get; } = new();

    public void AddState(KZCharacterState state) => m_mStates[state.getStateType] = state;

    public KZCharacterState? GetState(StateType type) => m_mStates.GetValueOrDefault(type);

    public KZCharacterState? GetState(int stateId) => GetState((StateType)stateId);

    public KZCharacterState? GetCurState() => GetState(_curStateType);

    /// <summary>Requests a state. A dying character can only go on to Dead, and a dead one stays so.</summary>
    public void SetNextStateType(StateType type)
    {
        if (IsKnown(type) && (_nextStateType < StateType.E_DIEING || type >= _nextStateType)) _nextStateType = type;
    }

    /// <inheritdoc cref="SetNextStateType(StateType)"/>
    public void SetNextStateType(int stateType) => SetNextStateType((StateType)stateType);

    /// <summary>Sets the state without running a hook, also out of Dead. To revive, follow it with <see cref="SetStateDirty"/>.</summary>
    public void ForceSetState(StateType type)
    {
        if (IsKnown(type)) _curStateType = _nextStateType = type;
    }

    /// <inheritdoc cref="ForceSetState(StateType)"/>
    public void ForceSetState(int stateType) => ForceSetState((StateType)stateType);

    /// <summary>The next tick enters the requested state even when it is the current one, and doesn't exit the old one.</summary>
    public void SetStateDirty() => _bIsStateDirty = true;

    public void TickStates(float dt)
    {
        if (_curStateType != _nextStateType || _bIsStateDirty) EnterNextState();
        else _pCurState?.TickState(dt);
    }

    /// <summary>The direction is normalised before its y is dropped, so a steep one moves the character slowly.</summary>
    public void MoveByDir(float x, float y, float z, float moveScale)
    {
        GetStateContext.m_vMoveDir = new Vector3(x, y, z).Normalized with { y = 0 };
        GetStateContext.m_fScaleMoveSpeed = moveScale;
        SetNextStateType(StateType.E_MOVE);
    }

    public void StopMove()
    {
        GetStateContext.m_vMoveDir = Vector3.Zero;
        // A walk can end before the next tick enters the state.
        if (_curStateType == StateType.E_MOVE || _nextStateType == StateType.E_MOVE) SetNextStateType(StateType.E_IDLE);
    }

    /// <summary>Ends the character's buffs and lets it die. Does nothing when it is dying already.</summary>
    public void DoDead()
    {
        if (_nextStateType >= StateType.E_DIEING) return;
        // First, because a buff that runs on a death may harm its holder once more.
        SetNextStateType(StateType.E_DIEING);
        int hp = runData.iCurHp;
        buffContainer.OnOppoEvent(KZBuffOppo.Dead, null);
        buffContainer.OnDeadHandle();
        runData.buffContainer = null;
        if (hp <= 0) runData.KeepLife(hp);
    }

    public bool IsDeadState() => _curStateType is StateType.E_DIEING or StateType.E_DEAD || runData is { IsHpDead: true };

    void SetUpStates()
    {
        _nextStateType = StateType.E_IDLE;
        AddState(new KZCharacterIdleState());
        AddState(new KZCharacterBusyState());
        AddState(new KZCharacterMoveState());
        AddState(new KZCharacterSkillState());
        AddState(new KZCharacterDieingState());
        AddState(new KZCharacterDeadState());
    }

    void EnterNextState()
    {
        var old = _pCurState;
        old?.OnWillExitState();

        _curStateType = _nextStateType;
        var next = m_mStates[_curStateType];
        next.SetStateHolder(this);
        next.OnWillEnterState();

        // After ForceSetState the old state can be the next one, which must keep its holder.
        if (!_bIsStateDirty && old is not null && old != next)
        {
            old.ExitState();
            old.ClearStateHolder();
        }

        _bIsStateDirty = false;
        _pCurState = next;
        next.EnterState();
    }

    bool IsKnown(StateType type)
    {
        if (m_mStates.ContainsKey(type)) return true;
        Logger.LogErr($"{Name} has no state {type}");
        return false;
    }
}
