using Engine;

namespace Reel.ActionClips;

/// <summary>Operates on one object: one that it refers to, or one at a path below the actor of a group.</summary>
public sealed class OperateChildTransform : OperateClip
{
    /// <summary>Once found, it stays for later plays.</summary>
    public Transform? targetObject;

    public string targetObjectPath = "";
    public string targetObjectActorName = "";

    public override string info => $"OperateChildTransform\n{(targetObject ? targetObject.Name : "NONE")}";
    public override bool isValid => targetObject || targetObjectActorName != "";

    protected override void OnEnter()
    {
        if (!targetObject) targetObject = ClipTargets.Find(root, targetObjectActorName, targetObjectPath, first: true);
        if (targetObject) Operate(targetObject);
    }
}
