using Engine;

namespace KZ;

/// <summary>A bound node of a character in a snapshot.</summary>
public sealed class KZSnapshotCharacterNode
{
    public string name = "";
    public bool active = true;
    public Vector3 localPosition, localEulerAngles, localScale;
}
