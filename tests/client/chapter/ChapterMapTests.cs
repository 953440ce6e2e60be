using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class ChapterMapTests(BlankTables package) : TableGame(package)
{
    const string AnyType = "10,10,10,10,10,10,10", AnyCount = "0,10,10,10,10";
    const string Boss = "'1': { 'ID': 1, 'Type': 'Boss', 'Layer': '5|6', 'Weight': 1 }";

    /// <summary>The expected maps were computed with a separate program.</summary>
    [Fact]
    public void Presets_and_chance_fill_the_layers_in_a_fixed_order_of_draws()
    {
        Write("SDPresetNode", """
            {
              '1': { 'ID': 1, 'Type': 'Boss', 'Layer': '6,6', 'Weight': 1 },
              '2': { 'ID': 2, 'Type': 'Camp', 'Chapter': '2', 'Layer': '2,3', 'Weight': 0.5 },
              '3': { 'ID': 3, 'Type': 'Elite', 'Chapter': '2|3', 'Layer': '3|4', 'Weight': 1 },
              '4': { 'ID': 4, 'Type': '5', 'Layer': '4,4', 'Weight': 1 },
              '5': { 'ID': 5, 'Type': 'Story', 'Weight': 1 }
            }
            """);
        var stage = Stage("1,4", chapters: 3, depth: 6, start: 5, "10,0,5", "10,10,10,20,20");
        Assert.Equal(
            [
                "Monster>0 Monster>0 Monster>0 Unknown>0 Monster>0 / Camp>0123 / Camp>012 Camp>3 Camp>4 Camp>4 / " +
                "Chest>0 Chest>12 Chest>3 Chest>3 Chest>3 / Unknown>0 Monster>0 Monster>0 Monster>0 / Boss",
                "Monster>0 Unknown>0 Monster>0 Monster>0 Monster>0 / Camp>0123 / Camp>0 Camp>1 Camp>23 Camp>4 / " +
                "Elite>0 Elite>0 Elite>0 Elite>0 Elite>0 / Monster>0 / Boss",
                "Monster>0 Monster>0 Unknown>12 Monster>3 Monster>3 / Camp>0 Camp>0 Camp>0 Camp>0 / Camp>0 / Elite>01234 / " +
                "Unknown>0 Monster>0 Monster>0 Monster>0 Monster>0 / Boss",
            ],
            Enumerable.Range(0, 3).Select(chapter => stage[chapter].ToString()));
        Assert.Equal(116, KZElementRandom.mtRandom.Draws);
        Assert.Equal([5, 1, 2, 3, 0, 4], stage[0].allNodes.Select(static node => node.iLayerIndex).Distinct());
    }

    [Fact]
    public void Every_node_can_be_reached_and_leads_on_and_no_links_cross()
    {
        Write("SDPresetNode", $"{{ {Boss} }}");
        var stage = Stage("1,1", chapters: 500, depth: 5, start: 3, AnyType, "10,10,10,10,10");
        for (int chapter = 0; chapter < stage.iChapterCount; chapter++)
        {
            for (int layer = 0; layer < 4; layer++)
            {
                var (lower, upper) = (stage[chapter][layer], stage[chapter][layer + 1]);
                Assert.All(lower, node => Assert.True(node.iLinkCount > 0, $"{stage[chapter]}"));
                Assert.Equal(upper, lower.SelectMany(static node => node.linkNodes!).Distinct());
                foreach (var (left, right) in lower.Zip(lower.Skip(1)))
                    Assert.True(left[left.iLinkCount - 1].iNodeIndex <= right[0].iNodeIndex, $"{stage[chapter]}");
            }
        }
    }

    [Fact]
    public void Each_step_opens_the_linked_nodes_and_the_last_one_the_next_chapter()
    {
        Write("SDPresetNode", $"{{ {Boss} }}");
        var stage = Stage("1,1", chapters: 2, depth: 5, start: 3, AnyType, AnyCount);
        var chapter = stage[0];
        Assert.Equal(4, chapter.allNodes.Max(static node => node.iLayerIndex));
        Assert.All(chapter.allNodes, node => Assert.Equal(node.iLayerIndex == 0, node.eState == KZGameChapterNode.NodeState.Reachable));

        chapter.StepForward(1);
        Assert.Equal(
            [KZGameChapterNode.NodeState.UnReachable, KZGameChapterNode.NodeState.Reached, KZGameChapterNode.NodeState.UnReachable],
            chapter[0].Select(static node => node.eState));
        Assert.Equal(chapter[0][1].linkNodes!, chapter[1].Where(static node => node.eState == KZGameChapterNode.NodeState.Reachable));

        for (int layer = 1; layer < 5; layer++)
        {
            Assert.Same(chapter, stage.curChapter);
            chapter.StepForward(0);
        }
        Assert.Same(stage[1], stage.curChapter);
        for (int layer = 0; layer < 5; layer++) stage[1].StepForward(0);
        Assert.Null(stage.curChapter);
    }

    [Theory]
    [InlineData("'Layer': '5,5', 'Weight': 0", "0,10", 2, "No SDPresetNode of the stage fills the last layer of chapter 1")]
    [InlineData("'Layer': '5,5', 'Weight': 1", "", 2, "error layer count weight length", "Layer 2 of", "Layer 3 of", "Layer 4 of")]
    [InlineData("'Layer': '5,5', 'Weight': 1", "0,10", 0, "Layer 1 of chapter 1 would be empty")]
    public void A_layer_without_nodes_gets_one(string preset, string counts, int start, params string[] errors)
    {
        Write("SDPresetNode", $"{{ '1': {{ 'ID': 1, 'Type': 'Boss', {preset} }} }}");
        var chapter = Stage("1,1", chapters: 1, depth: 5, start, AnyType, counts)[0];
        Assert.Equal(KZGameChapterNode.NodeType.Boss, Assert.Single(chapter[4]).eType);
        Assert.All(Enumerable.Range(0, 4), layer => Assert.NotEmpty(chapter[layer]));
        AssertErrors(errors);
    }

    [Theory]
    [InlineData("1,1", "1,x", "SDStage Test: PresetNode is '1,x'")]
    [InlineData("'LayerDepth': 5", "'LayerDepth': 0", "SDStage Test: ChapterNum and LayerDepth")]
    [InlineData("'0,10,10,10,10'", "'two'", "SDStage Test: NodeCountWeight is 'two'")]
    [InlineData("'Weight'", "'Chapter': '1,x', 'Weight'", "SDPresetNode 1: Chapter is '1,x'")]
    [InlineData("'Boss'", "'boss'", "SDPresetNode 1: Type 'boss'")]
    [InlineData("'Level'", "'Lost'", "SDSceneLevel has no row Lost")]
    [InlineData("", "", "Scene Nowhere is not in")]
    public void A_stage_that_cannot_be_loaded_names_the_cell(string right, string wrong, string error)
    {
        string Break(string json) => right == "" ? json : json.Replace(right, wrong);
        Write("SDStage", Break($"{{ 'Test': {{ {Cells("1,1", 1, 5, 3, AnyType, AnyCount)} }} }}"));
        Write("SDPresetNode", Break($"{{ {Boss} }}"));
        Write("SDSceneLevel", "{ 'Level': { 'LevelName': 'Nowhere' } }");
        Assert.Null(KZGameStageManager.getInstance.LoadStage(SDStage.GetElement("Test")!));
        AssertErrors(error);
    }

    [Theory]
    [InlineData(3, 4, 5, 53.1301f)]
    [InlineData(0, -2, 2, -90)]
    [InlineData(-1, 1, 1.41421f, -45)]
    public void A_line_knows_its_length_and_its_slope(float x, float y, float distance, float rotation)
    {
        var line = new KZChapterMapLineInfo(new(10, 20), new(10 + x, 20 + y));
        Assert.Equal((distance, rotation), (MathF.Round(line.GetDistance(), 5), MathF.Round(line.GetRotation(), 4)));
    }

    static KZGameStage Stage(string presets, int chapters, int depth, int start, string types, string counts)
    {
        Write("SDStage", $"{{ 'Test': {{ {Cells(presets, chapters, depth, start, types, counts)} }} }}");
        return new(SDStage.GetElement("Test")!);
    }

    static string Cells(string presets, int chapters, int depth, int start, string types, string counts) =>
        $"'ID': 'Test', 'InitLevel': 'Level', 'ChapterNum': {chapters}, 'LayerDepth': {depth}, 'StartNodeNum': {start}, " +
        $"'PresetNode': '{presets}', 'NodeTypeWeightList': '{types}', 'NodeCountWeight': '{counts}'";

    void AssertErrors(params string[] pieces)
    {
        Assert.Equal(pieces.Length, Game.Errors.Length);
        foreach (var (piece, error) in pieces.Zip(Game.Errors)) Assert.Contains(piece, error);
    }
}
