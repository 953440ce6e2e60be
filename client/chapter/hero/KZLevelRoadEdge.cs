using Engine;

namespace KZ;

/// <summary>A zone at the end of a road. While the hero is in it, she can't walk further that way.</summary>
public sealed class KZLevelRoadEdge : ScriptComponent, ITriggerEnter, ITriggerLeave
{
    KZCharacterHero? _hero;

    /// <summary>This edge stopped the hero and lies to her right.</summary>
    bool _isRight;

    void ITriggerEnter.OnTriggerEnter(Collider other)
    {
        if (!IsHero(other)) return;
        _isRight = Transform.Position.x > _hero!.Transform.Position.x;
        SetGate(-1);
    }

    /// <summary>Opens the side that was shut: she can also leave by a jump to another place.</summary>
    void ITriggerLeave.OnTriggerLeave(Collider other)
    {
        if (IsHero(other)) SetGate(1);
    }

    bool IsHero(Collider other)
    {
        if (!_hero) _hero = KZEntityMgr.getInstance.GetHero();
        return _hero && _hero.CurCollider == other;
    }

    void SetGate(float permission)
    {
        var context = _hero!.GetStateContext;
        if (_isRight) context.m_vLeftRightMove.x = permission;
        else context.m_vLeftRightMove.y = permission;
    }
}
