/*
 * Checks how the JSON documents and databases of the update are read and written, and what the
 * records make of their values. The tests hand literal text to NimboUtil, through Read where a
 * record must come out, and compare the record or what its methods answer. Two tests also
 * serialize a record and look at the text, or at what is read back from it. They share no state,
 * and only the test of unfit texts runs a TestGame, because it looks at the log.
 */
using System.Linq;
using Engine;
using KZ;
using Nimbo;
using Xunit;
using static Nimbo.NimboFile;

namespace Tests;

/// <summary>The documents and databases of the hot update, as JSON.</summary>
public sealed class UpdateRecordTests
{
    /// <summary>
    /// The tag is a signed 16-bit number with four bits for each field: from the lowest, hash, zip,
    /// unzip strategy and storage. 529 is 0x0211, so hash 1, zip 1, unzip 2 and storage 0. Values
    /// without a meaning, as in 0x333, give the same as 0. -4096 is 0xF000, whose storage must come
    /// out as 15 and not as -1.
    /// </summary>
    [Theory]
    [InlineData(0, HashAlg._XX_HASH, ZipAlg._ZIP_NONE, UnzipStrategy._UNZIP_FILE_ONLY, 0)]
    [InlineData(529, HashAlg._XX_HASH, ZipAlg._ZIP_ZIP, UnzipStrategy._UNZIP_FOLDER_DEPTH, 0)]
    [InlineData(0x1122, HashAlg._CRC32_HASH, ZipAlg._ZIP_LZ4, UnzipStrategy._UNZIP_FILE_ONLY, 1)]
    [InlineData(0x333, HashAlg._XX_HASH, ZipAlg._ZIP_NONE, UnzipStrategy._UNZIP_FILE_ONLY, 0)]
    [InlineData(-4096, HashAlg._XX_HASH, ZipAlg._ZIP_NONE, UnzipStrategy._UNZIP_FILE_ONLY, 15)]
    public void A_tag_has_four_fields(int tag, HashAlg hash, ZipAlg zip, UnzipStrategy unzip, int storage)
    {
        var file = Read<NimboFile>($$"""{"NimboTag":{{tag}}}""");
        Assert.Equal((hash, zip, unzip, storage), (file.GetHashAlg(), file.GetZipAlg(), file.GetUnzipStrategy(), file.GetStorageTag()));
    }

    [Fact]
    public void A_file_is_written_with_its_stored_members_and_all_bits_that_were_ever_set()
    {
        // The tag starts with hash 1, and downloadConfig is set so that its absence from the text
        // below proves something.
        var file = new NimboFile { NimBoFilePath = @"a\b/c", NimboHash = uint.MaxValue, NimboTag = 1, downloadConfig = new() };
        file.SetHashAlg(HashAlg._CRC32_HASH);
        file.SetZipAlg(ZipAlg._ZIP_ZIP);
        file.SetUnzipStrategy(UnzipStrategy._UNZIP_FOLDER_DEPTH);
        file.SetStorageTag(15);
        Assert.Equal("c", file.FileDestName);
        // -3565 is 0xF213 as 16 bits. The setters add bits without clearing the old ones, so hash
        // 1 and the 2 of CRC32 make 3, followed by zip 1, unzip 2 and storage 15.
        Assert.Equal("""{"FileSize":0,"NimBoFilePath":"a\\b/c","NimboHash":4294967295,"NimboTag":-3565,"DownloadedPath":null}""",
            NimboUtil.SerializeObject(file));
    }

    /// <summary>
    /// An empty text and a JSON null give null silently, while the others also log an error.
    /// Numbers are not read from strings, 61440 is more than a signed 16-bit tag holds, and -1 does
    /// not fit the unsigned hash.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("null", false)]
    [InlineData("<html>", true)]
    [InlineData("[]", true)]
    [InlineData("""{"NimboIndexCollection":[{"nimboFileList":[""", true)]
    [InlineData("""{"NimboVersion":"1"}""", true)]
    [InlineData("""{"NimboIndexCollection":[{"nimboFileList":[{"NimboTag":61440}]}]}""", true)]
    [InlineData("""{"NimboIndexCollection":[{"nimboFileList":[{"NimboHash":-1}]}]}""", true)]
    public void A_text_that_does_not_fit_gives_no_record(string text, bool isLogged)
    {
        using var game = new TestGame();
        Assert.Null(NimboUtil.DeserializeObject<NimboGross>(text));
        Assert.Equal(isLogged, game.Log.Any(line => line.Kind == LogKind.Error));
    }

