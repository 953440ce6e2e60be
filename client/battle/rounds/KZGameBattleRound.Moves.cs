namespace KZ;

public sealed partial class KZGameBattleRound
{
    /// <summary>0 idle, 1 moving, 2 done.</summary>
    public int nRoundState { get; private set; }

    /// <summary>The skill's cutscene has given the sign for the moves that the skill causes.</summary>
    public bool IsDoMovingRePosition { get; set; }

    public void DoOffsetMoving(KZCharacterBase character, int offset) => throw Skeleton.Todo;

    /// <param name="hasSkillReturn">The skill's own cutscene brings the character to its new place.</param>
    public void DoInsertMoving(KZCharacterBase character, int offset, bool hasSkillReturn) => throw Skeleton.Todo;
}
