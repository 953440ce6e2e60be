using Engine;

namespace KZ;

/// <summary>Restarts or hides a child of the source, and ends at its first tick. The child stays as it was switched.</summary>
public sealed class KZGameOperateEffect : KZGameEffect
{
    /// <summary>The values of the column <c>OpCode</c>.</summary>
    const int Restart = 1, Hide = 2;

    const int ShortestPath = 3;

    public override void OnStart()
    {
        base.OnStart();
        var row = Require(SDOperateEffect.GetElement(SDDataID));
        var target = FindTarget(row.OpParam);
        if (row.OpCode is Restart or Hide) target.SetActive(false);
        if (row.OpCode == Restart) target.SetActive(true);
        Logger.LogDetail("KZGameOperateEffect");
    }

    public override bool IsEffectFinished() => true;

    public override float CurEffectPercent() => 1;

    public override void OnFinished() => Logger.LogDetail("KZGameOperateEffect is Finished");

    /// <summary>The source's child at that path; the effect's own object when there is none.</summary>
    SceneObject FindTarget(string path)
    {
        var source = eContext?.source;
        if (SDHelper.GetSDIsZeroString(path) || path.Length < ShortestPath || !Exists(source)) return Object;
        var child = source.GetObjectForEF().Transform.Find(path);
        return child ? child.Object : Object;
    }
}
