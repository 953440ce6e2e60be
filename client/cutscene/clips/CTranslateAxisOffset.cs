/*
 * Begin prepares an offset that is zero off the chosen axes, Move writes only the chosen axes, and
 * Undo subtracts the offset instead of restoring a stored place, so movement by other clips
 * survives.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Moves its actor by an offset on one axis, so that other clips may move it on the others.</summary>
public sealed class CTranslateAxisOffset() : CurveClip(0.5f)
{
    public MatchAxisEnum axis = MatchAxisEnum.ALL;
    public Vector3 offsetPosition;

    Vector3 _offsetPosition, originalPos, _applied;
    bool _isEnter;

    public override string info => $"CTranslateAxisOffset-{offsetPosition}";

    protected override void Begin(Transform body)
    {
        _isEnter = true;
        originalPos = body.Position;
        _offsetPosition = GetFlipVector(axis.Choose(offsetPosition, Vector3.Zero));
        _applied = Vector3.Zero;
    }

    protected override void Move(Transform body, float time)
    {
        if (!_isEnter) return;
        _applied = Factor(time) * _offsetPosition;
        // The other axes are read back from the actor, not from originalPos, which would cancel
        // other clips.
        body.Position = axis.Choose(ReelUtils.ClipPrecision(originalPos + _applied), body.Position);
    }

    protected override void End(Transform body) => _isEnter = false;

    protected override void Undo(Transform body)
    {
        // Before End only the share applied last is taken back, after it the whole offset.
        body.Position -= _isEnter ? _applied : _offsetPosition;
        _isEnter = false;
    }
}
