/*
 * Entry plays the move animation and notes whether the holder is the level hero; each tick then
 * faces the requested direction and, when walking is allowed, moves the character and passes the
 * same offset to that hero.
 */
using System;

namespace KZ;

/// <summary>Turns the character along the requested direction and, outside battles, walks it.</summary>
public sealed class KZCharacterMoveState : KZCharacterState
{
    /// <summary>The holder when it is the hero that walks the level, else null.</summary>
    KZCharacterHero? _pLevelHero;

    public override StateType getStateType => StateType.E_MOVE;
    public override string DefaultStateAnim => "Common_Move";

    public override void EnterState()
    {
        RunDefaultStateAnim();
        _pLevelHero = m_pCharacter is KZCharacterHero { isLevelHero: true } hero ? hero : null;
    }

    public override void ExitState() => _pLevelHero = null;

    public override void TickState(float deltaTime)
    {
        base.TickState(deltaTime);
        if (!m_pCharacter) return;
        KZBattleStatus.isHasCharacterMoving = true;
        var context = m_pCharacter.GetStateContext;
        m_pCharacter.Face(context.m_vMoveDir);

        // A direction with positive x is checked against the pair's x, any other, including zero,
        // against its y. A negative value blocks the step but not the turn above.
        float permission = context.m_vMoveDir.x > 0 ? context.m_vLeftRightMove.x : context.m_vLeftRightMove.y;
        if (KZBattleStatus.isInBattle || permission < 0) return;
        // Caps the level hero's step on a long frame; other characters move for the full time.
        if (_pLevelHero) deltaTime = Math.Min(deltaTime, KZCtrlAdaptor.LongestStep);
        var offset = context.m_vMoveDir * deltaTime * m_pCharacter.iMoveSpeed * context.m_fScaleMoveSpeed;
        m_pCharacter.MoveByOffset(offset.x, offset.y, offset.z);
        if (_pLevelHero) _pLevelHero.OnLevelHeroOffset(offset.x, offset.y, offset.z);
    }
}
