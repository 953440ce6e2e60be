/*
 * Checks how VFileSystem joins two layers: the files packaged in the game's zip, which are only
 * read, and the folder OuterPackage below the persistent path, whose files hide the packaged ones
 * and which takes the writes. The tests build a small zip, start a game on it, place outer files
 * with PutOuter where they need them, call the file system and compare its answers with the real
 * folder. Every test has a game of its own, so none depends on what another has written.
 */
using System;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using Engine;
using Veltra.Core.FileSystem;
using Veltra.Framework;
using Xunit;
using static Tests.ZippedGame;

namespace Tests;

public class LayerTests
{
    const string Name = "a/b.txt";

    /// <summary>Bytes that the zip returns in pieces, and for which a copy fills its buffer three times.</summary>
    static readonly byte[] s_large = [.. Enumerable.Range(0, 300_000).Select(i => (byte)(i * (long)i >> 7))];

    static string Outer(string name) => $"{Application.PersistentPath}/OuterPackage/{name}";

    static void PutOuter(string name, string text) => WholeFile.Write(Outer(name), text);

    // What the file contains after "X" was written to it, or the exception: if it was in the package, in both layers, and in neither.
    [Theory]
    [InlineData(FileMode.CreateNew, nameof(IOException), nameof(IOException), "X")]
    [InlineData(FileMode.Create, "X", "X", "X")]
    [InlineData(FileMode.Open, "Xnner", "Xuter", nameof(FileNotFoundException))]
    [InlineData(FileMode.OpenOrCreate, "Xnner", "Xuter", "X")]
    [InlineData(FileMode.Truncate, "X", "X", nameof(FileNotFoundException))]
    [InlineData(FileMode.Append, "innerX", "outerX", "X")]
    public void Writing_goes_to_the_outer_layer(FileMode mode, string inner, string both, string neither)
    {
        // .NET allows Append only with write access, so that mode isn't tried with ReadWrite.
        foreach (var access in mode == FileMode.Append ? [FileAccess.Write] : new[] { FileAccess.Write, FileAccess.ReadWrite })
        {
            using var game = Launched(Text("deep/er/inner", "inner"), Text("both", "inner"));
            PutOuter("both", "outer");
            Assert.Equal([inner, both, neither], new[] { "deep/er/inner", "both", "neither" }.Select(Write));

            string Write(string name)
            {
                try
                {
                    // The stream must be closed before the file is read. With Open, "inner"
                    // becomes "Xnner": the packaged file is copied out and only its first byte is
                    // overwritten, while Create and Truncate leave just "X".
                    using (var stream = VFileSystem.OpenFile(name, mode, access)!) stream.Write("X"u8);
                    return File.ReadAllText(Outer(name));
                }
                catch (IOException e) { return e.GetType().Name; }
            }
        }
    }

    [Fact]
    public void Reading_takes_the_outer_file_while_there_is_one()
    {
        // The text starts with a byte order mark, which none of the readings below may return.
        using var game = Launched(Text(Name, "\uFEFFgrün\r\n\nend\n"), ("large", s_large));
        PutOuter(Name, "outer");
        Assert.Equal(("outer", Outer(Name)), (Opened(), VFileSystem.GetABReadRealPath(Name)));
        Assert.Equal("outer", VFileSystem.ReadAllText(Name));

        OuterPackage.Clear();
        Assert.Equal(("grün\r\n\nend\n", $"{game.Package}!assets/{Name}"), (Opened(), VFileSystem.GetABReadRealPath(Name)));
        Assert.Equal(["grün", "", "end"], VFileSystem.ReadAllLines(Name, Encoding.UTF8));
        Assert.Equal(s_large, VFileSystem.ReadAllBytes("large"));

        Assert.Null(VFileSystem.OpenFile("A/B.txt", FileMode.Open, FileAccess.Read));
        Assert.Throws<FileNotFoundException>(() => VFileSystem.ReadAllBytes("missing"));
        Assert.All(Enum.GetValues<FileMode>().Except([FileMode.Open]),
            mode => Assert.Throws<ArgumentException>(() => VFileSystem.OpenFile(Name, mode, FileAccess.Read)));
        Assert.Throws<ArgumentNullException>("virtualPath", () => VFileSystem.Exists(""));

        static string Opened()
        {
            using var reader = new StreamReader(VFileSystem.OpenFile(Name, FileMode.Open, FileAccess.Read)!);
            return reader.ReadToEnd();
        }
    }

