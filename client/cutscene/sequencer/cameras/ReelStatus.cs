using Engine;

namespace Reel;

/// <summary>How far battle effects are cut down. The developer panel and the scripts set and read it; the sequencer doesn't.</summary>
public static class ReelStatus
{
    public enum SetType { _NONE, _DOWN_LOD0, _DOWN_LOD1, _DOWN_DISABLE }

    public static int BattleEffectStatus;

    static ReelStatus() => Game.Ended += static () => BattleEffectStatus = 0;

    public static void SetBattleEffectStatus(SetType type) => BattleEffectStatus = (int)type;
}
