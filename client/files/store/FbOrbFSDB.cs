using Google.FlatBuffers;

namespace OrbFSProtocol;

/// <summary>Index of a packed file store: one entry per file, read in place.</summary>
public struct FbOrbFSDB : IFlatbufferObject
{
    // Each field's position in the vtable, which has two header entries and then one entry per field, of two bytes each.
    const int VerionAt = 4, HashFuncAt = 6, SignatureAt = 8, IndexCountAt = 10, FsIndexesAt = 12;

    Table table;

    public readonly ByteBuffer ByteBuffer => table.bb;

    public static FbOrbFSDB GetRootAsFbOrbFSDB(ByteBuffer buffer) => GetRootAsFbOrbFSDB(buffer, new FbOrbFSDB());

    public static FbOrbFSDB GetRootAsFbOrbFSDB(ByteBuffer buffer, FbOrbFSDB target) =>
        target.__assign(buffer.GetInt(buffer.Position) + buffer.Position, buffer);

    public void __init(int position, ByteBuffer buffer) => table = new Table(position, buffer);

    public FbOrbFSDB __assign(int position, ByteBuffer buffer)
    {
        __init(position, buffer);
        return this;
    }

    public readonly sbyte Verion => Field(VerionAt) is > 0 and var at ? table.bb.GetSbyte(at) : (sbyte)0;

    public readonly sbyte HashFunc => Field(HashFuncAt) is > 0 and var at ? table.bb.GetSbyte(at) : (sbyte)0;

    public readonly uint Signature => Field(SignatureAt) is > 0 and var at ? table.bb.GetUint(at) : 0;

    public readonly short IndexCount => Field(IndexCountAt) is > 0 and var at ? table.bb.GetShort(at) : (short)0;

    public readonly int FsIndexesLength => table.__offset(FsIndexesAt) is > 0 and var offset ? table.__vector_len(offset) : 0;

    public readonly FbOrbFSDBIndex? FsIndexes(int j) =>
        table.__offset(FsIndexesAt) is > 0 and var offset
            ? new FbOrbFSDBIndex().__assign(table.__indirect(table.__vector(offset) + j * 4), table.bb)
            : null;

    public static Offset<FbOrbFSDB> CreateFbOrbFSDB(FlatBufferBuilder builder, sbyte Verion = 0, sbyte HashFunc = 0,
        uint Signature = 0, short IndexCount = 0, VectorOffset FsIndexesOffset = default)
    {
        StartFbOrbFSDB(builder);
        AddFsIndexes(builder, FsIndexesOffset);
        AddSignature(builder, Signature);
        AddIndexCount(builder, IndexCount);
        AddHashFunc(builder, HashFunc);
        AddVerion(builder, Verion);
        return EndFbOrbFSDB(builder);
    }

    public static void StartFbOrbFSDB(FlatBufferBuilder builder) => builder.StartTable(5);
    public static void AddVerion(FlatBufferBuilder builder, sbyte Verion) => builder.AddSbyte(0, Verion, 0);
    public static void AddHashFunc(FlatBufferBuilder builder, sbyte HashFunc) => builder.AddSbyte(1, HashFunc, 0);
    public static void AddSignature(FlatBufferBuilder builder, uint Signature) => builder.AddUint(2, Signature, 0);
    public static void AddIndexCount(FlatBufferBuilder builder, short IndexCount) => builder.AddShort(3, IndexCount, 0);
    public static void AddFsIndexes(FlatBufferBuilder builder, VectorOffset FsIndexesOffset) =>
        builder.AddOffset(4, FsIndexesOffset.Value, 0);

    public static VectorOffset CreateFsIndexesVector(FlatBufferBuilder builder, Offset<FbOrbFSDBIndex>[] data)
    {
        StartFsIndexesVector(builder, data.Length);
        for (int i = data.Length - 1; i >= 0; i--)
            builder.AddOffset(data[i].Value);
        return builder.EndVector();
    }

    public static void StartFsIndexesVector(FlatBufferBuilder builder, int numElems) => builder.StartVector(4, numElems, 4);

    public static Offset<FbOrbFSDB> EndFbOrbFSDB(FlatBufferBuilder builder) => new(builder.EndTable());

    /// <summary>Position of a field's value in the buffer, 0 when the table lacks it.</summary>
    readonly int Field(int slot) => table.__offset(slot) is > 0 and var offset ? table.bb_pos + offset : 0;
}
