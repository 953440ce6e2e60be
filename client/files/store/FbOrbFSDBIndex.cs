using System;
using Google.FlatBuffers;

namespace OrbFSProtocol;

/// <summary>Where one file of a packed store lies: data file, offset, size, and the hash of its bytes.</summary>
public struct FbOrbFSDBIndex : IFlatbufferObject
{
    const int FsIdAt = 4, FsNameAt = 6, FsOffsetAt = 8, FsSizeAt = 10, FsTableNumberAt = 12;

    Table table;

    public readonly ByteBuffer ByteBuffer => table.bb;

    public static FbOrbFSDBIndex GetRootAsFbOrbFSDBIndex(ByteBuffer buffer) => GetRootAsFbOrbFSDBIndex(buffer, new FbOrbFSDBIndex());

    public static FbOrbFSDBIndex GetRootAsFbOrbFSDBIndex(ByteBuffer buffer, FbOrbFSDBIndex target) =>
        target.__assign(buffer.GetInt(buffer.Position) + buffer.Position, buffer);

    public void __init(int position, ByteBuffer buffer) => table = new Table(position, buffer);

    public FbOrbFSDBIndex __assign(int position, ByteBuffer buffer)
    {
        __init(position, buffer);
        return this;
    }

    public readonly uint FsId => Number(FsIdAt);

    public readonly string? FsName => table.__offset(FsNameAt) is > 0 and var offset ? table.__string(offset + table.bb_pos) : null;

    /// <summary>The name's UTF-8 bytes, without allocating a string.</summary>
    public readonly ArraySegment<byte>? GetFsNameBytes() => table.__vector_as_arraysegment(FsNameAt);

    public readonly uint FsOffset => Number(FsOffsetAt);

    public readonly uint FsSize => Number(FsSizeAt);

    public readonly byte FsTableNumber =>
        table.__offset(FsTableNumberAt) is > 0 and var offset ? table.bb.Get(table.bb_pos + offset) : (byte)0;

    public static Offset<FbOrbFSDBIndex> CreateFbOrbFSDBIndex(FlatBufferBuilder builder, uint FsId = 0,
        StringOffset FsNameOffset = default, uint FsOffset = 0, uint FsSize = 0, byte FsTableNumber = 0)
    {
        StartFbOrbFSDBIndex(builder);
        AddFsSize(builder, FsSize);
        AddFsOffset(builder, FsOffset);
        AddFsName(builder, FsNameOffset);
        AddFsId(builder, FsId);
        AddFsTableNumber(builder, FsTableNumber);
        return EndFbOrbFSDBIndex(builder);
    }

    public static void StartFbOrbFSDBIndex(FlatBufferBuilder builder) => builder.StartTable(5);
    public static void AddFsId(FlatBufferBuilder builder, uint FsId) => builder.AddUint(0, FsId, 0);
    public static void AddFsName(FlatBufferBuilder builder, StringOffset FsNameOffset) => builder.AddOffset(1, FsNameOffset.Value, 0);
    public static void AddFsOffset(FlatBufferBuilder builder, uint FsOffset) => builder.AddUint(2, FsOffset, 0);
    public static void AddFsSize(FlatBufferBuilder builder, uint FsSize) => builder.AddUint(3, FsSize, 0);
    public static void AddFsTableNumber(FlatBufferBuilder builder, byte FsTableNumber) => builder.AddByte(4, FsTableNumber, 0);
    public static Offset<FbOrbFSDBIndex> EndFbOrbFSDBIndex(FlatBufferBuilder builder) => new(builder.EndTable());

    readonly uint Number(int slot) => table.__offset(slot) is > 0 and var offset ? table.bb.GetUint(table.bb_pos + offset) : 0;
}
