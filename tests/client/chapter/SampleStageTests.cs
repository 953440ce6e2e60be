/*
 * Builds the stage that the config value LoadStage names and compares its first two maps with
 * known ones. It then checks the random draws and the icons of the node types.
 */
using KZ;
using Xunit;

namespace Tests;

public sealed class SampleStageTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>The expected maps were computed with a separate program.</summary>
    [Fact]
    public void The_first_journey_has_these_maps()
    {
        using var game = new TestGame(options => options with { Package = sample.File, Scene = "" });
        TestTables.Start();
        var stage = new KZGameStage(SDStage.GetElement(SDHelper.GetSDConfigValueString("LoadStage"))!);
        Assert.Equal(
            "Unknown>0 Trade>1 Trade>1 / Monster>01 Monster>2 / Story>01 Story>2 Unknown>2 / Camp>0 Camp>0 Camp>0 / Boss",
            stage[0].ToString());
        Assert.Equal(
            "Unknown>01 Trade>2 Story>2 / Elite>0 Elite>1 Elite>2 / Trade>0 Chest>1 Chest>1 / Camp>0 Camp>0 / FinalBoss",
            stage[1].ToString());
        // Pins how far the shared generator has moved by now. One draw more or less would shift
        // whatever is drawn next, even if both maps still agree.
        Assert.Equal(56, KZElementRandom.mtRandom.Draws);
        // Count is the end of the range and no node type itself.
        for (var type = KZGameChapterNode.NodeType.Monster; type < KZGameChapterNode.NodeType.Count; type++)
            Assert.True(ResourcesLoad.LoadObject(new KZGameChapterNode(type, 0, 0).sdNodeType?.Icon, typeof(Engine.Sprite)), $"{type}");
        Assert.Empty(game.Errors);
    }
}
