using Engine;

namespace Reel.ActionClips;

/// <summary>Brings its actor to another object along a curve. It may also be one of the cutscene's reference objects.</summary>
public abstract class CurveMatchClip : MatchClip
{
    /// <summary>How near the actor has come, over the clip's time from 0 to 1.</summary>
    public Curve? curve = ClipCurves.Constant;

    protected float Factor(float time) => length > 0 ? curve.FactorAt(time, length) : 1;

    protected override Transform? FindTarget()
    {
        var target = base.FindTarget();
        if (target) return target;
        var reference = root is Cutscene scene ? scene.cutsceneRefObjects?.FindRefByName(targetObjectActorName) : null;
        return reference ? reference.Transform : null;
    }
}
