using Engine;

namespace KZ;

/// <summary>One slide of one character from where it stands to another place.</summary>
public sealed class BattleRoundMoveAgent
{
    public Vector3 destPos;

    /// <summary>Null while the agent waits for its next slide.</summary>
    public KZCharacterBase? moveChar;

    /// <summary>In seconds. 0 doesn't move the character.</summary>
    public float moveDuration;

    public float moveSpeed;

    /// <summary>Decides when the round advances the agent.</summary>
    public int moveType;

    public bool IsDone => throw Skeleton.Todo;

    public void Init() => throw Skeleton.Todo;

    public void UpdateAgent(float dt) => throw Skeleton.Todo;

    public void SetDone() => throw Skeleton.Todo;

    public void Clean() => throw Skeleton.Todo;
}
