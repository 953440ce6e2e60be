using Engine;

namespace Reel.ActionClips;

/// <summary>Brings its actor to the other object's place on one axis, or on all.</summary>
public sealed class CMatchAxisToTarget : CurveMatchClip
{
    public MatchAxisEnum matchAxis;
    public Vector3 positionOffset;

    Vector3 _positionOffset;

    public override string info => $"C-Match Axis\n{TargetName}";

    protected override void Begin(Transform body)
    {
        base.Begin(body);
        _positionOffset = GetFlipVector(positionOffset);
    }

    protected override void Match(Transform body, Transform target, float time)
    {
        var way = matchAxis.Choose(target.Position - lastPos, Vector3.Zero);
        var start = matchAxis.Choose(lastPos, body.Position);
        // On the other axes the offset is added again at every update, so keep it at 0 there, or the actor drifts.
        body.Position = start + (way + _positionOffset) * Factor(time);
    }

    protected override void Undo(Transform body) => body.Position = lastPos;
}
