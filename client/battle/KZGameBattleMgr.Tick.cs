using System.Collections.Generic;

namespace KZ;

public sealed partial class KZGameBattleMgr
{
    /// <summary>The released skills, the running one included.</summary>
    public int SkillPendingCount => throw Skeleton.Todo;

    /// <summary>The statistics of everybody who fought in the last battle.</summary>
    public List<KZBattleAnalysis> lDetailAnalysis { get; } = [];

    /// <summary>The rows of the result screen.</summary>
    public List<KZBattleDetailValue> lUIAnalysis { get; } = [];

    public void OnTickBattle(float dt) => throw Skeleton.Todo;

    public void AppendSkill(KZGameBattleSkill skill) => throw Skeleton.Todo;

    public void EndOneRound(bool isDispatch) => throw Skeleton.Todo;

    public void ForceExitGame() => throw Skeleton.Todo;

    public void OnClickGetBattleDrop() => throw Skeleton.Todo;

    public bool ReliveHeros() => throw Skeleton.Todo;
}
