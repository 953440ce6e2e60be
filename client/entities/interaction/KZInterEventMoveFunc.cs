namespace KZ;

/// <summary>The values of the column <c>MoveFunc</c>, on which nothing acts.</summary>
public enum KZInterEventMoveFunc
{
    _E_MOVE_NONE = 0,
    _E_MOVE_TO = 1,
    _E_FLASH_TO = 2,
}
