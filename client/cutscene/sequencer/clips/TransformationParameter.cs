using Engine;

namespace Reel.ActionClips;

/// <summary>A position and a rotation that a clip uses: those of a transform when one is set, else stored ones in some space.</summary>
public struct TransformationParameter
{
    public Transform? transform;
    public Vector3 position;

    /// <summary>Euler angles.</summary>
    public Vector3 rotation;

    public TransformSpace space;
}
