namespace Engine;

/// <summary>What a saved member holds, as far as templates and copies must tell it apart.</summary>
public enum SavedKind : byte
{
    Bool, Int, Long, Float, Double, Text, Enum,
    Vector2, Vector3, Vector4, Quaternion, Color, Color32, Rect, Bounds, LayerMask,
    Curve, Reference, Record, List,
}
