using Engine;

namespace Reel.ActionClips;

/// <summary>A clip that brings its actor to another object of the cutscene, and follows it there.</summary>
public abstract class MatchClip() : MovingClip(2)
{
    /// <summary>The other object. If null, each entry looks it up by the name of an actor group and a path below its actor.</summary>
    public Transform? targetObject;

    public string targetObjectPath = "";
    public string targetObjectActorName = "";

    Transform? _target;

    public override bool isValid => targetObject || targetObjectActorName != "";

    /// <summary>The actor's place, rotation and own scale at the clip's start.</summary>
    protected Vector3 lastPos { get; private set; }

    protected Quaternion lastRot { get; private set; }
    protected Vector3 lastScale { get; private set; }

    protected string TargetName => targetObject ? targetObject.Name : "NONE";

    protected virtual Transform? FindTarget() => ClipTargets.Find(root, targetObjectActorName, targetObjectPath, first: false);

    protected abstract void Match(Transform body, Transform target, float time);

    protected override void Begin(Transform body)
    {
        lastPos = body.Position;
        lastRot = body.Rotation;
        lastScale = body.LocalScale;
        _target = targetObject ? targetObject : FindTarget();
        if (!_target) ReelLogger.LogWarning($"There is no target '{targetObjectActorName}'", this);
    }

    protected sealed override void Move(Transform body, float time)
    {
        if (_target) Match(body, _target, time);
    }

    protected override void Undo(Transform body)
    {
        body.Position = lastPos;
        body.Rotation = lastRot;
        body.LocalScale = lastScale;
    }
}
