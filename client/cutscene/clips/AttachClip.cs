using System;
using Engine;

namespace Reel.ActionClips;

/// <summary>
/// Shows copies of a template at nodes of its actor. A clip with a length removes them at its end. Those of a clip without length stay
/// until the time goes back over its start.
/// </summary>
public abstract class AttachClip() : TimedClip(1)
{
    public Transform? targetPrefab;
    public string bindNodeName = "";

    /// <summary>Added to the node's place in the scene, however the node is turned.</summary>
    public Vector3 positionOffset;

    public Vector3 localRotation;
    public Vector3 localScale = Vector3.One;

    /// <summary>Whether the copies also turn with their nodes.</summary>
    public bool isBindRotation;

    /// <summary>Whether the copies become siblings of their nodes, not children of the actor.</summary>
    public bool isInsideBip;

    /// <summary>The nodes, and the copy at each.</summary>
    Transform[]? finalTransformArray, instanceArray;

    /// <summary>False for good once the clip was entered after its end, because the time had jumped over it.</summary>
    bool _bIsShouldDo = true;

    public override bool isValid => targetPrefab;

    bool temporary => length > 0;

    /// <summary>The nodes at which copies are shown; null when there are none.</summary>
    /// <param name="earlier">The nodes that the last entry found.</param>
    protected abstract Transform[]? FindNodes(SceneObject actor, Transform[]? earlier);

    /// <summary>The copies that are shown when there is no node; null for none.</summary>
    protected virtual Transform[]? CopyWithoutNode(Transform template) => null;

    protected override void OnEnter()
    {
        if (length > 0 && root is { } director && director.currentTime > endTime) _bIsShouldDo = false;
        Attach();
    }

    protected override void OnUpdate(float time)
    {
        if (finalTransformArray is not { } nodes || instanceArray is not { } copies) return;
        for (var i = 0; i < copies.Length && i < nodes.Length; i++)
            if (copies[i] && nodes[i]) Follow(copies[i], nodes[i]);
    }

    protected override void OnExit()
    {
        if (_isEnterActionClip && temporary) Remove();
    }

    protected override void OnReverseEnter()
    {
        if (temporary) Attach();
    }

    protected override void OnReverse() => Remove();

    protected override void OnInterrupt()
    {
        if (temporary) Remove();
    }

    void Attach()
    {
        if (!_bIsShouldDo || !targetPrefab || !actor) return;
        finalTransformArray = FindNodes(actor, finalTransformArray);
        if (finalTransformArray is { } nodes)
        {
            instanceArray = Array.ConvertAll(nodes, CopyTo);
            return;
        }
        ReelLogger.LogError($"Child Transform with name '{bindNodeName}', is null actor{actor.Name}", this);
        instanceArray = CopyWithoutNode(targetPrefab);
    }

    Transform CopyTo(Transform node)
    {
        var parent = isInsideBip ? node.Parent : actor!.Transform;
        var copy = SceneObject.Copy(targetPrefab!, node.Position + positionOffset, Quaternion.Identity, parent);
        copy.LocalEulerAngles = localRotation;
        copy.LocalScale = localScale;
        return copy;
    }

    void Follow(Transform copy, Transform node)
    {
        copy.Position = node.Position + positionOffset;
        if (isBindRotation) copy.Rotation = node.Rotation * Quaternion.Euler(localRotation);
    }

    void Remove()
    {
        foreach (var copy in instanceArray ?? [])
            if (copy) SceneObject.DestroyNow(copy.Object);
        instanceArray = null;
    }
}
