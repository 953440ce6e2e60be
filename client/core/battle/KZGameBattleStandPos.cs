namespace KZ;

/// <summary>The four slots of a side in battle, from the front to the back, and the constants from which slot keys are made.</summary>
public enum KZGameBattleStandPos
{
    _E_POS_INVALID = -1,
    _E_POS_FIRST = 0,
    _E_POS_SECOND = 1,
    _E_POS_THIRD = 2,
    _E_POS_FOUR = 3,

    /// <summary>Added to a slot of the right side to make its key.</summary>
    _E_CONST_RIGHT_POS_OFFSET = 4,

    _E_CONST_TOTAL_POSITION = 8,

    /// <summary>The key of the first centre between two slots, on the left side.</summary>
    _E_CONST_TOTAL_BULK_2_LEFT_OFFSET = 10,

    /// <summary>The same on the right side.</summary>
    _E_CONST_TOTAL_BULK_2_RIGHT_OFFSET = 100,
}
