/*
 * Checks the bundle file format: where a bundle may lie, and how loading and the full check deal
 * with damage. All tests start from the same bytes, two assets and a scene packed once, and write
 * whole or spoiled copies of them to the game's folder. Damage has to end in a missing bundle or
 * asset and one error line, never in an exception.
 */
using System;
using System.IO;
using System.IO.Compression;
using System.IO.Hashing;
using System.Linq;
using System.Text;
using Engine;
using Xunit;

namespace Tests.engine.assets;

public class BundleFileTests
{
    /// <summary>
    /// Shared by all the tests, which must change only copies of it.
    /// </summary>
    static readonly byte[] s_bundle = Bundle();

    static byte[] Bundle()
    {
        var writer = new BundleWriter("b") { Settings = { ["key"] = "value" } };
        writer.Add("Assets/Text.txt", typeof(TextAsset), Encoding.UTF8.GetBytes("content"));
        writer.Add("Assets/Link.asset", typeof(Link), Encoding.UTF8.GetBytes("link"), [new("b", "Assets/Text.txt", typeof(TextAsset))]);
        // The scene's 20 bytes come last in the file, after the asset bytes "content" and "link";
        // the tests below count back from the end on that basis.
        writer.AddScene("Assets/Scenes/S.scene", new byte[20]);
        return writer.Write();
    }

    [Theory]
    [InlineData("plain", 0)]
    [InlineData("plain", 10)]
    [InlineData("block", 37)]
    [InlineData("block", 47)]
    [InlineData("package.zip!assets/block", 47)]
    [InlineData("jar:file://package.zip!/assets/block", 47)]
    public void The_same_bytes_load_wherever_they_lie(string place, long offset)
    {
        using var game = new TestGame();
        // 37 bytes in front and a second bundle behind, so a reader can't take the start or the
        // end of the file for those of the bundle. The offset may point to the start, 37, or to
        // the signature ten bytes later, 47.
        byte[] block = [.. new byte[37], .. s_bundle, .. s_bundle];
        File.WriteAllBytes(Path.Combine(game.Folder, "plain"), s_bundle);
        File.WriteAllBytes(Path.Combine(game.Folder, "block"), block);
        using (var zip = ZipFile.Open(Path.Combine(game.Folder, "package.zip"), ZipArchiveMode.Create))
        using (var entry = zip.CreateEntry("assets/block", CompressionLevel.NoCompression).Open())
            entry.Write(block);
        var path = place.StartsWith("jar:") ? place.Replace("package", game.Folder + "/package") : game.Folder + "/" + place;

        var request = AssetBundle.LoadFromFileAsync(path, offset);
        game.Step();
        foreach (var bundle in new[] { AssetBundle.LoadFromFile(path, offset), request.Bundle })
        {
            Assert.Equal("content", bundle!.LoadAsset<TextAsset>("text")!.Text);
            Assert.Equal(["Assets/Scenes/S.scene"], bundle.ScenePaths);
        }
        Assert.Empty(game.Log);
    }

    [Fact]
    public void A_bundle_that_is_none_gives_one_error_line()
    {
        using var game = new TestGame();
        var path = Path.Combine(game.Folder, "bundle");
        // Every shorter length, from the empty file to one byte too few, has to be refused.
        for (var length = 0; length < s_bundle.Length; length++) Refused(s_bundle[..length], 0);
        // Offset and size of the fields: signature, version, file length, length and checksum of the directory.
        foreach (var (at, size) in new[] { (10, 4), (14, 4), (18, 8), (26, 4), (30, 4) })
            foreach (var value in new byte[] { 0, 1, 0x7F, 0xFF })
                Refused([.. s_bundle[..at], .. Enumerable.Repeat(value, size), .. s_bundle[(at + size)..]], 0);
        foreach (var offset in new[] { -1, 1, 11, 1000, long.MaxValue }) Refused(s_bundle, offset);
        File.Delete(path);
        // With null nothing is written, so this is the case of a file that doesn't exist.
        Refused(null, 0);

        void Refused(byte[]? bytes, long offset)
        {
            if (bytes is not null) File.WriteAllBytes(path, bytes);
            // Cleared each time, so that the single line below belongs to this attempt.
            game.Log.Clear();
            Assert.True(AssetBundle.LoadFromFile(path, offset) == null, $"{bytes?.Length} bytes at {offset}");
            var (kind, text) = Assert.Single(game.Log);
            Assert.Equal(LogKind.Error, kind);
            Assert.StartsWith($"{path} at {offset}: ", text);
        }
    }

    [Fact]
    public void Any_flipped_bit_is_found_by_the_whole_check_and_costs_a_load_one_line()
    {
        using var game = new TestGame();
        var path = Path.Combine(game.Folder, "bundle");
        File.WriteAllBytes(path, s_bundle);
        Assert.Null(AssetBundle.FindDamage(path));
        var sceneStart = s_bundle.Length - 20;
        for (var at = BundleFormat.Lead; at < s_bundle.Length; at++)
        {
            var bytes = s_bundle.ToArray();
            // One bit per byte, at a position that moves on with each byte: byte 8 has bit 0
            // flipped, byte 9 bit 1.
            bytes[at] ^= (byte)(1 << at % 8);
            File.WriteAllBytes(path, bytes);
            game.Log.Clear();
            Assert.True(AssetBundle.FindDamage(path) is not null, $"byte {at}");
            // Damage in the scene is left to the full check; LoadAllAssets reads only the two
            // assets.
            if (at >= sceneStart) continue;

            var bundle = AssetBundle.LoadFromFile(path);
            if (bundle)
            {
                // If the bundle opens at all, the damage lies in one asset's bytes, and the other
                // one still loads.
                Assert.Single(bundle.LoadAllAssets());
                bundle.Unload(true);
            }
            Assert.Equal(LogKind.Error, Assert.Single(game.Log).Kind);
        }
    }

    [Fact]
    public void No_spoiled_byte_of_the_directory_gets_out_of_hand()
    {
        using var game = new TestGame();
        var path = Path.Combine(game.Folder, "bundle");
        // Where the asset bytes begin: the file's length less both assets and the scene. The
        // directory ends here.
        var data = s_bundle.Length - "contentlink".Length - 20;
        const int Directory = BundleFormat.Lead + BundleFormat.HeadLength;
        for (var at = Directory; at < data; at++)
        {
            var bytes = s_bundle.ToArray();
            // Even positions change by one bit, which gives plausible but wrong values; odd ones
            // have all their bits inverted, which gives extreme ones.
            bytes[at] ^= at % 2 == 0 ? (byte)1 : (byte)0xFF;
            // With a matching checksum, or the parser would never see the byte.
            BitConverter.TryWriteBytes(bytes.AsSpan(Directory - 4), Crc32.HashToUInt32(bytes.AsSpan(Directory..data)));
            File.WriteAllBytes(path, bytes);
            var before = GC.GetAllocatedBytesForCurrentThread();
            var bundle = AssetBundle.LoadFromFile(path);
            if (bundle)
            {
                bundle.LoadAllAssets();
                bundle.Unload(true);
            }
            // Whether the bundle loads doesn't matter here. The limit catches a spoiled count or
            // length that is used to reserve memory before it is checked.
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);
        }
    }
}
