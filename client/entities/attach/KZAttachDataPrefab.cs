using Engine;

namespace KZ;

/// <summary>An object that a skill performance attaches to an actor, such as a weapon or an effect.</summary>
public sealed class KZAttachDataPrefab
{
    public string? ID { get; set; }
    public string? Path { get; set; }

    /// <summary>1 binds the object to the node <see cref="BindNodeName"/>.</summary>
    public int IsBind { get; set; }

    public string? BindNodeName { get; set; }

    /// <summary>1 also takes the node's rotation.</summary>
    public int BindRotation { get; set; }

    /// <summary>1 places the object inside the actor's skeleton.</summary>
    public int InsideBip { get; set; }

    /// <summary>Three numbers, like the other two offsets.</summary>
    public string? PositionOffset { get; set; }

    public string? RotationOffset { get; set; }
    public string? ScaleOffset { get; set; }

    /// <summary>The loaded object; <see cref="SetData"/> doesn't set it.</summary>
    public SceneObject? targetPrefab { get; set; }

    public void SetData(SDAttachDataPrefab sdData)
    {
        ID = sdData.ID;
        Path = sdData.Path;
        IsBind = sdData.IsBind;
        BindNodeName = sdData.BindNodeName;
        BindRotation = sdData.BindRotation;
        InsideBip = sdData.InsideBip;
        PositionOffset = sdData.PositionOffset;
        RotationOffset = sdData.RotationOffset;
        ScaleOffset = sdData.ScaleOffset;
    }
}
