/*
 * Resolves one node name through the actor's event receiver, and copies the template once where no
 * node is used.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Shows a template at one node of its actor.</summary>
public sealed class BindObjectPrefab : AttachClip
{
    protected override Transform[]? FindNodes(SceneObject actor, Transform[]? earlier)
    {
        // Without a receiver the earlier nodes stay; a receiver that doesn't know the name gives
        // null.
        if (actor.Get<ReelActorEventInterface>() is not { } receiver) return earlier;
        var node = receiver.FindBindNodeByName(bindNodeName);
        return node ? [node] : null;
    }

    protected override Transform[] CopyWithoutNode(Transform template) => [SceneObject.Copy(template)];
}
