/*
 * Holds the settings of a debug start in one State object that the static properties read and
 * write. DebugStartLua fills it before it starts the scripts. When the game ends, the object is
 * replaced, so the next run begins with the defaults again.
 */
using Engine;

namespace KZ;

/// <summary>The configuration of a debug start, which the scripts read.</summary>
public static class DebugStartLuaState
{
    static State s_state = new();

    /// <summary>
    /// A static constructor runs before the first access to a member, so the reset is registered,
    /// once, before a value can be stored.
    /// </summary>
    static DebugStartLuaState() => Game.Ended += static () => s_state = new();

    /// <summary>0 for an ordinary start, 4 for the animation test, 5 for the skill test. The scripts know the others.</summary>
    public static int DebugType { get => s_state.DebugType; set => s_state.DebugType = value; }

    /// <summary>A value of <see cref="DebugBattleMode"/>.</summary>
    public static int DebugMode { get => s_state.DebugMode; set => s_state.DebugMode = value; }

    /// <summary>
    /// Null until set. DebugStartLua stores a copy of its array, and leaves this alone if that is
    /// empty.
    /// </summary>
    public static int[]? HeroIds { get => s_state.HeroIds; set => s_state.HeroIds = value; }
    public static int HeroActionPoint { get => s_state.HeroActionPoint; set => s_state.HeroActionPoint = value; }
    public static int GhostId { get => s_state.GhostId; set => s_state.GhostId = value; }
    public static string? BattleId { get => s_state.BattleId; set => s_state.BattleId = value; }
    public static int[]? MonsterIds { get => s_state.MonsterIds; set => s_state.MonsterIds = value; }
    public static string? SceneLayerId { get => s_state.SceneLayerId; set => s_state.SceneLayerId = value; }
    public static int EventModelId { get => s_state.EventModelId; set => s_state.EventModelId = value; }
    public static bool IsOpenDebugLogin { get => s_state.IsOpenDebugLogin; set => s_state.IsOpenDebugLogin = value; }

    public static string DebugLoginPlatformType
    {
        get => s_state.DebugLoginPlatformType;
        set => s_state.DebugLoginPlatformType = value;
    }

    public static string DebugLoginPlatformID { get => s_state.DebugLoginPlatformID; set => s_state.DebugLoginPlatformID = value; }

    public static int GetDebugType() => DebugType;

    /// <summary>
    /// The initial values here are also what a reset restores. A setting kept outside this class
    /// would outlive the game's end.
    /// </summary>
    sealed class State
    {
        public int DebugType, DebugMode, GhostId, EventModelId;
        public int HeroActionPoint = 1;
        public int[]? HeroIds, MonsterIds;
        public string? BattleId, SceneLayerId;
        public bool IsOpenDebugLogin;
        public string DebugLoginPlatformType = "", DebugLoginPlatformID = "";
    }
}
