/*
 * Checks where the chapter map puts its nodes, how it joins them with lines, and which node a tap
 * can choose. The constructor loads the stage, a test may then change the cell's prefab or step
 * the chapter forward, and Open shows the map last, so that it's built from that state. Chosen
 * nodes are collected in _chosen through the view's callback.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

/// <summary>The map of the sample's first chapter, in the first journey of a run.</summary>
public sealed class ChapterMapViewTests : LevelViewGame
{
    readonly KZGameStage _stage;
    readonly List<KZGameChapterNode?> _chosen = [];

    public ChapterMapViewTests(SamplePackage sample) : base(sample)
    {
        var row = SDStage.GetElement("Lake")!;
        // The view needs no scene.
        row.InitLevel = "None";
        // InitLevel has to be changed before this call, which makes the stage from the row.
        KZGameStageManager.getInstance.LoadStage(row);
        _stage = KZGameStageManager.getInstance.curStage!;
    }

    static IEnumerable<UIChapterMapCell> Cells => SceneObject.FindAll<UIChapterMapCell>();

    /// <summary>
    /// The places were computed with a separate program. They are in the order of the random draws, and the boss isn't moved.
    /// </summary>
    [Fact]
    public void The_nodes_are_moved_at_random_and_lines_join_them()
    {
        // These sizes move the nodes further than the sample's own.
        var template = (SceneObject)ResourcesLoad.LoadObject("BundleResources/UI/Level/Map/Node.prefab")!;
        // The sizes are set on the prefab before Open, because the expected places depend on them.
        var cell = template.Get<UIChapterMapCell>()!;
        cell.width = 130;
        cell.height = 32;
        cell.border = 40;
        Open();
        Vector2[] places =
        [
            new(0, 224), new(-174, 98), new(-41, 112), new(200, 97), new(-147, -104), new(97, -97),
            new(-215, -227), new(29, -211), new(273, -235), new(-195, 3), new(58, -1), new(183, -14),
        ];
        Assert.Equal(places, Cells.Select(static cell => cell.Get<RectTransform>()!.AnchoredPosition));

        var lines = SceneObject.FindAll<UIChapterMapLine>().Select(static line => line.Get<RectTransform>()!).ToArray();
        // Zip stops at the shorter sequence, so without this check a missing or surplus line would
        // go unnoticed.
        Assert.Equal(_stage.curChapter!.allLinks.Count, lines.Length);
        foreach (var (line, (from, to)) in lines.Zip(_stage.curChapter.allLinks))
        {
            // One end is enough, and it may lie at either node, so the direction in which a line
            // is drawn doesn't matter.
            var end = EndOf(line);
            Assert.True(Vector2.Distance(end, from.anchoredPosition) < 0.01f || Vector2.Distance(end, to.anchoredPosition) < 0.01f);
        }
    }

    [Fact]
    public void Only_a_reachable_node_can_be_chosen_and_only_once()
    {
        // Takes the single step that makes one node reached and one reachable, and leaves the
        // other 10 of the 12 unreachable.
        _stage.curChapter!.StepForward(0);
        Open();
        var scales = Cells.ToLookup(static cell => ((KZGameChapterNode)cell.data!).eState, static cell => cell.Transform.LocalScale.x);
        Assert.Equal([0.5f], scales[KZGameChapterNode.NodeState.Reached]);
        Assert.Equal([1.5f], scales[KZGameChapterNode.NodeState.Reachable]);
        Assert.Equal(10, scales[KZGameChapterNode.NodeState.UnReachable].Count(static scale => scale == 1));

        // Single also fails if a finger can reach a second cell, so this covers the nodes that
        // mustn't be chosen.
        var reachable = Cells.Single(static cell => Finger.Reach(cell.Object) is not null);
        var node = (KZGameChapterNode)reachable.data!;
        reachable.Name = "Next";
        TapTwiceInOneFrame("Next");
        // A second tap that got through would add the node twice.
        Assert.Equal([node], _chosen);
        Assert.Equal((1, 0), (node.iLayerIndex, node.iNodeIndex));
        Assert.Empty(SceneObject.FindAll<UIChapterMap>());
    }

    void Open()
    {
        Open<UIChapterMap>(UITypes._UI_LEVELEVENT_CHAPTERMAP).Set(_stage.curChapter, _chosen.Add);
        Game.Step(4);
    }

    static Vector2 EndOf(RectTransform line)
    {
        // Half the length, turned with the line, leads from its middle to one end: a line of
        // length 100 turned by 90 degrees ends at (0, 50) from its middle.
        var half = line.LocalRotation * new Vector3(line.SizeDelta.x / 2, 0, 0);
        return line.AnchoredPosition + new Vector2(half.x, half.y);
    }
}
