using System;

namespace Engine;

/// <summary>A shape that rays hit and bodies touch. It belongs to the nearest <see cref="Body"/> on its object or above it.</summary>
public abstract class Collider : Behaviour
{
    /// <summary>Its axis-aligned bounds; empty while its position or size is NaN or infinite.</summary>
    internal Vector3 Min, Max;

    internal Shape Shape;
    internal Body? Body;

    /// <summary>Gets a new, higher value each time it is switched on, which ends its old contacts. 0 while it is off.</summary>
    internal int Number;

    static readonly Vector3 s_nowhere = Vector3.One * float.PositiveInfinity;

    Matrix4x4 _place;
    bool _changed = true, _reported;

    /// <summary>A trigger stops nothing, but reports what enters and leaves it.</summary>
    [Saved("isTrigger")]
    public bool IsTrigger
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (Number != 0) Number = Physics.NextNumber();
        }
    }

    /// <summary>The object whose components get its contact callbacks.</summary>
    internal SceneObject Listener => Body ? Body.Owner : Owner;

    internal bool IsPlaced => Min.x <= Max.x;

    internal bool Reaches(Vector3 min, Vector3 max) =>
        Min.x <= max.x && Max.x >= min.x && Min.y <= max.y && Max.y >= min.y && Min.z <= max.z && Max.z >= min.z;

    internal override void OnSwitchedOn() => Physics.Add(this);
    internal override void OnSwitchedOff() => Physics.Remove(this);

    /// <summary>Its shape, with the size in the scene but the centre in local space. With null it touches nothing.</summary>
    private protected abstract Shape? Measure(Vector3 scale);

    /// <summary>Where a ray gets into it.</summary>
    internal virtual bool Hit(Ray ray, float distance, out float at, out Vector3 normal) =>
        Shape.Point(ray.origin).Sweep(ray.direction, distance, Shape, 0, out at, out normal) && at > 0;

    /// <summary>Brings the shape to where the object stands now.</summary>
    internal void Refresh()
    {
        ref readonly var place = ref Owner.TransformField.ToWorld;
        if (!_changed && place.Equals(_place)) return;
        _place = place;
        _changed = false;
        var measured = Measure(new(place.AxisX.Length, place.AxisY.Length, place.AxisZ.Length));
        if (measured is null) (Min, Max) = (s_nowhere, -s_nowhere);
        else Place(measured.Value, place, Owner.TransformField.Rotation.Normalized);
    }

    private protected void Changed() => _changed = true;

    void Place(in Shape measured, in Matrix4x4 place, Quaternion rotation)
    {
        Shape = measured;
        Shape.Center = place.MultiplyPoint3x4(Shape.Center);
        Shape.Half = Vector3.Max(Shape.Half, -Shape.Half);
        Shape.Radius = MathF.Abs(Shape.Radius);
        Shape.X = rotation * Vector3.Right;
        Shape.Y = rotation * Vector3.Up;
        Shape.Z = rotation * Vector3.Forward;
        var extents = Shape.Extents + Vector3.One * Physics.Touching;
        (Min, Max) = (Shape.Center - extents, Shape.Center + extents);
        if (float.IsFinite((Max - Min).LengthSquared)) return;
        (Min, Max) = (s_nowhere, -s_nowhere);
        if (!_reported)
            Log.Error($"{Describe()} touches nothing: its place or size is no number (position {Owner.TransformField.Position})");
        _reported = true;
    }
}
