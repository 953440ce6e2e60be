namespace Veltra;

/// <summary>How the serializer stores values of a type.</summary>
enum SerializedKind
{
    /// <summary>Numbers, booleans, characters and enumerations, by their type code.</summary>
    Primitive,

    /// <summary>Has another size on each machine, so it isn't stored.</summary>
    PointerSized,
    Guid,
    Structure,
    Text,
    Characters,
    Bytes,
    Array,
    List,
    Dictionary,
    Type,
    EngineObject,
    Class,
    Unknown,
}
