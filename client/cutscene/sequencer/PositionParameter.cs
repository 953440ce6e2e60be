using Engine;

namespace Reel;

/// <summary>A position that a clip uses: that of a transform when one is set, else a vector in some space.</summary>
public struct PositionParameter
{
    [Saved("transform")] Transform? _transform;
    [Saved("vector")] Vector3 _vector;
    [Saved("space")] TransformSpace _space;

    public PositionParameter(Vector3 vector, TransformSpace space)
    {
        _vector = vector;
        _space = space;
    }

    /// <summary>Whether curves may move it, which they can't when it follows a transform.</summary>
    public readonly bool useAnimation => !_transform;

    public readonly TransformSpace space => _transform ? TransformSpace.WorldSpace : _space;

    public Transform? transform { readonly get => _transform; set => _transform = value; }

    public Vector3 value { readonly get => _transform ? _transform.Position : _vector; set => _vector = value; }

    public override readonly string ToString() =>
        _transform ? _transform.Name : $"({_vector.x:F1}, {_vector.y:F1}, {_vector.z:F1})";
}
