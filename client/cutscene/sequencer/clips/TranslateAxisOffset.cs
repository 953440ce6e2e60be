using Engine;

namespace Reel.ActionClips;

/// <summary>
/// Moves its actor by an offset, frame by frame, so that other clips may move it too. It counts in game time: at half the playback speed
/// the actor goes twice as far.
/// </summary>
public sealed class TranslateAxisOffset() : MovingClip(0.5f)
{
    public MatchAxisEnum axis = MatchAxisEnum.ALL;
    public Vector3 offsetPosition;

    Vector3 _offsetPosition, _applied;
    bool _isEnter;

    public override string info => $"TranslateAxisOffset-{offsetPosition}";

    protected override void Begin(Transform body)
    {
        _isEnter = true;
        _offsetPosition = GetFlipVector(offsetPosition);
        _applied = Vector3.Zero;
    }

    protected override void Move(Transform body, float time)
    {
        if (!_isEnter || root is { isPaused: true }) return;
        var step = length > 0 ? _offsetPosition * (Time.Delta / length) : _offsetPosition - _applied;
        body.Position += step;
        _applied += step;
    }

    protected override void End(Transform body) => _isEnter = false;

    protected override void Undo(Transform body)
    {
        body.Position -= _isEnter ? _applied : _offsetPosition;
        _isEnter = false;
    }
}
