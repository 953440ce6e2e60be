using Engine;

namespace Reel.ActionClips;

/// <summary>Moves its actor, a camera, as the animated node of a rig moves. The animation takes as long as the clip.</summary>
public sealed class CameraAnimator() : TimedClip(1)
{
    /// <summary>The rig's template, with a <see cref="CameraAnimatorContext"/>.</summary>
    public Transform? targetPrefab;

    /// <summary>Added to the camera's local angles and position at the start.</summary>
    public Vector3 initRot, initPos;

    /// <summary>The rig in the scene. It stays there until the clip is undone or destroyed.</summary>
    CameraAnimatorContext? pCtx;

    Vector3 _vLastCameraPos, _vLastCameraEuler, _vLastActorPos, _vLastActorEuler, _vFirstActorPos, _vFirstActorRot;
    float _lastDt;

    public override string info => "Camera Animator";

    protected override void OnEnter()
    {
        if (!pCtx)
        {
            var template = targetPrefab ? targetPrefab.Get<CameraAnimatorContext>() : null;
            if (template && template.IsComplete) pCtx = SceneObject.Copy(template);
        }
        if (!actor || !pCtx || !pCtx.IsComplete) return;
        var node = pCtx.CameraAttach!.Transform;
        _vLastCameraPos = node.LocalPosition;
        _vLastCameraEuler = node.LocalEulerAngles;

        var body = actor.Transform;
        _vFirstActorPos = body.LocalPosition;
        _vFirstActorRot = body.LocalEulerAngles;
        _vLastActorPos = body.LocalPosition = _vFirstActorPos + initPos;
        _vLastActorEuler = body.LocalEulerAngles = _vFirstActorRot + initRot;

        var animator = pCtx.CameraAnimator!;
        animator.Speed = length > 0 ? pCtx.CameraAnimClip!.Length / length : 1;
        animator.Play(pCtx.CameraAnimStateName);
    }

    protected override void OnUpdate(float time)
    {
        // A paused cutscene samples the same time again, while the animation goes on.
        if (time == _lastDt || !actor || !pCtx || !pCtx.IsComplete) return;
        _lastDt = time;
        var node = pCtx.CameraAttach!.Transform;
        actor.Transform.LocalPosition = _vLastActorPos + (node.LocalPosition - _vLastCameraPos);
        node.LookAt(pCtx.CameraTargetAttach!.Transform);
        actor.Transform.LocalEulerAngles = _vLastActorEuler + (node.LocalEulerAngles - _vLastCameraEuler);
    }

    protected override void OnReverse()
    {
        if (pCtx && actor)
        {
            actor.Transform.LocalPosition = _vFirstActorPos;
            actor.Transform.LocalEulerAngles = _vFirstActorRot;
        }
        RemoveRig();
    }

    protected override void OnInterrupt() => RemoveRig();
    protected override void DestroyStep() => RemoveRig();

    void RemoveRig()
    {
        if (pCtx) SceneObject.Destroy(pCtx.Object);
        pCtx = null;
    }
}