    [Theory]
    [InlineData(CompressionLevel.NoCompression)]
    [InlineData(CompressionLevel.Optimal)]
    public void A_script_reads_seeks_and_writes_the_files_of_both_layers(CompressionLevel packing)
    {
        using var folder = new TemporaryFolder();
        using (var zip = ZipFile.Open(folder["game.pkg"], ZipArchiveMode.Create))
        {
            Add(zip.CreateEntry("engine/player", CompressionLevel.NoCompression), new BundleWriter("player").Write());
            Add(zip.CreateEntry("assets/wish", packing), "a calm lake"u8.ToArray());
        }
        // The numbers in the script are values of .NET enums: mode 3 is Open, access 1 is Read and
        // 3 is ReadWrite, and the origins 0 and 2 are the start and the end.
        using var game = new ScriptGame(folder["game.pkg"]).Start("""
            function open(access) return Veltra.Framework.VFileSystem.OpenFile("wish", 3, access) end
            function look(file) return file.Length, file:Seek(2, 0), file:Read(4), file.Position, file:Read(2^31 - 1), #file:Read(1) end
            """);
        // Of the 11 bytes, "calm" is read from 2 to 6, then the huge request returns the 5 that
        // are left, and a read at the end gives an empty string.
        Assert.Equal("11, 2, calm, 6,  lake, 0", game.Eval("return look(open(1))"));
        // Four bytes before the end is position 7, so the 7 written bytes replace "lake" and make
        // the file 14 long. The bytes 0 and 255 show that a script's string is written byte for
        // byte.
        game.Eval("file = open(3) file:Seek(-4, 2) file:Write('night\\0\\255') file:Close()");
        Assert.Equal([.. "a calm night\0"u8, 255], File.ReadAllBytes(Outer("wish")));
        Assert.StartsWith("14, 2, calm, 6,  night", game.Eval("return look(open(1))"));
        Assert.StartsWith("false, ", game.Eval("return pcall(function() file:Write('closed') end)"));
    }

    /// <summary>
    /// The package knows a folder only if the zip has an entry for it that ends in a slash, so "a"
    /// doesn't exist although a file lies in it. "x/y" exists because its outer folder is made
    /// below.
    /// </summary>
    [Theory]
    [InlineData(Name, true, false)]
    [InlineData("/" + Name, false, false)]
    [InlineData("a", false, false)]
    [InlineData("listed/", false, true)]
    [InlineData("listed", false, false)]
    [InlineData("engine/player", false, false)]
    [InlineData("x/y", false, true)]
    [InlineData("x/y/z.txt", false, false)]
    [InlineData("top.txt", false, false)]
    public void A_packaged_folder_exists_only_by_its_own_entry(string path, bool file, bool folder)
    {
        using var game = Launched(Text(Name, ""), Text("listed/", ""));
        foreach (string name in new[] { "x/y/z.txt", "top.txt", "/top.txt" }) VFileSystem.CreateParentDirectory(name);
        Assert.Equal((file, folder, file || folder),
            (VFileSystem.ExistsFile(path), VFileSystem.ExistsDirectory(path), VFileSystem.Exists(path)));
    }

    [Fact]
    public void Files_are_listed_without_their_first_folder()
    {
        // This game isn't launched yet, as the list stays empty until VeltraFramework.Start. From
        // then on "a/b/x.ext" is listed as "b/x.ext", and "z.extra" is left out because the suffix
        // must stand at the end.
        using var game = new ZippedGame(Text("a/b/x.ext", ""), Text("y.ext", ""), Text("z.extra", ""));
        Assert.Empty(InnerPackage.ListFileWithSuffix(".ext"));
        VeltraFramework.Start();
        Assert.Equal(["b/x.ext", "y.ext"], InnerPackage.ListFileWithSuffix(".ext"));
    }

