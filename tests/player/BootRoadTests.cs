using System;
using System.IO;
using System.IO.Compression;
using System.Linq;
using Engine;
using SkiaSharp;
using Xunit;

namespace Tests.player;

/// <summary>From the first scene to the last manager, in a separate process, with a sound package and with damaged ones.</summary>
public sealed class BootRoadTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    const string Bundles = "assets/Bundles/Android/", Store = "assets/ORBFS/";

    static readonly string[] s_road =
    [
        "_boot_bundle", "_ApplySetting===MEDIUM", "----s_DefaultBundles not null", "UILaunchNotice Awake()",
        "-------after Boot awake----------", "-------AfterHotUpdate-------", "-------StartLauncher-------",
        " Ready", " InitedManager", " InitedLogger", " InitedDefaultAB", "The scripts have started", " InitedLua",
        " UITextTranslateHelper.Init",
    ];

    readonly TemporaryFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    /// <param name="download">A file in "_AB" that is cut short.</param>
    /// <param name="missing">The beginning of entries that the package lacks.</param>
    /// <param name="complaint">What the errors must contain. If it is null, there may be no errors.</param>
    [Theory]
    [InlineData("_boot_bundle", null, "_AB/_boot_bundle")]
    [InlineData("_default_bundle", null, "_AB/_default_bundle")]
    [InlineData(null, Bundles + "assetMapName.pbin", "assetMapName.pbin")]
    [InlineData(null, Store, null)]
    public void A_start_reaches_the_last_manager_and_shows_the_start_screen(string? download, string? missing, string? complaint)
    {
        if (download is not null)
        {
            // The first start clears away what has come with another package.
            Play(null, 1);
            Directory.CreateDirectory(_folder["data/files/_AB"]);
            File.WriteAllBytes(_folder["data/files/_AB/" + download], sample.Entries[Bundles + download][..5000]);
        }
        if (missing == Store)
        {
            var scripts = Directory.CreateDirectory(_folder["Assets/Veltra/Lua/Framework"]).FullName;
            File.WriteAllText(Path.Join(scripts, "RequireList.lua"),
                "function LuaGameAppStart() print('The scripts have started') end function SDDict_All() return {} end");
        }
        var (code, output, error) = Play(missing, 70, "--service", "nothing");
        Assert.Equal(0, code);
        // Without the asset map the last manager isn't reached, because its dictionary can't be loaded.
        var road = missing?.StartsWith(Bundles) == true ? s_road[..^1] : s_road;
        Assert.Equal(road, output.Split('\n').SelectMany(line => s_road.Where(line.EndsWith)).Distinct());
        // After the last manager, a release build logs only warnings and errors.
        if (road == s_road) Assert.EndsWith(s_road[^1], output.TrimEnd());
        if (complaint is not null) Assert.Contains(complaint, error);
        else Assert.Equal(Road.UsualWarning, error.Trim());

        using var picture = SKBitmap.Decode(_folder["last.png"]);
        var moon = picture.GetPixel(256, 31);
        var exit = picture.GetPixel(297, 163);
        Assert.True(moon is { Red: > 220, Blue: > 170 }, $"the moon is {moon}");
        Assert.True(exit is { Red: < 80, Blue: > 100 }, $"the exit button is {exit}");
    }

    [Fact]
    public void A_few_frames_show_the_updated_title_however_long_the_download_takes()
    {
        // The splash takes 57 of the 110 frames, and at this rate the download lasts longer than the rest.
        var (code, _, error) = Play(null, 110, "--fresh", "--press", "Ok", "--service", "rate=900000");
        Assert.True(code == 0, error);
        using var picture = SKBitmap.Decode(_folder["last.png"]);
        Assert.InRange(Enumerable.Range(60, 200).Count(x => picture.GetPixel(x, 56) is { Red: > 220, Green: > 150, Blue: < 200 }), 15, 150);
    }

    [Fact]
    public void Scripts_and_downloads_are_dropped_with_their_package_also_when_the_next_one_is_older()
    {
        var package = _folder["game.pkg"];
        File.Copy(sample.File, package);
        Directory.CreateDirectory(_folder["game.update"]);
        string[] game = ["--package", package, "--data", _folder["data"], "--size", "320x180", "--frames", "1"];
        PlayerTests.Play(game);
        string[] files = [_folder["data/files/ORBFS_FS_INDEX/ORBFS_DB"], _folder["data/files/_AB/lake"]];
        foreach (var file in files) WholeFile.Write(file, "another");
        PlayerTests.Play(game);
        Assert.All(files, file => Assert.True(File.Exists(file)));

        File.SetLastWriteTimeUtc(package, File.GetLastWriteTimeUtc(package).AddHours(-2));
        PlayerTests.Play(game);
        Assert.All(files, file => Assert.False(File.Exists(file)));
    }

    [Fact]
    public void The_game_also_starts_when_its_package_can_not_be_noted()
    {
        Directory.CreateDirectory(_folder["data/files/_HU2_PACKAGE" + WholeFile.HalfWritten]);
        var (code, _, error) = Play(null, 1);
        Assert.True(code == 0, error);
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

    (int Code, string Output, string Error) Play(string? missing, int frames, params string[] options)
    {
        var package = sample.File;
        if (missing is not null)
        {
            // An empty update folder, because the sample's update would bring the missing files.
            Directory.CreateDirectory(_folder["less.update"]);
            using var zip = ZipFile.Open(package = _folder["less.pkg"], ZipArchiveMode.Create);
            foreach (var (name, bytes) in sample.Entries.Where(entry => !entry.Key.StartsWith(missing)))
            {
                using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(bytes);
            }
        }
        return PlayerTests.Play(
        [
            "--package", package, "--data", _folder["data"], "--frames", $"{frames}",
            "--size", "320x180", "--screenshot", _folder["last.png"], .. options,
        ]);
    }
}
