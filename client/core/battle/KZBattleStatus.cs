using Engine;

namespace KZ;

/// <summary>The flags through which battle, characters, HUD and camera tell each other what the running battle is doing.</summary>
public static class KZBattleStatus
{
    public static bool isInBattle, IsInLevel;

    /// <summary>The kind of battle. The game itself sets only isLuaBattle, for a battle that the scripts have started.</summary>
    public static bool isDebugBattle, isOldBattle, isLuaBattle, isBossBattle;

    /// <summary>Set by the code that makes the change. The HUD clears the flag after it has refreshed.</summary>
    public static bool isHpChange, isHpSliderChange, isHasCharacterMoving, isActionPointChange;

    /// <summary>True while a skill, the opening show or the closing show is under way.</summary>
    public static bool isSkilling, isEnteringBattle, isExitingBattle;

    /// <summary>The number of characters that are returning from a skill to their slots.</summary>
    public static int iBackingReelCount;

    /// <summary>The HUD's character panel is open, and the enemy's turn waits for it.</summary>
    public static bool isOpenedCharacterInfo;

    /// <summary>Whether the behaviour tree for the current turn has been started.</summary>
    public static bool isAiRunCurRound;

    public static int curRound;

    /// <summary>Whether the battle's random generator gets its fixed seed.</summary>
    public static bool IsFixedRandSeed = true;

    /// <summary>Resets the flags that change during a battle, but not those for its kind or for whether one is running.</summary>
    internal static void ClearBattle()
    {
        isHpChange = isHpSliderChange = isHasCharacterMoving = isActionPointChange = false;
        isSkilling = isEnteringBattle = isExitingBattle = false;
        isOpenedCharacterInfo = isAiRunCurRound = false;
        iBackingReelCount = 0;
        curRound = 0;
    }

    static KZBattleStatus() => Game.Ended += static () =>
    {
        // Null sets a field of a value type to its default.
        foreach (var flag in typeof(KZBattleStatus).GetFields()) flag.SetValue(null, null);
        IsFixedRandSeed = true;
    };
}
