/*
 * Marks in a context whether TargetChange took effect, on which ProcessAbility's icon shows
 * depend.
 */
namespace KZ;

public enum KZAbilityExecTag
{
    _NONE = 0,
    _EXECUTED = 1,
    _OMIT = 2,
}
