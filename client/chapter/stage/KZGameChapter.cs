using System;
using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>
/// The map of one chapter: layers of nodes, of which the player walks one in each layer. The links between two layers say where a node
/// leads to.
/// </summary>
public sealed partial class KZGameChapter
{
    readonly KZGameStage _curStage;

    /// <summary>The layers in the order in which they were made, presets first.</summary>
    readonly OrderedDictionary<int, List<KZGameChapterNode>> _layerNodeDic = [];

    /// <summary>-1 until the first node is chosen.</summary>
    int _iCurLayerIndex = -1;

    public KZGameChapter(int index, KZGameStage stage)
    {
        iChapterIndex = index;
        _curStage = stage;
        CreatePresetLayers();
        CreateRandomLayers();
        CreateLayerLinks();
    }

    public int iChapterIndex { get; }

    /// <summary>In the order in which the layers were made. The map view draws a random number for each, in this order.</summary>
    public List<KZGameChapterNode> allNodes => [.. _layerNodeDic.Values.SelectMany(static layer => layer)];

    /// <summary>Pairs of a node and one that it leads to.</summary>
    public List<(KZGameChapterNode From, KZGameChapterNode To)> allLinks =>
        [.. allNodes.SelectMany(static node => node.linkNodes ?? [], static (node, next) => (node, next))];

    public List<KZGameChapterNode> this[int layer] => _layerNodeDic[layer];

    /// <summary>Enters a node of the next layer. With the last layer the chapter is over and the stage goes on to the next one.</summary>
    public void StepForward(int nodeIndex)
    {
        _iCurLayerIndex++;
        foreach (var node in this[_iCurLayerIndex])
        {
            if (node.iNodeIndex == nodeIndex) node.Reached();
            else node.UnReachable();
        }
        if (_iCurLayerIndex == _curStage.iLayerDepth - 1) _curStage.EnterNextChapter();
    }

    /// <summary>
    /// The layers from the first to the last, each node with the places in the next layer that it leads to: "Trade>0 Camp>0 / Boss".
    /// </summary>
    public override string ToString() =>
        string.Join(" / ", Enumerable.Range(0, _curStage.iLayerDepth).Select(layer => string.Join(' ', this[layer])));
}
