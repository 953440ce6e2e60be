using Engine;
using KZ;

namespace Reel.ActionClips;

/// <summary>Shows a template at each node of a group, or on the model as a whole. Skill performances play their effects with it.</summary>
public sealed class AttachDataPrefab : AttachClip
{
    /// <summary>Whether <see cref="AttachClip.bindNodeName"/> is used. Without it the copy goes to the model's root.</summary>
    public bool isBind;

    /// <summary>Whether the template is forgotten at the clip's end, so that the next play shows nothing unless it is set again.</summary>
    public bool removePrefabWhenExit = true;

    protected override Transform[]? FindNodes(SceneObject actor, Transform[]? earlier)
    {
        if (isBind) return actor.Get<ReelActorEventInterface>() is { } receiver ? receiver.FindBindNodesByGroupName(bindNodeName) : earlier;
        var model = actor.GetBelow<KZPrefabNodeBindingComponent>();
        return model ? [model.Transform] : earlier;
    }

    protected override void OnExit()
    {
        base.OnExit();
        if (_isEnterActionClip && removePrefabWhenExit) targetPrefab = null;
    }
}
