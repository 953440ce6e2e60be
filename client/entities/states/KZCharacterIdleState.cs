using System.Collections.Generic;

namespace KZ;

public sealed class KZCharacterIdleState : KZCharacterState
{
    enum Fade { None, Rising, Falling }

    /// <summary>The animation way of the last tick.</summary>
    int _nPreWay;

    float _fFadeDelta = 1;
    Fade _nFadeState;

    public override StateType getStateType => StateType.E_IDLE;

    /// <summary>
    /// The next entry plays the idle at the speed 1 + dt, for as many seconds as dt is away from 0.
    /// The battle uses it to keep its characters from breathing in step.
    /// </summary>
    public void SetFadeDelta(float dt)
    {
        _fFadeDelta = dt;
        _nFadeState = dt < 0 ? Fade.Rising : Fade.Falling;
    }

    public override void EnterState()
    {
        if (!m_pCharacter) return;
        string? replacement = m_pCharacter.ChangedAnims.GetValueOrDefault(KZChangeAnimationType.Idle);
        if (replacement is not null) RunStateAnim(replacement, CrossTime);
        else RunDefaultStateAnim();
        if (_nFadeState != Fade.None) m_pCharacter.SetAnimSpeed(_fFadeDelta + 1);
    }

    public override void TickState(float deltaTime)
    {
        base.TickState(deltaTime);
        if (_nFadeState != Fade.None) TickFade(deltaTime);
        if (StateAnimWay == _nPreWay) return;
        if (StateAnimWay == DefaultWay || CanRunOverride) RunDefaultStateAnim();
        _nPreWay = StateAnimWay;
    }

    void TickFade(float deltaTime)
    {
        bool rising = _nFadeState == Fade.Rising;
        _fFadeDelta += rising ? deltaTime : -deltaTime;
        bool ended = rising ? _fFadeDelta > 0 : _fFadeDelta < 0;
        if (!ended) return;
        _nFadeState = Fade.None;
        if (m_pCharacter) m_pCharacter.SetAnimSpeed(1);
    }
}
