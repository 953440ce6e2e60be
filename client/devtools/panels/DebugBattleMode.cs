/*
 * Names the battle modes, which DebugStartLua stores as 0 and 1.
 */
namespace KZ;

public enum DebugBattleMode { Normal, Freedom }
