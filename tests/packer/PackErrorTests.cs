using System.IO;
using System.Linq;
using Packer;
using Xunit;

namespace Tests;

public sealed class PackErrorTests
{
    [Fact]
    public void Everything_wrong_is_told_with_its_place_and_the_old_package_stays()
    {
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
            ["templates/two/Lost.tree"] =
                "<tree>\n  <child btType=\"BT_action\">\n    <action script=\"GNBehaviorTree.LuaKZBattleAction\" method=\"Fly\"/>\n  </child>\n</tree>\n",
            ["scripts/readme.md"] = "",
            ["scripts/Boat.lua"] = "local boat = {}\nboat.speed = = 3\n",
            ["scenes/Broken.scene"] = "<Scene>\n  <Object name=\"A\">\n    <NoSuchClass/>\n  </Object>\n</Scene>\n",
            ["templates/two/Deep.prefab"] = Nested("<Object/>"),
            ["scenes/Deeper.scene"] = $"<Scene>{Nested("<Object from=\"two/Deep.prefab\"/>")}</Scene>",
        };
        File.WriteAllText(content.Package, "old");

        var failure = Assert.Throws<PackException>(content.Pack);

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
            "scripts/readme.md:1: only scripts (.lua) belong here",
            "settings/a.txt:3: \"package.bundles\": expected a whole number from 1 to 1073741824, found \"none\"",
            "settings/b.txt:1: \"game.name\" is \"Two\" here and \"One\" at settings/a.txt:2",
            "settings/b.txt:2: expected \"key = value\", found \"nonsense\"",
            "templates/two/Lost.tree:3: GNBehaviorTree.LuaKZBattleAction has no action Fly",
        ], lines.Where(line => !line.StartsWith("scenes/")));
        string[] scenes = [.. lines.Where(line => line.StartsWith("scenes/"))];
        Assert.Equal(["scenes/Broken.scene:3", "scenes/Deeper.scene:1"], scenes.Select(line => line[..line.LastIndexOf(':', line.IndexOf(' '))]));
        Assert.Equal("old", File.ReadAllText(content.Package));
    }

    static string Nested(string innermost) => string.Concat(Enumerable.Repeat("<Object>", 150)) + innermost + string.Concat(Enumerable.Repeat("</Object>", 150));
}
