namespace KZ;

/// <summary>The moments at which a passive skill or a domain can act.</summary>
public enum BattleProcedureExecType
{
    EXEC_ON_ROUND_TURN_START = 1,
    EXEC_ON_EXPIRED = 2,
    EXEC_ON_REMOVED = 3,
    EXEC_ON_RELEASE_SKILL = 4,
    EXEC_ON_BE_TARGET_SKILL = 5,
    EXEC_ON_SKILL_HIT_TARGET = 6,
    EXEC_ON_BE_HIT_BY_SKILL = 7,
    EXEC_ON_DEAD = 8,
    EXEC_OTHER_ = 100,
    EXEC_ON_ROUND_TURN_END = 101,
}
