namespace KZ;

/// <summary>What a level trigger does. Altars know only the first five.</summary>
public enum KZAbilityType
{
    None,
    ChangeAttr,
    HpPlus,
    GetProp,
    GetChar,
    GetItem,
    Transmit,
    EventStop,
    EventNew,
    LevelOver,
    BackDown,

    /// <summary>Has no effect.</summary>
    DepthOfField,

    Lightning,
    ChapterMap,
}
