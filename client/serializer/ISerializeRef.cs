namespace Veltra;

/// <summary>
/// Marks a class whose objects are stored once for each <see cref="BinaryAsset"/>, however many members refer to them. Only such
/// objects may refer to each other in a circle.
/// </summary>
[SerializeType("8129e54d-cb34-43b6-84a5-d9e7747dd7a9")]
public interface ISerializeRef;
