/*
 * Moves a transform over time: steadily along a direction, by an offset from its start, or towards
 * a holder's node. The effect that owns the move calls InitMoveData, which reads the row and looks
 * up what the move needs, then StartMove once the move is first in its list, and TickMove on later
 * ticks until IsMoveDone. Missing data or a destroyed transform raises an exception, and one
 * raised in a tick makes the composite end the effect.
 */
using System;
using Engine;
using static KZ.KZGameEffectMove.KZGameEffectMoveType;

namespace KZ;

/// <summary>One row of <see cref="SDEffectMove"/> as an effect runs it. All positions are in world space.</summary>
public sealed class KZGameEffectMove
{
    /// <summary>The values of the column <c>MoveType</c>. Types 3 and 5 move nothing and never end.</summary>
    public enum KZGameEffectMoveType
    {
        _E_MOVE_BY_DIR = 1,
        _E_MOVE_BY_OFFSET = 2,
        _E_MOVE_BY_WORLD_POS = 3,
        _E_MOVE_BY_ENITY_NODE = 4,
        _E_MOVE_BY_ROUTE = 5,
    }

    SDEffectMove _pSDMove = null!;
    Transform _pMoveTrans = null!;
    float _fDuration, _fElapsed;
    Vector3 _vMoveDir, _vMoveOffset, _vStartPos;
    Transform? _pTargetTrans;
    Curve? _pAnimCurve;

    /// <summary>A child of the moved object, which outlives the move.</summary>
    SceneObject? _pCurveObject;

    public bool IsStartedMove { get; private set; }

    /// <summary>In seconds.</summary>
    internal float Duration => MathF.Max(_fDuration, 0);

    KZGameEffectMoveType MoveType => (KZGameEffectMoveType)_pSDMove.MoveType;

    /// <summary>
    /// The elapsed share, capped at 1 so that a last tick that runs over still lands on the end:
    /// 2.1 of 2 seconds gives 1. Without a length it is 1, which avoids dividing by zero.
    /// </summary>
    float Progress => _fDuration > 0 ? MathF.Min(1, _fElapsed / _fDuration) : 1;

    public void InitMoveData(KZGameEffect eft, Transform trans, string sdMoveId)
    {
        _pSDMove = SDEffectMove.GetElement(sdMoveId) ?? throw new EffectDataException($"{nameof(SDEffectMove)} has no row {sdMoveId}");
        _fDuration = SDHelper.GetSDSeconds(_pSDMove.MoveDuration);
        _pMoveTrans = trans;
        if (MoveType == _E_MOVE_BY_DIR) _vMoveDir = SDHelper.GetSDVector3(_pSDMove.MoveParam);
        if (MoveType == _E_MOVE_BY_OFFSET) _vMoveOffset = SDHelper.GetSDVector3(_pSDMove.MoveParam);
        // Resolved here and not at the start of the move, so a missing holder raises its exception
        // while the chain is still being built.
        if (MoveType == _E_MOVE_BY_ENITY_NODE) _pTargetTrans = FindTarget(eft.eContext);
        if (_pSDMove.HasCurve == 1) LoadCurve();
    }

    public void StartMove()
    {
        if (IsStartedMove) return;
        RequireTransforms();
        IsStartedMove = true;
        // Taken now because earlier moves of the chain may have shifted the object since
        // InitMoveData.
        _vStartPos = _pMoveTrans.Position;
    }

    public void TickMove(float dt)
    {
        // Time advances first, so the tick that completes the move also places the object at
        // Progress 1 before the effect drops the move.
        _fElapsed += dt;
        MoveFunc(dt);
    }

    public void MoveFunc(float dt)
    {
        RequireTransforms();
        switch (MoveType)
        {
            case _E_MOVE_BY_DIR:
                // Adds to the current position, unlike the other types, which work from the start
                // position. Direction (1, 0, 0), speed 2 and a tick of 0.5 shift it by 1.
                _pMoveTrans.Position += _vMoveDir * (_pSDMove.MoveSpeed * dt);
                break;
            case _E_MOVE_BY_OFFSET:
                // The curve replaces the linear share. Without one, offset (0, 4, 0) at 0.5 of 2
                // seconds raises the object by 1.
                _pMoveTrans.Position = _vStartPos + _vMoveOffset * (_pAnimCurve?.Evaluate(Progress) ?? Progress);
                break;
            case _E_MOVE_BY_ENITY_NODE:
                // The target is read again each tick, so a moving node is followed.
                _pMoveTrans.Position = Vector3.Lerp(_vStartPos, _pTargetTrans!.Position, Progress);
                break;
        }
    }

    public bool IsMoveDone() => MoveType switch
    {
        _E_MOVE_BY_DIR or _E_MOVE_BY_OFFSET => CheckOffsetMoveDone(),
        _E_MOVE_BY_ENITY_NODE => CheckEntityMoveDone(),
        _ => false,
    };

    public bool CheckOffsetMoveDone() => _fDuration <= _fElapsed;

    public bool CheckEntityMoveDone() => CheckOffsetMoveDone();

    public bool StopMove()
    {
        SceneObject.Destroy(_pCurveObject);
        return true;
    }

    /// <summary>The root node of the holder that <c>MoveTarget</c> names, or its object when it has no such node.</summary>
    Transform FindTarget(KZGameEffectParameter? context)
    {
        var holder = (KZGameEffectHolderType)_pSDMove.MoveTarget switch
        {
            KZGameEffectHolderType._E_EF_HOLDER_SOURCE => context?.source,
            KZGameEffectHolderType._E_EF_HOLDER_TARGET => context?.target,
            _ => null,
        };
        holder = KZGameEffect.RequireHolder(holder, $"holder for the move {_pSDMove.ID}");
        var root = KZGameEffect.FindNode(holder, KZGameEffectConst.KZ_EF_BIND_ROOT_NAME);
        return root ? root : holder.GetObjectForEF().Transform;
    }

    void LoadCurve()
    {
        _pCurveObject = KZGameEffect.Instantiate(_pSDMove.AnimCurv);
        _pCurveObject.Transform.SetParent(_pMoveTrans);
        var carrier = _pCurveObject.Get<KZAnimCurveComponent>();
        if (!carrier) throw new EffectDataException($"the template '{_pSDMove.AnimCurv}' has no {nameof(KZAnimCurveComponent)}");
        _pAnimCurve = carrier.curve;
    }

    void RequireTransforms()
    {
        // The target counts for node moves alone; the other types leave it null.
        if (!_pMoveTrans || MoveType == _E_MOVE_BY_ENITY_NODE && !_pTargetTrans) throw new HolderDestroyedException();
    }
}
