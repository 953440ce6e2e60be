using System;
using System.Linq;
using Google.FlatBuffers;
using OrbFS;
using OrbFSProtocol;
using Xunit;

namespace Tests;

public class StoreFormatTests
{
    [Theory]
    [InlineData(0, "F2981900F2981900")]
    [InlineData(6, "1900F2981900F298")]
    [InlineData(7, "00F2981900F29819")]
    [InlineData(8, "F2981900F2981900")]
    public void Scrambling_depends_on_the_position_in_the_data_file(int position, string zerosBecome)
    {
        var encoder = new OrbFSEncoder();
        encoder.Init("abc");
        var bytes = new byte[8];
        encoder.Encrypt(bytes, position);
        Assert.Equal(zerosBecome, Convert.ToHexString(bytes));
    }

    [Fact]
    public void A_file_read_in_pieces_is_unscrambled_like_a_whole_one()
    {
        var encoder = new OrbFSEncoder();
        encoder.Init(OrbFSConst.ORBFS_PASSWORD);
        byte[] plain = Enumerable.Range(0, 301).Select(i => (byte)(i * 7)).ToArray(), stored = [.. plain];
        encoder.Encrypt(stored, 5);
        for (int at = 0, length = 1; at < stored.Length; at += length++)
        {
            length = Math.Min(length, stored.Length - at);
            encoder.Encrypt(stored.AsSpan(at, length), 5 + at);
        }
        Assert.Equal(plain, stored);
    }

    [Fact]
    public void An_index_reads_the_same_through_accessors_and_by_position()
    {
        var builder = new FlatBufferBuilder(64);
        var first = FbOrbFSDBIndex.CreateFbOrbFSDBIndex(builder, 0xFFEEDDCC, builder.CreateString("ui/Größe.lua"), 70_000, 300, 200);
        var second = FbOrbFSDBIndex.CreateFbOrbFSDBIndex(builder, FsNameOffset: builder.CreateString("b"));
        var list = FbOrbFSDB.CreateFsIndexesVector(builder, [first, second]);
        builder.Finish(FbOrbFSDB.CreateFbOrbFSDB(builder, -3, 4, 0xFFFFFFF0, -5, list).Value);
        byte[] bytes = builder.SizedByteArray();

        RawStoreIndex.Entry[] expected = [new(0xFFEEDDCC, "ui/Größe.lua", 70_000, 300, 200), new(0, "b", 0, 0, 0)];
        Assert.Equal(expected, RawStoreIndex.Read(bytes));

        var index = FbOrbFSDB.GetRootAsFbOrbFSDB(new ByteBuffer(bytes));
        Assert.Equal((-3, 4, 0xFFFFFFF0, -5), (index.Verion, index.HashFunc, index.Signature, index.IndexCount));
        Assert.Equal(expected, Enumerable.Range(0, index.FsIndexesLength).Select(i => index.FsIndexes(i)!.Value)
            .Select(e => new RawStoreIndex.Entry(e.FsId, e.FsName!, e.FsOffset, e.FsSize, e.FsTableNumber)));
    }
}
