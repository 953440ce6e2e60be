namespace KZ;

/// <summary>How the layers of a buff wear off.</summary>
public enum KZBuffReduceType
{
    None = 0,
    EnterTurn_MinusOne = 1,
    FinishTurn_MinusOne = 2,
    FinishTurn_WithoutFirst_MinusOne = 3,
    EnterTurn_Clear = 4,
    Attacked_MinusOne = 5,
    DirectHurt_MinusOne = 6,
}
