using Engine;
using KZ;

namespace Reel.ActionClips;

/// <summary>Operates on nodes of an actor that is a model itself.</summary>
public sealed class OperateModelNode : OperateNodeClip
{
    protected override T[]? FindNodes<T>(SceneObject actor)
    {
        var nodes = actor.Get<KZPrefabNodeBindingComponent>();
        return nodes ? nodes.FindComponentsByGroupName<T>(nodeName) : null;
    }
}
