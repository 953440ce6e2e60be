namespace Engine;

/// <summary>How a rotation tween reads its degrees. Content stores the numbers.</summary>
public enum RotationMode
{
    /// <summary>To this rotation by the shortest way.</summary>
    Fast,

    /// <summary>To these angles, each counted through, full turns included.</summary>
    FastBeyond360,

    /// <summary>By these angles about the scene's axes.</summary>
    WorldAxisAdd,

    /// <summary>By these angles about the object's own axes.</summary>
    LocalAxisAdd,
}
