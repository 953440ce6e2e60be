/*
 * Packs a text into a Resources folder and checks that two loads of it, both begun before the game
 * is stepped, each answer their own callback, in the order of the requests.
 */
using Engine;
using Veltra.Framework;
using Xunit;

namespace Tests.client.files.dormant;

public sealed class ResourcesLoaderTests
{
    sealed class Host : ScriptComponent;

    [Fact]
    public void Everybody_gets_the_built_in_asset()
    {
        using var content = new TemporaryContent { ["settings/game.txt"] = "", ["art/UI/Resources/Moon.txt"] = "moon" };
        content.Pack();
        using var game = new TestGame(options => options with { Package = content.Package });
        var heard = "";
        var host = new SceneObject().Add<Host>();
        foreach (var name in new[] { "first", "second" })
        {
            void Hear(EngineObject? asset) => heard += $"{name} {((TextAsset)asset!).Text}, ";
            // The name is captured per round, so the final text shows who was answered.
            host.Run(ResourcesLoader.Instance.LoadAsync("Moon", typeof(TextAsset), Hear));
        }
        game.Step(4);
        Assert.Equal("first moon, second moon, ", heard);
    }
}
