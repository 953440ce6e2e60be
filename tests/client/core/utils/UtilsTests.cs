/*
 * Covers general helpers for ids, hashes, bit masks, preferences, files, sizes and colours. Tests
 * that touch stored settings, files or the id counter open a TestGame of their own and dispose it
 * at the end, so that nothing carries over. The others call pure functions and need no game.
 */
using System;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class UtilsTests
{
    [Fact]
    public void Ids_start_again_after_the_last_one_and_in_each_run()
    {
        for (int run = 0; run < 2; run++)
        {
            using var game = new TestGame();
            int[] ids = [.. Enumerable.Range(0, 990_002).Select(_ => Utils.GenerateNextID())];
            // The ids run from 10,001 to 1,000,001, which makes 990,001 of them, so the next call
            // is the first to start over. The second run shows that a new game resets the counter.
            Assert.Equal((10_001, 1_000_001, 10_001), (ids[0], ids[^2], ids[^1]));
        }
    }

    [Fact]
    public void The_hash_of_a_text_is_murmur()
    {
        Assert.Equal(540863400u, Utils.GetHashCode("abc"));
        (string Text, uint Hash)[] known =
            [("a", 0x7FA09EA6), ("aa", 0x5D211726), ("aaaa", 0x5A97808A), ("Hello, world!", 0x24884CBA), ("ππππππππ", 0xD58063C1)];
        // The texts are 1, 2, 4, 13 and 16 bytes long in UTF-8, so both whole blocks of four and
        // leftover bytes are hashed.
        Assert.All(known, pair => Assert.Equal(pair.Hash, Murmur3.Hash(Encoding.UTF8.GetBytes(pair.Text), 0x9747B28C)));
    }

    /// <summary>
    /// 5 has only one of the two bits of 3, so that mask is not there, while an empty mask always
    /// is. Index 33 wraps to bit 1, which has the value 2, and index 31 reaches the sign bit.
    /// </summary>
    [Fact]
    public void A_mask_is_there_with_all_its_bits_and_an_index_goes_round() => Assert.Equal((true, false, 2, true),
        (Utils.TestEnumBitStatus(5, 0), Utils.TestEnumBitStatus(5, 3), Utils.SetBitMask(0, 33), Utils.TestBitMask(int.MinValue, 31)));

    /// <summary>
    /// With nothing stored music is on at 80, and a negative volume also counts as not set, but 0
    /// is kept. Only the word true, in any case, switches it on, so "1" means off.
    /// </summary>
    [Theory]
    [InlineData(null, null, true, 80)]
    [InlineData("TRUE", -1f, true, 80)]
    [InlineData("false", 0f, false, 0)]
    [InlineData("1", 35f, false, 35)]
    public void Music_follows_its_own_preferences_and_is_off_while_live(string? stored, float? storedVolume, bool on, float volume)
    {
        using var game = new TestGame();
        if (stored != null) Utils.SetPrefString("MusicIsOn", stored);
        if (storedVolume != null) Utils.SetPrefFloat("MusicVolume", storedVolume.Value);
        Assert.Equal((on, volume, true, 80), (Utils.IsMusicOn(), Utils.GetMusicVolume(), Utils.IsSoundOn(), Utils.GetSoundVolume()));
        Utils.SetLiveIsOpen(true);
        // Going live silences music and sound without touching the stored choice, which
        // IsPrefMusicOn still reports.
        Assert.Equal((false, false, on), (Utils.IsMusicOn(), Utils.IsSoundOn(), Utils.IsPrefMusicOn()));
    }

    [Fact]
    public void The_device_keeps_its_id_until_a_repair()
    {
        using var game = new TestGame();
        string first = Utils.GetUniqueDeviceID();
        Assert.Matches("^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$", first);
        // Clearing the local configuration must spare the id. Only ClearUserGear makes the next
        // call create a new one.
        Utils.ClearLocalConfig();
        Assert.Equal(first, Utils.GetUniqueDeviceID());
        Utils.ClearUserGear();
        Assert.NotEqual(first, Utils.GetUniqueDeviceID());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_debug_build_shows_its_time_and_writes_battle_logs(bool debug)
    {
        using var game = new TestGame(options => options with { Debug = debug });
        Assert.Equal(debug ? "v.21072104" : Application.Version, Utils.BundleVersion());
        Assert.Equal("TWGP_b210628tw_ANDROID", Utils.GetBuildVersionInternalCode());
        Utils.WriteBattleErrorLog("battle.log", ["one", "two"]);
        // Without debug no log is written, and reading the missing file gives an empty text. Line
        // endings are evened out because they differ between platforms.
        Assert.Equal(debug ? "one\ntwo\n" : "", Utils.ReadTextFile("battle.log").ReplaceLineEndings("\n"));
    }

    [Fact]
    public void A_text_file_is_replaced_whole_or_not_at_all()
    {
        using var game = new TestGame();
        Utils.WriteTextFile("notes/a.txt", "a longer text before it");
        // Shorter than the text before it, so leftovers of the old content would show.
        Utils.WriteTextFile("notes/a.txt", "旧");
        Disk.Current = new StoppedDisk(1);
        Assert.Throws<IOException>(() => Utils.WriteTextFile("notes/a.txt", "new"));
        Assert.Equal("旧", Utils.ReadTextFile("/notes/a.txt"));
        // Comparing bytes also proves that no byte order mark is written. The root path must end
        // in a separator, since the name is simply appended.
        Assert.Equal("旧"u8.ToArray(), File.ReadAllBytes(Utils.GetRootPath() + "notes/a.txt"));
    }

    /// <summary>
    /// Both kinds of slash end a folder, and the name stops at its first dot. The folder is cut off
    /// first, or the dot in "a.b" would end the name too early.
    /// </summary>
    [Theory]
    [InlineData(@"dir\sub/file.tar.gz", "file")]
    [InlineData(@"a.b\name", "name")]
    [InlineData("dir/", "")]
    public void A_pure_name_has_no_folder_and_no_extension(string path, string expected) =>
        Assert.Equal(expected, Utils.PureFileName(path));

    /// <summary>
    /// Kilobytes are cut to whole ones, so 1536 bytes read as 1.00, while megabytes keep their
    /// fraction. Exactly 1048576 bytes still count as kilobytes, negative sizes as zero, and
    /// nothing larger than MB is used.
    /// </summary>
    [Theory]
    [InlineData(-5000, "0.00 KB")]
    [InlineData(1536, "1.00 KB")]
    [InlineData(1048576, "1024.00 KB")]
    [InlineData(1048577, "1.00 MB")]
    [InlineData(3_221_749_760, "3072.50 MB")]
    public void Sizes_read_as_players_know_them(long bytes, string expected) => Assert.Equal(expected, WJUtils.GetHumanString(bytes));

    /// <summary>
    /// The ending is compared without regard to case, and an empty one matches all. Exclude turns
    /// the choice round, and meta files appear only when asked for.
    /// </summary>
    [Theory]
    [InlineData(".TXT", false, false, "z.txt a/b.txt")]
    [InlineData(".txt", true, false, "a/c/d.png")]
    [InlineData(".txt", true, true, "a/b.txt.meta a/c/d.png")]
    [InlineData("", false, false, "z.txt a/b.txt a/c/d.png")]
    public void A_folder_lists_its_own_files_first(string ending, bool exclude, bool meta, string expected)
    {
        using var folder = new TemporaryFolder();
        foreach (string name in new[] { "z.txt", "a/b.txt", "a/b.txt.meta", "a/c/d.png" }) WholeFile.Write(folder[name], "");
        Assert.Equal(expected.Split(' ').Select(name => Path.GetFullPath(folder[name])),
            WJUtils.GetRecuresFile(folder.Path, ending, exclude, meta));
    }

    [Fact]
    public void Colours_go_to_text_and_back()
    {
        // Half of 255 is 127.5 and rounds up to 128, which is 80 in hexadecimal. Values outside 0
        // to 1 are clamped, as the next line shows.
        Assert.Equal("FF0080FF", ColorUtils.ColorToHex(new(1, 0, 0.5f)));
        Assert.Equal("FF00FFFF", ColorUtils.ColorToHex(new(1.5f, -0.5f, 100)));
        Assert.Equal(new Color(1, 0, 10 / 255f, 128 / 255f), ColorUtils.HexToColor("ff000A80 and more"));
        // Exactly the first eight characters are read: what follows them is ignored, fewer raise,
        // and a leading # is taken for a digit and refused.
        Assert.ThrowsAny<ArgumentException>(() => ColorUtils.HexToColor("FF0000"));
        Assert.Throws<FormatException>(() => ColorUtils.HexToColor("#FF0000FF"));
    }
}
