using Engine;

namespace Reel;

/// <summary>A group whose actor is any object of the scene, or a copy of it.</summary>
public sealed class ActorGroup : CutsceneGroup
{
    public enum ActorReferenceMode { UseOriginal, UseInstanceHideOriginal }

    public enum ActorInitialTransformation { UseOriginal, UseLocal }

    [Saved("name")] string _name = "";
    [Saved("actor")] SceneObject? _actor;
    [Saved("actorPrefab")] string _actorPrefab = "";
    [Saved("referenceMode")] ActorReferenceMode _referenceMode;
    [Saved("initialCoordinates")] ActorInitialTransformation _initialCoordinates;
    [Saved("initialLocalPosition")] Vector3 _initialLocalPosition;
    [Saved("initialLocalRotation")] Vector3 _initialLocalRotation;
    [Saved("displayVirtualMeshGizmo")] bool _displayVirtualMeshGizmo = true;

    /// <summary>The hidden actor that a copy replaces.</summary>
    SceneObject? originalActor;

    /// <summary>The name of its object, unless it was given one.</summary>
    public override string name { get => _name == "" ? Name : _name; set => _name = value; }

    public override SceneObject? actor { get => _actor; set => _actor = value; }
    public string actorPrefab { get => _actorPrefab; set => _actorPrefab = value; }
    public ActorReferenceMode referenceMode { get => _referenceMode; set => _referenceMode = value; }
    public ActorInitialTransformation initialCoordinates { get => _initialCoordinates; set => _initialCoordinates = value; }
    public Vector3 initialLocalPosition { get => _initialLocalPosition; set => _initialLocalPosition = value; }
    public Vector3 initialLocalRotation { get => _initialLocalRotation; set => _initialLocalRotation = value; }
    public bool displayVirtualMeshGizmo { get => _displayVirtualMeshGizmo; set => _displayVirtualMeshGizmo = value; }

    protected override void OnEnter()
    {
        if (_referenceMode == ActorReferenceMode.UseInstanceHideOriginal) ReplaceByCopy();
        else PlaceActor();
    }

    protected override void OnReverseEnter()
    {
        if (_referenceMode == ActorReferenceMode.UseInstanceHideOriginal) ReplaceByCopy();
    }

    /// <summary>Brings the original back. An actor that wasn't replaced by a copy stays as the cutscene left it.</summary>
    protected override void OnLeave()
    {
        if (ReferenceEquals(originalActor, null)) return;
        SceneObject.DestroyNow(_actor);
        _actor = originalActor;
        originalActor = null;
        if (_actor) _actor.SetActive(true);
    }

    void ReplaceByCopy()
    {
        if (!_actor || root is not { } director) return;
        originalActor = _actor;
        // Made below the cutscene, so that the copy of a root object is created in the cutscene's scene.
        _actor = SceneObject.Copy(originalActor, director.context.Transform);
        _actor.Transform.SetParent(originalActor.Transform.Parent, false);
        PlaceActor();
        _actor.SetActive(true);
        originalActor.SetActive(false);
    }

    void PlaceActor()
    {
        if (!_actor || _initialCoordinates != ActorInitialTransformation.UseLocal || root is not { } director) return;
        var frame = director.context.Transform;
        _actor.Transform.Position = frame.ToWorldPoint(_initialLocalPosition);
        _actor.Transform.EulerAngles = frame.EulerAngles + _initialLocalRotation;
    }
}
