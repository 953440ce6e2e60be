/*
 * Eases the object towards a point behind and above the hero, then turns it to him. The first
 * frame that finds a hero only stores his transform, and movement starts in the next. Should that
 * transform go away, the search begins again.
 */
using Engine;

namespace KZ;

/// <summary>A free camera that trails behind the main hero and slowly bobs up and down.</summary>
public sealed class KZSmoothFollowHero : ScriptComponent
{
    public float distance = 25, height = 25;
    public float positionSmoothing = 2.5f, rotationSmoothing = 5;

    /// <summary>The seconds that the bobbing takes from <see cref="min"/> to <see cref="max"/>.</summary>
    public float duration = 1.5f;

    public float min = -3, max = 3;

    [Saved] Transform? _target;
    [Saved] bool _smoothRotation = true;

    float _delta;
    bool _sinks;

    protected override void FrameStep()
    {
        if (!_target)
        {
            var hero = KZEntityMgr.getInstance.GetHero();
            if (hero) _target = hero.Transform;
            return;
        }
        var goal = _target.ToWorldPoint(new(0, height, -distance)) + Vector3.Up * Bob();
        // Covers a share of the remaining gap: at 0.02 seconds a frame, 0.02 * 2.5 is 5 percent.
        Transform.Position = Vector3.Lerp(Transform.Position, goal, Time.Delta * positionSmoothing);

        // Uses the position just moved to, so the order matters.
        var look = Quaternion.LookRotation(_target.Position - Transform.Position, _smoothRotation ? _target.Up : Vector3.Up);
        var rotation = _smoothRotation ? Quaternion.Slerp(Transform.Rotation, look, Time.Delta * rotationSmoothing) : look;
        // Drops the pitch, so the camera stays level despite its height.
        Transform.EulerAngles = rotation.EulerAngles with { x = 0 };
    }

    float Bob()
    {
        // Time runs up to the duration and back: with the defaults, 0 gives -3, 0.75 gives 0 and
        // 1.5 gives 3.
        _delta += _sinks ? -Time.Delta : Time.Delta;
        if (_delta <= 0) _sinks = false;
        else if (_delta >= duration) _sinks = true;
        return Maths.Lerp(min, max, _delta / duration);
    }
}