    [Fact]
    public void A_copy_that_is_killed_never_hides_the_packaged_file()
    {
        using var game = Launched((Name, s_large));
        // The disk stops one change later in each round, until a copy gets through undisturbed. So
        // the copy is cut at each of its steps, and the full content must be readable after every
        // cut.
        for (int changes = 0; ; changes++)
        {
            var disk = new StoppedDisk(changes);
            Disk.Current = disk;
            var failure = Record.Exception(() => VFileSystem.OpenFile(Name, FileMode.Append, FileAccess.Write)!.Dispose());
            Disk.Current = new Disk();
            Assert.Equal(disk.Stopped, failure is IOException);
            Assert.Equal(s_large, VFileSystem.ReadAllBytes(Name));
            if (!disk.Stopped) break;
        }
        Assert.Equal([Outer(Name)], Directory.GetFiles(Outer("a")));
        Assert.Throws<IOException>(() => OuterPackage.CopyFromInternal(Name));
    }

    /// <summary>
    /// "../OuterPackage2/file" leads to a folder whose path begins like the outer one, so comparing
    /// the paths without a separator at the end would accept it.
    /// </summary>
    [Theory]
    [InlineData("../secret/file")]
    [InlineData("a/../../secret/file")]
    [InlineData("../OuterPackage2/file")]
    [InlineData("..\\secret/file")]
    [InlineData("a\0/file")]
    public void A_path_that_leaves_the_file_system_reaches_nothing(string path)
    {
        // The package holds an entry of the same name, so a refusal can't be mistaken for a
        // missing file.
        using var game = Launched(Text(path.Replace('\0', '0'), "packaged"));
        WholeFile.Write(Application.PersistentPath + "/secret/file", "secret");
        string[] before = Everything();
        Func<string, bool>[] questions =
        [
            VFileSystem.Exists, VFileSystem.ExistsFile, VFileSystem.ExistsDirectory,
            p => VFileSystem.OpenFile(p, FileMode.Open, FileAccess.Read) != null,
        ];
        Action<string>[] demands =
        [
            p => VFileSystem.ReadAllBytes(p),
            p => VFileSystem.ReadAllText(p, Encoding.UTF8),
            p => VFileSystem.ReadAllLines(p, Encoding.UTF8),
            p => VFileSystem.GetABReadRealPath(p),
            p => VFileSystem.OpenFile(p, FileMode.Create, FileAccess.Write),
            VFileSystem.CreateDirectory, VFileSystem.CreateParentDirectory, OuterPackage.CopyFromInternal,
        ];
        Assert.All(questions, ask => Assert.False(ask(path)));
        Assert.All(demands, demand => Assert.Throws<ArgumentException>(() => demand(path)));
        // Each of the 12 calls logs one error. The two snapshots compare only names, so the text
        // of the secret is checked separately.
        Assert.Equal(questions.Length + demands.Length, game.Errors.Length);
        Assert.Equal(before, Everything());
        Assert.Equal("secret", File.ReadAllText(Application.PersistentPath + "/secret/file"));

        string[] Everything() => Directory.GetFileSystemEntries(game.Game.Folder, "*", SearchOption.AllDirectories);
    }

    [Fact]
    public void The_background_copy_fills_the_outer_layer_with_the_listed_files_or_tells_why_not()
    {
        var list = new BinaryRecord("OtherFileList", ("m_ListFileName", BinaryRecord.List(Name, "missing")));
        using var game = Launched(Text(Name, "listed"), Text("unlisted", ""), ("VeltraSetting/OtherFileList", list.Bytes()));
        PutOuter("old", "");
        var launcher = new FileSystemLauncher();
        // Called directly, the work runs to its end on this thread. The old outer file is cleared,
        // the listed one is copied, and the exception for "missing" is kept for _Update.
        launcher._CopyThread(null);
        Assert.Equal([Outer(Name)], Directory.GetFiles(Outer(""), "*", SearchOption.AllDirectories));
        // Without a handler _Update throws the kept exception, and with one it hands it over. The
        // first throw doesn't use it up.
        Assert.Throws<FileNotFoundException>(launcher._Update);

        Exception? heard = null;
        launcher.OnException = e => heard = e;
        launcher._Update();
        Assert.IsType<FileNotFoundException>(heard);
    }
}
