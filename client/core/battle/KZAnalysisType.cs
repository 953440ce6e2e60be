namespace KZ;

/// <summary>What the battle statistics count. The first and the last value only mark the range.</summary>
public enum KZAnalysisType
{
    _START,
    _ANALYSIS_ATTACK_TIMES,
    _ANALYSIS_BE_ATTACK_TIMES,
    _ANALYSIS_HURT,
    _ANALYSIS_BE_HURT,
    _ANALYSIS_DO_HEAL,
    _ANALYSIS_BE_HEALTH,
    _ANALYSIS_SKILL,
    _ANALYSIS_DO_MOVE,
    _ANALYSIS_BE_MOVE,
    _ANALYSIS_KILL_ENEMY,
    _ANALYSIS_KILL_BOSS,
    _END,
}
