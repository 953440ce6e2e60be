using System;
using System.IO;
using System.IO.Compression;
using System.Linq;
using SkiaSharp;
using Xunit;

namespace Tests.player;

/// <summary>From the first scene to the last manager, in a process of its own, with a sound package and with damaged ones.</summary>
public sealed class BootRoadTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    const string Bundles = "assets/Bundles/Android/", Store = "assets/ORBFS/";

    static readonly string[] s_road =
    [
        "_boot_bundle", "_ApplySetting===MEDIUM", "----s_DefaultBundles not null", "UILaunchNotice Awake()", "-------after Boot awake----------",
        "-------AfterHotUpdate-------", "-------StartLauncher-------", " Ready", " InitedManager", " InitedLogger", "The scripts have started", " InitedLua",
    ];

    readonly TemporaryFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    /// <param name="download">A file in "_AB" that is cut short.</param>
    /// <param name="missing">The beginning of entries that the package lacks.</param>
    /// <param name="complaint">What the errors must name; without one there may be none.</param>
    [Theory]
    [InlineData(null, null, null)]
    [InlineData("_boot_bundle", null, "_AB/_boot_bundle")]
    [InlineData("_default_bundle", null, "_AB/_default_bundle")]
    [InlineData(null, Bundles + "assetMapName.pbin", "assetMapName.pbin")]
    [InlineData(null, Store, null)]
    public void A_start_reaches_the_last_manager_and_shows_the_start_screen(string? download, string? missing, string? complaint)
    {
        if (download is not null)
        {
            Directory.CreateDirectory(_folder["data/files/_AB"]);
            File.WriteAllBytes(_folder["data/files/_AB/" + download], sample.Entries[Bundles + download][..5000]);
        }
        if (missing == Store)
        {
            var scripts = Directory.CreateDirectory(_folder["Assets/Veltra/Lua/Framework"]).FullName;
            File.WriteAllText(Path.Join(scripts, "RequireList.lua"), "function LuaGameAppStart() print('The scripts have started') end");
        }
        var (code, output, error) = Play(missing);
        Assert.Equal(0, code);
        Assert.Equal(s_road, output.Split('\n').SelectMany(line => s_road.Where(line.EndsWith)).Distinct());
        // A release build logs no ordinary line from there on.
        Assert.EndsWith(s_road[^1], output.TrimEnd());
        if (complaint is not null) Assert.Contains(complaint, error);
        // Another copy of the game may take its server away at any moment.
        else if (!output.Contains("No game server is started")) Assert.Equal("", error);

        using var picture = SKBitmap.Decode(_folder["last.png"]);
        var (moon, exit) = (picture.GetPixel(512, 62), picture.GetPixel(594, 327));
        Assert.True(moon is { Red: > 220, Blue: > 170 }, $"the moon is {moon}");
        Assert.True(exit is { Red: < 80, Blue: > 100 }, $"the exit button is {exit}");
    }

    [Theory]
    [InlineData(-1, true)]
    [InlineData(1, false)]
    public void The_copy_of_the_scripts_is_replaced_only_when_it_is_older_than_the_package(int hoursNewer, bool replaced)
    {
        var index = Path.Join(Directory.CreateDirectory(_folder["data/files/ORBFS_FS_INDEX"]).FullName, "ORBFS_DB");
        File.WriteAllText(index, "another");
        File.SetLastWriteTimeUtc(index, File.GetLastWriteTimeUtc(sample.File).AddHours(hoursNewer));
        Play(null);
        Assert.Equal(replaced ? sample.Entries[Store + "ORBFS_DB"] : "another"u8.ToArray(), File.ReadAllBytes(index));
    }

    [Theory]
    [InlineData("_boot_bundle")]
    [InlineData("_default_bundle")]
    public void Without_a_boot_bundle_the_game_names_it_and_quits(string bundle)
    {
        // If it didn't quit, it would play for an hour.
        var (_, output, error) = Play(Bundles + bundle, frames: 100_000);
        Assert.Matches($"can't start without .*{Bundles}{bundle}", error);
        Assert.DoesNotContain("StartLauncher", output);
    }

    (int Code, string Output, string Error) Play(string? missing, int frames = 64)
    {
        var package = sample.File;
        if (missing is not null)
        {
            using var zip = ZipFile.Open(package = _folder["less.pkg"], ZipArchiveMode.Create);
            foreach (var (name, bytes) in sample.Entries.Where(entry => !entry.Key.StartsWith(missing)))
            {
                using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(bytes);
            }
        }
        return PlayerTests.Play("--package", package, "--data", _folder["data"], "--frames", $"{frames}", "--size", "640x360", "--screenshot", _folder["last.png"]);
    }
}
