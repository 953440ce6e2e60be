using System;

namespace Engine;

/// <summary>How the packed form stores a value. Numbers come first, from narrow to wide.</summary>
enum Wire : byte
{
    Byte, Short, UShort, Int, UInt, Long, Float, Double,
    Bool, Color32, LayerMask, Vector2, Vector3, Vector4, Quaternion, Color, Rect, Bounds,
    Text, Curve, Reference, Record, List,
}

static class Wires
{
    /// <summary>Deeper trees are treated as damage: walks over them are recursive.</summary>
    public const int MaxTreeDepth = 200, MaxRecordDepth = 16;

    public const byte Version = 1;

    public static Wire Of(Type type) => SavedType.KindOf(type) switch
    {
        SavedKind.Int when type == typeof(byte) => Wire.Byte,
        SavedKind.Int when type == typeof(short) => Wire.Short,
        SavedKind.Int when type == typeof(ushort) => Wire.UShort,
        SavedKind.Int => Wire.Int,
        SavedKind.Long => type == typeof(uint) ? Wire.UInt : Wire.Long,
        SavedKind.Enum => Wire.Long,
        { } kind => Enum.Parse<Wire>(kind.ToString()),
        null => throw new ArgumentException($"{type} can't be saved"),
    };

    /// <summary>Bytes of a value, 0 where it varies.</summary>
    public static int Size(Wire wire) => wire switch
    {
        Wire.Byte or Wire.Bool => 1,
        Wire.Short or Wire.UShort => 2,
        Wire.Int or Wire.UInt or Wire.Float or Wire.Color32 or Wire.LayerMask => 4,
        Wire.Long or Wire.Double or Wire.Vector2 => 8,
        Wire.Vector3 => 12,
        Wire.Vector4 or Wire.Quaternion or Wire.Color or Wire.Rect => 16,
        Wire.Bounds => 24,
        _ => 0,
    };

    /// <summary>
    /// Whether a member can read what was stored when it had another type. A number may become wider or fractional, and a double may
    /// become a float.
    /// </summary>
    public static bool Fits(Wire stored, Wire member)
    {
        if (stored == member) return true;
        if (stored > Wire.Double || member > Wire.Double) return false;
        return stored < member || (stored == Wire.Double && member == Wire.Float);
    }
}
