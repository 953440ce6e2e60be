namespace KZ;

public enum KZCharacterAttrKind
{
    /// <summary>A base value from a table row, a save or the scripts.</summary>
    FIXED_TYPE,

    /// <summary>Any other contribution.</summary>
    BUFF_TYPE,
}
