/*
 * Runs SoundEngine against packages packed by ToneContent and against update packages that the
 * tests write into the "new" folder, and runs the packer over faulty banks. The tests first load a
 * package, then a bank from it, and only then post the bank's events. Results are checked by
 * return code, by log text and, for the replaced package, by the pitch that a Recording hears. The
 * packer test needs no running game, as its faults come out of a single PackException.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using Engine;
using Xunit;
using static Engine.SoundResult;

namespace Tests.engine.sound;

public class SoundPackageTests(ToneContent content) : IClassFixture<ToneContent>
{
    /// <summary>
    /// Differs from the pitches in ToneContent, so hearing it proves that the bell came from the
    /// update.
    /// </summary>
    const int Other = 900;
    const string Bank = """{ "sounds": { "bell": { "file": "Bell.wav" } }, "events": { "Ring": [ { "play": "bell" } ] } }""";

    TestGame Start() => new(o => o with { Package = content.Package });

    /// <summary>
    /// Writes a zip below the folder that the setting "sound.updates" in ToneContent names,
    /// replacing an earlier one at the same path.
    /// </summary>
    static void Update(string path, CompressionLevel level, params (string Name, byte[] Bytes)[] entries)
    {
        var file = $"{Application.PersistentPath}/new/{path}";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        // ZipArchiveMode.Create refuses a file that exists already. Deleting one that doesn't
        // exist does nothing, but its folder must be there, so the folder is made first.
        File.Delete(file);
        using var zip = ZipFile.Open(file, ZipArchiveMode.Create);
        foreach (var (name, bytes) in entries)
        {
            // A zip being created allows one open entry at a time, so the stream has to close at
            // the end of each round.
            using var stream = zip.CreateEntry(name, level).Open();
            stream.Write(bytes);
        }
    }

    static void Update(string path, string bank, byte[] bell) =>
        Update(path, CompressionLevel.NoCompression, ("Town.bank", Encoding.UTF8.GetBytes(bank)), ("Bell.wav", bell));

    /// <summary>
    /// The hum starts from the package the game came with. Loading the package again after the
    /// update gives the same id, and the bank's new content arrives once the bank is unloaded and
    /// loaded again.
    /// </summary>
    [Fact]
    public void An_updated_package_takes_the_place_of_the_one_the_game_came_with()
    {
        using var game = Start();
        var heard = new Recording();
        var ear = SceneObject.Find("Ear");
        Assert.Equal(Success, SoundEngine.InitResult);
        Assert.Equal(Success, SoundEngine.LoadPackage("Town.pck", out var id));
        Assert.Equal(Success, SoundEngine.LoadBank("Town"));
        SoundEngine.Post("Hum", ear);

        // The update lies two folders deep and is spelled in lower case, yet a request for
        // "Town.pck" must find it.
        Update("deep/inside/town.pck", Bank, Sounds.Wav(Other));
        Assert.Equal(Success, SoundEngine.LoadPackage("Town.pck", out var again));
        Assert.Equal(id, again);
        game.Step(seconds: 0.5f);
        SoundEngine.UnloadBank("Town");
        SoundEngine.LoadBank("Town");
        SoundEngine.Post("Ring", ear);
        // One unload is enough although the package was loaded twice: loads are not counted, so
        // the second unload finds nothing.
        Assert.Equal(Success, SoundEngine.UnloadPackage(id));
        Assert.Equal(NotFound, SoundEngine.UnloadPackage(id));
        // The package is gone by now, but the bell posted before must still sound for this half
        // second, as the last line checks.
        game.Step(seconds: 0.5f);
        SoundEngine.UnloadBank("Town");
        Assert.Equal(NotFound, SoundEngine.LoadBank("Town"));

        // The hum's file lasts 0.3 seconds, so filling half a second also needs its loop.
        Assert.Equal(0.5, heard.Loudness(ToneContent.Hum, 0, 0.5), 0.01);
        Assert.Equal(0.5, heard.Loudness(Other, 0.5, 1), 0.01);
    }

    /// <summary>
    /// The cases build on each other and must stay in this order: a bank can be loaded only after
    /// its package, and "Clang" is known only once the bank Lost is loaded.
    /// </summary>
    [Fact]
    public void Whatever_is_damaged_is_named_once_and_the_rest_goes_on()
    {
        using var game = Start();
        var ear = SceneObject.Find("Ear")!;
        // This bank replaces the good Town bank with text that can't be parsed, so "Ring" stays
        // unknown later on.
        Update("Text.pck", "no JSON", []);
        Update("Packed.pck", CompressionLevel.Optimal, ("Packed.bank", new byte[1000]));
        // The package has a bank but no Bell.wav. Loading the bank succeeds all the same and only
        // logs the missing sound.
        Update("Lost.pck", CompressionLevel.NoCompression, ("Lost.bank", Encoding.UTF8.GetBytes(Bank.Replace("Ring", "Clang"))));
        File.WriteAllText(Application.PersistentPath + "/new/None.pck", "no zip");
        (Func<int> Do, int Result, string Told)[] cases =
        [
            (() => SoundEngine.LoadPackage("../files/new/Text.pck", out _), NotFound, "../files/new/Text.pck"),
            (() => SoundEngine.LoadPackage("*.pck", out _), NotFound, "*.pck"),
            (() => SoundEngine.LoadPackage("None.pck", out _), BrokenFile, "new/None.pck: expected a zip"),
            (() => SoundEngine.LoadPackage("Packed.pck", out _), Success, ""),
            (() => SoundEngine.LoadBank("Packed"), BrokenFile, "new/Packed.pck: Packed.bank: expected a stored entry"),
            (() => SoundEngine.LoadPackage("Text.pck", out _), Success, ""),
            (() => SoundEngine.LoadBank("Town"), BrokenFile, "new/Text.pck: Town.bank:1:"),
            (() => SoundEngine.LoadPackage("Lost.pck", out _), Success, ""),
            (() => SoundEngine.LoadBank("Lost"), Success, "new/Lost.pck: bank Lost: Bell.wav can't be played"),
            (() => SoundEngine.SetParameter("Level", float.NaN), NotFound, "\"Level\" can't be NaN"),
            (() => SoundEngine.SetParameter("Weather", 1), NotFound, "\"Weather\""),
            (() => SoundEngine.SetParameter(null!, 1), NotFound, "no sound parameter \"\""),
            (() => SoundEngine.SetState("Room", "Round"), NotFound, "\"Room/Round\""),
            (() => (int)SoundEngine.Post("Ring", ear, _ => throw new InvalidOperationException()), 0, "\"Ring\""),
            (() => (int)SoundEngine.Post("Clang", null), 0, "missing object"),
        ];
        foreach (var (action, result, told) in cases)
        {
            game.Log.Clear();
            Assert.Equal(result, action());
            // An empty text stands for a call that must log nothing. Otherwise exactly one line is
            // allowed, so a fault reported twice fails too.
            if (told == "") Assert.Empty(game.Log);
            else Assert.Contains(told, Assert.Single(game.Log).Text);
        }
        game.Log.Clear();
        var ends = 0;
        // The same call was already reported among the cases above, so this time the log has to
        // stay empty.
        SoundEngine.SetParameter("Level", float.NaN);
        // The event exists but its sound can't be played. The callback must still come, and only
        // once, so that a caller waiting for the end isn't left hanging.
        SoundEngine.Post("Clang", ear, _ => ends++);
        game.Step(3);
        Assert.Equal(1, ends);
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// This game gets no package and so no sound settings. Calls that return a result code give
    /// Off, Post gives 0, and none of them logs.
    /// </summary>
    [Fact]
    public void Without_settings_everything_fails_quietly()
    {
        using var game = new TestGame();
        Assert.Equal([Off, Off, Off, Off, Off, 0], (int[])
        [
            SoundEngine.InitResult,
            SoundEngine.LoadPackage("Town.pck", out _),
            SoundEngine.LoadBank("Town"),
            SoundEngine.SetParameter("Level", 1),
            SoundEngine.Act("Ring", SoundAction.Stop, new SceneObject()),
            (int)SoundEngine.Post("Ring", new SceneObject()),
        ]);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void The_packer_names_the_line_of_every_fault_in_a_bank()
    {
        // Bank A is the one the setting names, so only there may parameters be declared. Its
        // "bell" is unknown although bank B has one, because sounds are looked up within their own
        // bank, while event names must be unique across banks, whatever their case.
        using var faulty = new TemporaryContent
        {
            ["settings/sound.txt"] = "sound.bank = A\n",
            ["soundbanks/One/A.bank"] = """
                { "parameters": { "Level": 1 }, "states": { "Room": ["Wide"] },
                  "buses": { "all": { "by": {
                    "Weather": [[0, 1]] }, "in": {
                    "Room/Round": 1 } } },
                  "events": { "Ring":
                    [ { "play": "bell" } ] } }
                """,
            ["soundbanks/Two/B.bank"] = """
                { "sounds": { "bell": { "file": "Bell.wav",
                    "bus": "none" }, "gong": {
                    "file": "Gong.wav" } },
                  "events": { "Quiet": [],
                    "Ring": [ { "play": "bell" } ] } }
                """,
            ["soundbanks/Two/C.bank"] = """
                { "parameters": {
                    "Wind": 1 } }
                """,
            ["soundbanks/Two/Gong.wav"] = "no sound",
            ["soundbanks/Two/E.bank"] = """
                { "sounds": { "gong": {} },
                  "events": { "Gong": [ { "fade": 1 } ] } }
                """,
            ["soundbanks/Two/F.bank"] = """
                { "sounds": { "gong": { "file": "Good.wav" } },
                  "events": { "rING": [ { "stop": "gong" } ] } }
                """,
        };
        // A playable file leaves the repeated event name as the only fault of F.bank.
        faulty.Write("soundbanks/Two/Good.wav", Sounds.Wav(500));
        // The source folder is cut off, so the expected texts don't depend on where the temporary
        // content lies.
        var errors = Assert.Throws<global::Packer.PackException>(faulty.Pack).Errors
            .Select(e => e.ToString().Replace(faulty.Source + "/soundbanks/", ""));
        Assert.Equal(
        [
            "One/A.bank:3: there is no parameter \"Weather\"",
            "One/A.bank:4: there is no state \"Room/Round\"",
            "One/A.bank:6: there is no sound \"bell\" in this bank",
            "Two/B.bank:1: \"Bell.wav\": there is no such file in the bank's folder",
            "Two/B.bank:2: there is no bus \"none\"",
            "Two/B.bank:3: \"Gong.wav\": expected a wav or ogg file, found something else",
            "Two/B.bank:4: \"Quiet\" has no actions",
            "Two/B.bank:5: One/A.bank has an event \"Ring\" too",
            "Two/C.bank:2: \"Wind\" belongs into the bank that the setting \"sound.bank\" names",
            "Two/E.bank:1: \"gong\" has no file",
            "Two/E.bank:2: an action of \"Gong\" names no sound",
            "Two/F.bank:2: One/A.bank has an event \"rING\" too",
        ], errors);
    }
}
