using System;
using System.IO;
using System.Linq;
using static KZ.KZGameChapterNode;

namespace KZ;

public sealed partial class KZGameChapter
{
    static MersenneTwister Random => KZElementRandom.mtRandom;

    void CreatePresetLayers()
    {
        foreach (var preset in _curStage.presetNodeList)
        {
            if (preset.Weight < RandomHelper.MTRandom1(Random)) continue;
            var (firstChapter, lastChapter) = ReadRange(preset, nameof(preset.Chapter), preset.Chapter, _curStage.iChapterCount);
            if (iChapterIndex < firstChapter || iChapterIndex > lastChapter) continue;

            var (firstLayer, lastLayer) = ReadRange(preset, nameof(preset.Layer), preset.Layer, _curStage.iLayerDepth);
            for (int layer = firstLayer; layer <= lastLayer; layer++)
            {
                // Drawn for a layer that exists already, too.
                int count = GetNodeCount(layer);
                CreateLayerNodes(layer, count, ReadType(preset));
            }
        }
    }

    /// <summary>Fills the layers that no preset has filled.</summary>
    void CreateRandomLayers()
    {
        CreateLayerNodes(0, _curStage.iStartNodeCount);
        for (int layer = 1; layer < _curStage.iLayerDepth - 1; layer++) CreateLayerNodes(layer, GetNodeCount(layer));

        int last = _curStage.iLayerDepth - 1;
        if (_layerNodeDic.ContainsKey(last)) return;
        Logger.LogErr($"No SDPresetNode of the stage fills the last layer of chapter {iChapterIndex + 1}: it ends with a boss");
        CreateLayerNodes(last, _curStage.iFixedEndNodeCount, NodeType.Boss);
    }

    void CreateLayerLinks()
    {
        for (int layer = _curStage.iLayerDepth - 1; layer > 0; layer--) CreateNodeLinks(layer);
    }

    /// <summary>
    /// Links the layer below to this one. Both are processed from left to right, so links never cross, and each node of both layers
    /// gets one at least.
    /// </summary>
    void CreateNodeLinks(int layer)
    {
        var (upper, lower) = (this[layer], this[layer - 1]);
        int bound = (int)Math.Ceiling((double)lower.Count / upper.Count) + 1;

        // The place in the lower layer that was linked last.
        int reached = 0;
        for (int i = 0; i < upper.Count; i++)
        {
            int left = lower.Count - reached - 1;
            int taken = Math.Min(RandomHelper.MTRandomInt(0, bound, Random), left);
            // The result isn't used, but later draws depend on its being made.
            if (taken != 0) RandomHelper.MTRandom1(Random);

            int from = reached;
            if (upper.Count == 1)
            {
                from = 0;
                reached = lower.Count - 1;
            }
            else if (i == 0)
            {
                reached = Math.Max(taken - 1, 0);
            }
            else
            {
                // The last node takes all that are left. Without any it shares the lower node of the one before it.
                if (i == upper.Count - 1) taken = left;
                if (taken > 0) from++;
                reached += taken;
            }
            for (int at = from; at <= reached; at++) lower[at].AddlinkNode(upper[i]);
        }
    }

    /// <summary>Draws a number, except for the last layer.</summary>
    int GetNodeCount(int layer) =>
        layer == _curStage.iLayerDepth - 1 ? _curStage.iFixedEndNodeCount : PickWeighted(_curStage.nodeCountWeightList, firstId: 1);

    NodeType GetNodeType() => (NodeType)PickWeighted(_curStage.nodeTypeWeightList, firstId: 0);

    /// <summary>Returns -1 without a weight above 0, but draws a number all the same.</summary>
    static int PickWeighted(int[] weights, int firstId)
    {
        var picker = KZElementRandom.weightGenerator;
        picker.Reset();
        foreach (var (i, weight) in weights.Index())
            if (weight > 0) picker.AppendWeight(firstId + i, weight);
        return picker.RandomResult();
    }

    /// <summary>Does nothing for a layer that exists already, or that the chapter doesn't have: a preset's range may go beyond it.</summary>
    /// <param name="type">Null for one that is drawn for each node.</param>
    void CreateLayerNodes(int layer, int count, NodeType? type = null)
    {
        if (layer < 0 || layer >= _curStage.iLayerDepth || _layerNodeDic.ContainsKey(layer)) return;
        if (count < 1)
        {
            Logger.LogErr($"Layer {layer + 1} of chapter {iChapterIndex + 1} would be empty: it gets one monster");
            count = 1;
            type = NodeType.Monster;
        }
        _layerNodeDic[layer] = [.. Enumerable.Range(0, count).Select(i => new KZGameChapterNode(type ?? GetNodeType(), layer, i))];
    }

    /// <summary>The cell holds the first and the last number, from 1 on; any other count of numbers stands for all.</summary>
    static (int First, int Last) ReadRange(SDPresetNode preset, string column, string cell, int count) =>
        KZGameStage.ReadNumbers(preset, preset.ID, column, cell) is [var first, var last] ? (first - 1, last - 1) : (0, count - 1);

    static NodeType ReadType(SDPresetNode preset) =>
        Enum.TryParse(preset.Type, out NodeType type) && type is >= 0 and < NodeType.Count
            ? type
            : throw new InvalidDataException($"SDPresetNode {preset.ID}: Type '{preset.Type}' is no node type");
}
