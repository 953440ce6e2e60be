using System.Collections.Generic;

namespace Engine;

/// <summary>
/// An object's place: its parent, its children and its position, rotation and scale among them.
/// World values are computed when they are read; a move only marks what it makes out of date.
/// </summary>
public partial class Transform : Component
{
    internal readonly List<Transform> ChildList = [];
    internal Transform? ParentField;

    /// <summary>The draw list of the canvas that it is under, or null. It is notified of changes in the tree.</summary>
    internal UI.CanvasList? List;

    Vector3 _position, _scale = Vector3.One;
    Quaternion _rotation = Quaternion.Identity;
    Matrix4x4 _toWorld;
    bool _outdated = true;

    [Animated]
    public virtual Vector3 LocalPosition
    {
        get { RequireAlive(); return _position; }
        set { RequireAlive(); _position = value; MarkMoved(); }
    }

    /// <summary>The position that templates write and clips drive.</summary>
    [Saved("position")]
    internal virtual Vector3 OwnPosition { get => LocalPosition; set => LocalPosition = value; }

    [Saved("rotation")]
    public Quaternion LocalRotation
    {
        get { RequireAlive(); return _rotation; }
        set { RequireAlive(); _rotation = value; MarkMoved(); }
    }

    /// <summary>May be negative: that mirrors the object.</summary>
    [Saved("scale"), Animated]
    public virtual Vector3 LocalScale
    {
        get { RequireAlive(); return _scale; }
        set { RequireAlive(); _scale = value; MarkMoved(); }
    }

    /// <summary>Degrees about z, x and y in this order, read back as 0 to 360.</summary>
    [Animated]
    public Vector3 LocalEulerAngles { get => LocalRotation.EulerAngles; set => LocalRotation = Quaternion.Euler(value); }
    public Vector3 EulerAngles { get => Rotation.EulerAngles; set => Rotation = Quaternion.Euler(value); }

    public Vector3 Position
    {
        get => ToWorld.Origin;
        set => LocalPosition = ParentField is null ? value : ParentField.ToLocalPoint(value);
    }

    public Quaternion Rotation
    {
        get { RequireAlive(); return ParentField is null ? _rotation : ParentField.Rotation * _rotation; }
        set => LocalRotation = ParentField is null ? value : Quaternion.Inverse(ParentField.Rotation) * value;
    }

    /// <summary>
    /// Its scale in the scene along its own axes, negative where it is mirrored. Only an approximation below turned parents that are
    /// scaled unevenly.
    /// </summary>
    public Vector3 Scale => ScaleIn(ToWorld, Rotation);

    public Vector3 Right => Rotation * Vector3.Right;
    public Vector3 Up => Rotation * Vector3.Up;
    public Vector3 Forward => Rotation * Vector3.Forward;

    /// <summary>Takes points of this object's space into the scene's.</summary>
    public ref readonly Matrix4x4 ToWorld
    {
        get
        {
            RequireAlive();
            if (_outdated)
            {
                var local = Matrix4x4.TRS(LocalPosition, _rotation, _scale);
                _toWorld = ParentField is null ? local : ParentField.ToWorld * local;
                _outdated = false;
            }
            return ref _toWorld;
        }
    }

    public Matrix4x4 ToLocal => ToWorld.Inverse;

    public Vector3 ToWorldPoint(Vector3 local) => ToWorld.MultiplyPoint3x4(local);
    public Vector3 ToLocalPoint(Vector3 world) => ToLocal.MultiplyPoint3x4(world);

    /// <summary>Directions are turned, never stretched.</summary>
    public Vector3 ToWorldDirection(Vector3 local) => Rotation * local;
    public Vector3 ToLocalDirection(Vector3 world) => Quaternion.Inverse(Rotation) * world;

    public void Translate(Vector3 way, Space space = Space.Self) => Position += space == Space.Self ? ToWorldDirection(way) : way;

    public void Rotate(Vector3 degrees, Space space = Space.Self) =>
        Rotation = space == Space.Self ? Rotation * Quaternion.Euler(degrees) : Quaternion.Euler(degrees) * Rotation;

    /// <summary>Turns it so that it looks at a point of the scene.</summary>
    public void LookAt(Vector3 point, Vector3? up = null)
    {
        var direction = point - Position;
        if (direction != Vector3.Zero) Rotation = Quaternion.LookRotation(direction, up ?? Vector3.Up);
    }

    public void LookAt(Transform target) => LookAt(target.Position);

    /// <summary>Called when the world matrix gets out of date, once until it is read again.</summary>
    protected internal virtual void OnMoved() { }

    /// <summary>Called when it has got another parent, or none.</summary>
    protected internal virtual void OnParentChanged() => Canvas.LeaveTop();

    /// <summary>Called when a child was added, removed or reordered.</summary>
    protected internal virtual void OnChildrenChanged() => List?.MarkTree();

    /// <summary>Called when a child has been switched on or off.</summary>
    protected internal virtual void OnChildActivityChanged(Transform child) { }

    protected internal void MarkMoved()
    {
        if (_outdated) return;
        _outdated = true;
        OnMoved();
        foreach (var child in ChildList) child.MarkMoved();
    }

    /// <summary>Copies the three local values without notifications; for trees that are still being built.</summary>
    internal void TakeValues(Transform original)
    {
        _position = original._position;
        _rotation = original._rotation;
        _scale = original._scale;
    }
}
