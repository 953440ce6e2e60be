using System;
using Engine;
using static KZ.KZCharacterState;

namespace KZ;

/// <summary>Walks the hero through a level as the player's controls ask, and tells the elements when the player acts.</summary>
public sealed class KZCtrlAdaptor : SingletonPtr<KZCtrlAdaptor>
{
    /// <summary>
    /// A walking hero is moved by at most this many seconds a frame, or a slow frame would take her through the zone of a road edge or an
    /// element without a contact, or to its other side.
    /// </summary>
    public const float LongestStep = 0.15f;

    const float INERTIA_DURATION = 0.6f;

    /// <summary>In seconds: only the end of a longer walk glides.</summary>
    const float ShortWalk = 0.3f;

    const string BrakeClip = "Common_Idle_Brake", StepSound = "Hero_Step", StepInterval = "NessaStepSoundInterval";

    KZCharacterHero? _heroAgent;
    KZCharacterState? _pIdleState;
    Vector3 _vLastDir;
    float _fStartMoveTime, _fCurRushDuration;
    bool _bIsStartedMove;

    /// <summary>Seconds until the idle clip replaces the braking clip. A road edge stops the glide, but not this timer.</summary>
    float _brakeClipLeft;

    /// <summary>The seconds since the last step.</summary>
    float _fStep;

    /// <summary>The seconds between two steps: 0 until the setting has been read, and infinite without a usable one.</summary>
    float _fStepInterval;

    string _sStepEventName = "";

    /// <summary>Run with the direction at each frame of a walk.</summary>
    public Action<Vector3>? onStartMoveAction;

    public Action? onStopMoveAction;

    /// <summary>Run when the player presses the button to act.</summary>
    public Action? onTriggerAction;

    /// <summary>The main hero, if there is one.</summary>
    public KZCharacterHero? heroAgent
    {
        get => _heroAgent ? _heroAgent : null;
        set
        {
            _heroAgent = value;
            _pIdleState = null;
        }
    }

    /// <summary>While true, the hero stands still. The next <see cref="OnStopMove"/> still ends a walk that it has cut short.</summary>
    public bool bLevelEventPlaying
    {
        get;
        set
        {
            field = value;
            if (!value || !_bIsStartedMove || !_heroAgent) return;
            _pIdleState?.StateAnimWay = 0;
            _heroAgent.StopMove();
        }
    }

    public MoveType heroMoveType { get; set; }

    /// <summary>The only direction that is open while <see cref="heroMoveType"/> is OneWay.</summary>
    public Vector3 levelMoveDir { get; set; } = Vector3.Right;

    public bool CanMove(Vector3 direction) => heroMoveType != MoveType.OneWay || direction == levelMoveDir;

    /// <summary>Called at each frame while the player holds a direction.</summary>
    public void OnStartMove(Vector3 direction, float speedScale)
    {
        if (!_heroAgent || bLevelEventPlaying || !CanMove(direction)) return;
        if (!_bIsStartedMove)
        {
            _bIsStartedMove = true;
            _fStartMoveTime = Time.Now;
            // The glide that is left would be added to this walk.
            if (IsGlideHeld(_heroAgent)) _fCurRushDuration = 0;
        }
        _vLastDir = direction;
        _heroAgent.MoveByDir(direction.x, direction.y, direction.z, speedScale);
        onStartMoveAction?.Invoke(direction);
        PlayStepSound();
    }

    /// <summary>Called when the player lets go.</summary>
    public void OnStopMove()
    {
        if (!_bIsStartedMove || !_heroAgent) return;
        _heroAgent.StopMove();
        _bIsStartedMove = false;
        _pIdleState ??= _heroAgent.GetState(StateType.E_IDLE)!;
        if (Time.Now - _fStartMoveTime > ShortWalk && !bLevelEventPlaying && _fCurRushDuration <= 0)
        {
            _fCurRushDuration = _brakeClipLeft = INERTIA_DURATION;
            _pIdleState.UsingStateAnim = BrakeClip;
            _pIdleState.StateAnimWay = 1;
        }
        else _pIdleState.StateAnimWay = 0;
        _heroAgent.SetNextStateType(StateType.E_IDLE);
        onStopMoveAction?.Invoke();
        StopStepSound();
    }

    /// <summary>Ends a walk where it is, without a glide.</summary>
    public void Halt()
    {
        OnStopMove();
        _fCurRushDuration = _brakeClipLeft = 0;
        _pIdleState?.StateAnimWay = 0;
    }

    /// <summary>Called at each frame, after the controls: plays out the braking clip and the glide at the end of a walk.</summary>
    public void OnOtherState()
    {
        if (_brakeClipLeft > 0)
        {
            _brakeClipLeft -= Time.Delta;
            if (_brakeClipLeft <= 0) _pIdleState?.StateAnimWay = 0;
        }
        if (_fCurRushDuration <= 0 || !_heroAgent || IsGlideHeld(_heroAgent)) return;
        if (!bLevelEventPlaying)
        {
            float step = Math.Min(Time.Delta, LongestStep);
            var offset = _vLastDir * (step * _heroAgent.iMoveSpeed * _fCurRushDuration / INERTIA_DURATION);
            _heroAgent.MoveByOffset(offset.x, offset.y, offset.z);
        }
        _fCurRushDuration -= Time.Delta;
    }

    public void OnClickTrigger()
    {
        if (_heroAgent) onTriggerAction?.Invoke();
    }

    public void PlayStepSound()
    {
        _fStep += Time.Delta;
        if (_fStepInterval == 0) ReadStepSettings();
        if (_fStep <= _fStepInterval) return;
        if (_heroAgent && Utils.IsSoundOn() && _sStepEventName != "") WwiseHelper.Play(_sStepEventName, _heroAgent.Object, null);
        _fStep = 0;
    }

    public void StopStepSound()
    {
        if (_heroAgent && _sStepEventName != "") WwiseHelper.Stop(_sStepEventName, _heroAgent.Object, 0);
    }

    /// <summary>True while a road edge shuts the direction of the last walk.</summary>
    bool IsGlideHeld(KZCharacterHero hero)
    {
        var gate = hero.GetStateContext.m_vLeftRightMove;
        return (_vLastDir.x > 0 ? gate.x : gate.y) < 0;
    }

    void ReadStepSettings()
    {
        _fStepInterval = float.PositiveInfinity;
        if (!float.TryParse(SDConfig.GetElement(StepInterval)?.ConfigValue, out float milliseconds) || milliseconds <= 0) return;
        _fStepInterval = milliseconds / 1000;
        _sStepEventName = SDSound.GetElement(StepSound)?.EventName ?? "";
    }
}
