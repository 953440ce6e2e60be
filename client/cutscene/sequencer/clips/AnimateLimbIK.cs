using Engine;

namespace Reel.ActionClips;

/// <summary>Makes a hand or a foot of its actor reach for a place while the clip runs.</summary>
public sealed class AnimateLimbIK : AnimatorActionClip
{
    public Limb IKGoal;
    public TransformationParameter IKTarget;

    /// <summary>The goal that the limb had before.</summary>
    LimbGoal _last;

    [Animated]
    public Vector3 targetPosition
    {
        get => IKTarget.transform ? IKTarget.transform.LocalPosition : IKTarget.position;
        set => IKTarget.position = value;
    }

    /// <summary>Euler angles.</summary>
    [Animated]
    public Vector3 targetRotation
    {
        get => IKTarget.transform ? IKTarget.transform.LocalEulerAngles : IKTarget.rotation;
        set => IKTarget.rotation = value;
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        if (!animator) return;
        _last = animator.GetGoal(IKGoal);
        if (!animator.EndOf(IKGoal)) ReelLogger.LogWarning($"The animator of {animator.Name} has no {IKGoal}", this);
    }

    protected override void OnUpdate(float time)
    {
        if (!animator) return;
        var (position, rotation) = Target;
        var share = GetClipWeight(time);
        // A limb that was free starts from where its animation has it.
        animator.SetGoal(IKGoal, _last.Weight == 0 ? new(position, rotation, weight * share) : new(
            Vector3.Lerp(_last.Position, position, share),
            Quaternion.Slerp(_last.Rotation, rotation, share),
            Maths.Lerp(_last.Weight, weight, share)));
    }

    protected override void OnExit()
    {
        if (_isEnterActionClip && animator) animator.SetGoal(IKGoal, _last);
    }

    protected override void OnReverse() => OnExit();
    protected override void OnInterrupt() => OnExit();

    /// <summary>The position and rotation to reach for, in world space.</summary>
    (Vector3, Quaternion) Target
    {
        get
        {
            if (IKTarget.transform) return (IKTarget.transform.Position, IKTarget.transform.Rotation);
            var frame = GetSpaceTransform(IKTarget.space);
            var rotation = Quaternion.Euler(IKTarget.rotation);
            return (TransformPoint(IKTarget.position, IKTarget.space), frame ? frame.Rotation * rotation : rotation);
        }
    }
}
