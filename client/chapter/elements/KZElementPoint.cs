using Engine;

namespace KZ;

/// <summary>A place on a floor at which an element of the level can stand.</summary>
public sealed class KZElementPoint(int floor, int pointIndex, Vector3 position)
{
    /// <summary>From 1 on.</summary>
    public int iFloorIndex { get; set; } = floor;

    /// <summary>From 0 on; the design tables count from 1.</summary>
    public int iPointIndex { get; set; } = pointIndex;

    public Vector3 vPosition { get; set; } = position;
    public bool bOccupied { get; set; }

    /// <summary>A transmit event finds its target by this number. It stays when the element that set it is hidden.</summary>
    public int iTransmitFlag { get; set; }

    /// <summary>Floor and point as the tables count them.</summary>
    public override string ToString() => $"({iFloorIndex}|{iPointIndex + 1})";
}
