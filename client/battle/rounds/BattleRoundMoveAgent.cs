using System;
using Engine;

namespace KZ;

/// <summary>Slides one character to another place. The round ticks it and gives it back to the manager's pool.</summary>
public sealed class BattleRoundMoveAgent
{
    float _fDelta;
    Vector3 _vSrcPos;

    /// <summary>Null while the agent waits in the pool.</summary>
    public KZCharacterBase? moveChar { get; set; }

    public Vector3 destPos { get; set; }

    /// <summary>In seconds. At 0 or less the agent moves nothing.</summary>
    public float moveDuration { get; set; }

    public float moveSpeed { get; set; }

    /// <summary>1: the side closes ranks, 2: a move by an offset, 3: a move past neighbours.</summary>
    public int moveType { get; set; }

    /// <summary>Starts the move at the character's current position.</summary>
    public void Init()
    {
        _vSrcPos = moveChar!.Transform.Position;
        _fDelta = 0;
    }

    public void UpdateAgent(float dt)
    {
        _fDelta += dt;
        if (moveDuration <= 0 || !moveChar) return;
        moveChar.Transform.Position = Vector3.Lerp(_vSrcPos, destPos, Math.Min(1, _fDelta / moveDuration));
    }

    /// <summary>False for a character that only moves to the middle of its slots, after a change of size.</summary>
    public bool ChangesSlot => moveChar!.runData.waitSetBattleStandPos != moveChar.runData.battleStandPos;

    public bool IsDone => _fDelta > moveDuration;

    public void SetDone()
    {
        if (moveDuration > 0 && moveChar) moveChar.Transform.Position = destPos;
    }

    public void Clean() => moveChar = null;
}