    [Fact]
    public void What_is_missing_or_null_keeps_its_default_except_in_a_package()
    {
        // The byte order mark and the unknown member are ignored. Names must match in case, so
        // "nimboversion" leaves the version at 0, and a null does not replace the default of a
        // string.
        var index = Read<NimboGross>("\uFEFF" + """{"unknown":[1],"nimboversion":3,"NimboRelatedPath":null,"NimboIndexCollection":[{}]}""");
        Assert.Equal((0, "", "http://127.0.0.1:8011/resourceDir/"), (index.NimboVersion, index.NimboRelatedPath, index.NimboServerPath));
        Assert.True(index.FilePackages is [{ filePackageAlias: null, filePackageDestDir: null, nimboFileList: null }]);
        Assert.Empty(Read<NimboGross>("""{"NimboIndexCollection":null}""").FilePackages);
    }

    [Fact]
    public void A_database_keeps_one_record_for_a_path_and_the_packages_that_nobody_asked_for()
    {
        // Of two records for "x" the first wins, with hash 1. "y" is there without a hash, so that
        // adding it below must replace a record and not append a second one.
        var database = Read<NimboDownloadedFileDatabase>("""
            {"packagesList":[
              {"filePackageAlias":"A","nimboFileList":[
                {"NimBoFilePath":"x","NimboHash":1},
                {"NimBoFilePath":"x","NimboHash":2},
                {"NimBoFilePath":"y"}
              ]},
              {"filePackageAlias":"B","nimboFileList":[{"NimBoFilePath":"z","NimboHash":4}]}
            ]}
            """);
        database.GetOrCreatePackage("A").AddClientFile(new() { NimBoFilePath = "y", NimboHash = 3 });
        // Names of packages are case-sensitive: "a" is a new, empty package, although "A" has an
        // "x".
        Assert.Null(database.GetOrCreatePackage("a").FindFileByName("x"));
        database.SyncPackages();

        var saved = Read<NimboDownloadedFileDatabase>(NimboUtil.SerializeObject(database)).packagesList;
        Assert.Equal(["A: x1 y3", "B: z4", "a:"], saved.Select(package =>
        {
            var files = package.nimboFileList!.Select(file => $" {file!.NimBoFilePath}{file.NimboHash}");
            return $"{package.filePackageAlias}:{string.Concat(files)}";
        }));
    }

    /// <summary>
    /// Versions 9 and 8 carry marks that keep them from production, which therefore gets a 5. The
    /// first entry with version 5 must win, since the second has no url, and the null entry must be
    /// skipped.
    /// </summary>
    [Theory]
    [InlineData(HotUpdater2Utils.EnvType._PRODUCTION, "first five")]
    [InlineData(HotUpdater2Utils.EnvType._TEST, "test")]
    [InlineData(HotUpdater2Utils.EnvType._TEMP, "temporary")]
    public void The_first_of_the_highest_versions_of_an_environment_is_the_latest(HotUpdater2Utils.EnvType env, string url)
    {
        var document = Read<HUResponseResource>("""
            {"resources":[
              null,
              {"version":3,"mark":4},
              {"version":5,"url":"first five"},
              {"version":5,"mark":6},
              {"version":9,"mark":2,"url":"test"},
              {"version":8,"mark":1,"url":"temporary"}
            ]}
            """);
        Assert.Equal(url, document.GetLastestRes(env)!.url);
    }

    /// <summary>
    /// The client is "V01". The null and the entry without a newest version are passed over, so the
    /// third decides. "x_V02" asks for more than the client has, and the pages then come from the
    /// entry whose internalCode equals the newest version, not from the "own" url. If no entry has
    /// that code, the client passes. A lowest version of mere underscores, or an empty newest one,
    /// makes the entry incomplete, and none is left to decide.
    /// </summary>
    [Theory]
    [InlineData(200, "V01", "new", "passes")]
    [InlineData(200, "x9_1_", "new", "passes")]
    [InlineData(200, "x_none", "new", "passes")]
    [InlineData(200, "x_V02", "new", "page store")]
    [InlineData(200, "x_V02", "unlisted", "passes")]
    [InlineData(200, "x_V02", "", "invalid")]
    [InlineData(200, "__", "new", "invalid")]
    [InlineData(404, "V01", "new", "invalid")]
    public void The_first_complete_entry_decides_on_the_client(int status, string lowest, string newest, string expected)
    {
        var document = Read<HUResponseVersion>($$"""
            {"status":{{status}},"clientVersionInfos":[
              null,
              {"allowMinVersion":"V99"},
              {"allowMinVersion":"{{lowest}}","curMaxVersion":"{{newest}}","url":"own"},
              {"internalCode":"new","url":"page","marketUrl":"store"}
            ]}
            """);
        string result = "invalid";
        if (document.IsVersionInfoValid())
            result = document.IsVersionCheckPass("V01", out string page, out string store) ? "passes" : $"{page} {store}";
        Assert.Equal(expected, result);
    }

    static T Read<T>(string text) where T : class => NimboUtil.DeserializeObject<T>(text)!;
}
