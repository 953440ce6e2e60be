namespace Veltra;

/// <summary>
/// Stores objects as bytes without any names: what is read must have the same members in the same order as when it was written.
/// Meant for <see cref="BinaryAsset"/>, and for one thread.
/// </summary>
public static partial class BinarySerializer
{
    /// <summary>Deeper nesting is taken for a circle of objects when writing, and for damage when reading.</summary>
    const int MaxDepth = 500;

    /// <summary>This many elements may have no bytes of their own: those of a type without members, for instance.</summary>
    const int MaxEmptyElements = 100_000;

    /// <summary>
    /// The first byte of a value that may be null. Any other number begins the description of the value's type, and is the number
    /// of its array levels.
    /// </summary>
    public enum TypeMark : sbyte
    {
        /// <summary>The value has the very type of its member.</summary>
        None = -1,
        Null = -2,

        /// <summary>Begins the description of a generic type without arguments.</summary>
        GenericDefinition = -3,
    }
}
