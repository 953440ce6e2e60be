/*
 * Marks what a KZBattleSkillContext belongs to; a new context starts as _SKILL_CTX.
 */
namespace KZ;

public enum BattleContextType
{
    _SKILL_CTX = 0,
    _BUFF_CTX = 1,
    _TALENT_CTX = 2,
}
