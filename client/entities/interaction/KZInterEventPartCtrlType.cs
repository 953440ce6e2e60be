namespace KZ;

/// <summary>When a part of an interaction event is done: the values of the column <c>PartDurationType</c>.</summary>
public enum KZInterEventPartCtrlType
{
    _E_PART_CTRL_BY_TIME = 1,
    _E_PART_CTRL_BY_EFFECT = 2,

    /// <summary>Has no rule: such a part is logged and ended.</summary>
    _E_PART_CTRL_BY_EFFECT_WITHOUT_MOVE = 3,

    _E_PART_CTRL_BY_PERCENT = 4,
    _E_PART_CTRL_IMMEDIATE = 5,

    /// <inheritdoc cref="_E_PART_CTRL_BY_EFFECT_WITHOUT_MOVE"/>
    _E_PART_CTRL_SELF = 6,
}
