namespace KZ;

/// <summary>What a part of an interaction event does when it starts: the values of the column <c>FunID</c>.</summary>
public enum KZInterEventFuncType
{
    _E_FUNC_NONE = 0,
    _E_FUNC_PLAY_EFFECT_TRIGGER = 1,
    _E_FUNC_OPEN_UI = 2,
}
