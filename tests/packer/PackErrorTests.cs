/*
 * Checks the messages that the packer gives for faulty content, both the errors that make it throw
 * a PackException and the warnings that it hands to a callback while it goes on. Each test plants
 * several faults in a TemporaryContent and compares the messages as one ordered list, so a
 * missing, additional or misplaced message fails it. The path of the temporary folder is cut out
 * of the messages first, since it is no part of what is expected.
 */
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Packer;
using Xunit;

namespace Tests;

public sealed class PackErrorTests
{
    [Fact]
    public void Everything_wrong_is_told_with_its_place_and_the_old_package_stays()
    {
        // The faults lie in separate files where possible, to show that the packer goes on after
        // an error and gathers them. Changing a line break in these texts moves the line numbers
        // expected below.
        using var content = new TemporaryContent
        {
            ["settings/a.txt"] = "# fine\ngame.name = One\npackage.bundles = none\n",
            ["settings/b.txt"] = "game.name = Two\nnonsense\n",
            ["art/lost.txt"] = "",
            ["art/one/bundle.txt"] = "pictures\n",
            ["art/one/odd.what"] = "",
            ["art/two/bundle.txt"] = "\nPictures\nandroid\nno/slash\n",
            ["art/two/Note.txt"] = "",
            ["templates/two/bundle.txt"] = "pictures\n",
            ["templates/two/note.txt"] = "",
            ["templates/two/Lost.tree"] = """
                <tree>
                  <child btType="BT_action">
                    <action script="GNBehaviorTree.LuaKZBattleAction" method="Fly"/>
                  </child>
                </tree>
                """,
            ["scripts/readme.md"] = "",
            ["scripts/Boat.lua"] = "local boat = {}\nboat.speed = = 3\n",
            ["tables/bundle.txt"] = "tables\n",
            ["tables/SDDict.txt"] = "{\n  \"a\" {}\n}",
            ["tables/SDUIList.txt"] = """
                {
                  "1": { "ID": "first" },
                  "2": { "ID": 2,
                    "PrefabPath": ["Screen.prefab"] },
                  "3": 4,
                  "03": {},
                  "last": {}
                }
                """,
            ["scenes/Broken.scene"] = "<Scene>\n  <Object name=\"A\">\n    <NoSuchClass/>\n  </Object>\n</Scene>\n",
            ["templates/two/Deep.prefab"] = Nested("<Object/>"),
            ["scenes/Deeper.scene"] = $"<Scene>{Nested("<Object from=\"two/Deep.prefab\"/>")}</Scene>",
        };
        // Stands for the package of an earlier run. The last assertion reads it back to show that
        // a failed run leaves it alone.
        File.WriteAllText(content.Package, "old");

        var failure = Assert.Throws<PackException>(content.Pack);

        // Replaces the folder in the whole message, as some messages name a second file, such as
        // the one about game.name.
        string[] lines = [.. failure.Errors.Select(error => error.ToString().Replace(content.Source + "/", ""))];
        Assert.Equal(
        [
            "art/lost.txt:1: no bundle.txt in its folder or above names a bundle for it",
            "art/one/odd.what:1: nothing imports files that end in \".what\"",
            "art/two/Note.txt:1: templates/two/note.txt already makes the asset Assets/ProjectRes/two/Note.txt",
            "art/two/bundle.txt:2: \"Pictures\": another bundle is \"pictures\", and names match without regard to case",
            "art/two/bundle.txt:3: \"android\": this bundle is the list of all others",
            "art/two/bundle.txt:4: \"no/slash\": a bundle's name has only letters, digits, \"_\" and \"-\"",
            "scripts/Boat.lua:2: unexpected symbol near '='",
            "scripts/readme.md:1: only scripts (.lua) and their message types (.pb) belong here",
            "settings/a.txt:3: \"package.bundles\": expected a whole number from 1 to 1073741824, found \"none\"",
            "settings/b.txt:1: \"game.name\" is \"Two\" here and \"One\" at settings/a.txt:2",
            "settings/b.txt:2: expected \"key = value\", found \"nonsense\"",
            "tables/SDDict.txt:2: '{' is invalid after a property name. Expected a ':'.",
            "tables/SDUIList.txt:2: row \"1\", column ID: expected a number, found first",
            "tables/SDUIList.txt:4: row \"2\", column PrefabPath: expected a text, found [",
            "tables/SDUIList.txt:5: row \"3\" is not an object of cells",
            "tables/SDUIList.txt:6: rows \"3\" and \"03\" have the same key",
            "tables/SDUIList.txt:7: row \"last\": the keys of SDUIList are whole numbers",
            "templates/two/Lost.tree:3: GNBehaviorTree.LuaKZBattleAction has no action Fly",
        ], lines.Where(line => !line.StartsWith("scenes/")));
        string[] scenes = [.. lines.Where(line => line.StartsWith("scenes/"))];
        Assert.Equal(["scenes/Broken.scene:3", "scenes/Deeper.scene:1"],
            scenes.Select(line => line[..line.LastIndexOf(':', line.IndexOf(' '))]));
        Assert.Equal("old", File.ReadAllText(content.Package));
    }

    [Fact]
    public void What_the_game_would_pass_over_in_a_table_is_a_warning_at_its_own_line()
    {
        // Icon shows what counts as a found asset: "Boat" and "Boat.txt" both lead to
        // art/Boat.txt, and "0" is accepted without an asset, while "Boats" is told.
        using var content = new TemporaryContent
        {
            ["art/bundle.txt"] = "art",
            ["art/Boat.txt"] = "",
            ["tables/bundle.txt"] = "tables",
            ["tables/SDEquipp.txt"] = "{}",
            ["tables/SDEquip.txt"] = """
                {
                  "1": { "Icon": "Boat", "Nam": "Oar" },
                  "2": { "Icon": "0", "Nam": "Rope" },
                  "2": { "Icon": "Boats" }
                }
                """,
            ["update/tables/SDEquip.txt"] = """{ "1": { "Icon": "Boat.txt", "Hpp": 3 } }""",
        };
        var warnings = new List<PackError>();

        // The run must not throw here, since warnings don't stop it. Without WithUpdate the table
        // under update would bring no warning.
        Pack.Run(new PackOptions(content.Source, content.Package) { WithUpdate = true, Warn = warnings.Add });

        Assert.Equal(
        [
            "tables/SDEquip.txt:2: SDEquip has no column Nam; nearest is Name (2 rows have it)",
            "tables/SDEquip.txt:4: SDEquip has the row \"2\" twice; the later one counts",
            "tables/SDEquip.txt:4: row \"2\", column Icon: no asset lies at \"Boats\"",
            "tables/SDEquipp.txt:1: the schema has no table SDEquipp; nearest is SDEquip",
            "update/tables/SDEquip.txt:1: SDEquip has no column Hpp; nearest is HP",
        ], warnings.Select(warning => warning.ToString().Replace(content.Source + "/", "")));
    }

    [Fact]
    public void Folders_that_nothing_reads_and_letters_that_the_game_can_not_read_are_warnings()
    {
        // The folders update/packs and service are here to show that they bring no warning, unlike
        // "table", which lacks an s, and update/menu.
        using var content = new TemporaryContent
        {
            ["table/bundle.txt"] = "tables",
            ["table/SDDict.txt"] = "{}",
            ["update/menu/Entry.lua"] = "",
            ["update/packs/Almanac/spring.txt"] = "",
            ["service/wishes.json"] = "{}",
        };
        // Both scripts hold the same text in different encodings. UTF-8 writes the a with two dots
        // as C3 A4. Latin-1 writes the single byte E4, which in UTF-8 would have to be followed by
        // two continuation bytes, and the letter c is none.
        content.Write("scripts/Sign.lua", "return\n'N\u00e4chste'\n"u8.ToArray());
        content.Write("scripts/OldSign.lua", Encoding.Latin1.GetBytes("return\n'N\u00e4chste'\n"));
        var warnings = new List<PackError>();

        Pack.Run(new PackOptions(content.Source, content.Package) { WithUpdate = true, Warn = warnings.Add });

        // Compares a message up to its first comma or semicolon, so the advice after that can
        // change freely.
        Assert.Equal(["scripts/OldSign.lua:2: this isn't UTF-8", "table:1: nothing reads this folder", "update/menu:1: nothing reads this folder"],
            warnings.Select(warning => warning.ToString().Replace(content.Source + "/", "").Split([',', ';'])[0]));
    }

    static string Nested(string innermost) =>
        string.Concat(Enumerable.Repeat("<Object>", 150)) + innermost + string.Concat(Enumerable.Repeat("</Object>", 150));
}
