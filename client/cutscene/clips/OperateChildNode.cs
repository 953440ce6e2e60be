using Engine;

namespace Reel.ActionClips;

/// <summary>Operates on nodes that the actor's event receiver knows.</summary>
public sealed class OperateChildNode : OperateNodeClip
{
    protected override T[]? FindNodes<T>(SceneObject actor) => actor.Get<ReelActorEventInterface>()?.FindBindNodesByGroupName<T>(nodeName);
}
