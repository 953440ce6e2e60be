using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>A run through several chapters, each with its own map. All maps are made when the stage begins.</summary>
public sealed class KZGameStage
{
    readonly List<KZGameChapter> _chapterList = [];
    int _iCurChapterIndex;

    /// <exception cref="InvalidDataException">A cell of the stage or of one of its presets can't be used.</exception>
    public KZGameStage(SDStage row)
    {
        if (row.ChapterNum < 1 || row.LayerDepth < 1)
            throw new InvalidDataException($"SDStage {row.ID}: ChapterNum and LayerDepth must be at least 1");
        InitLayerPresetNodes(row);
        InitLayerNodeTypeWeights(row);
        InitLayerNodeCountWeights(row);
        iChapterCount = row.ChapterNum;
        iLayerDepth = row.LayerDepth;
        iStartNodeCount = row.StartNodeNum;
        sInitLevel = row.InitLevel;
        CreateStageChapters(row.ID);
    }

    public int iChapterCount { get; }

    /// <summary>The number of layers in each chapter.</summary>
    public int iLayerDepth { get; }

    /// <summary>The number of nodes in a first layer that no preset has filled.</summary>
    public int iStartNodeCount { get; }

    /// <summary>The key of the first scene in <see cref="SDSceneLevel"/>.</summary>
    public string sInitLevel { get; }

    /// <summary>The number of nodes in the last layer.</summary>
    public int iFixedEndNodeCount => 1;

    /// <summary>In the order of their table.</summary>
    public List<SDPresetNode> presetNodeList { get; } = [];

    /// <summary>The weight of each node type, by its number.</summary>
    public int[] nodeTypeWeightList { get; private set; } = [];

    /// <summary>The weights of layers with one node, two nodes and so on.</summary>
    public int[] nodeCountWeightList { get; private set; } = [];

    /// <summary>Null once the last chapter has been walked through.</summary>
    public KZGameChapter? curChapter => _chapterList.ElementAtOrDefault(_iCurChapterIndex);

    public KZGameChapter this[int index] => _chapterList[index];

    public void EnterNextChapter() => _iCurChapterIndex++;

    /// <summary>Returns the row of the scene, or null when the row or the scene is missing.</summary>
    public SDSceneLevel? LoadInitScene(bool isAsync)
    {
        if (SDSceneLevel.GetElement(sInitLevel).OrLog(sInitLevel) is not { } row) return null;
        bool found = isAsync ? ResourcesLoad.LoadSceneAsync(row.LevelName) is not null : ResourcesLoad.LoadScene(row.LevelName);
        return found ? row : null;
    }

    /// <summary>The whole numbers of a cell. An empty one has none.</summary>
    internal static int[] ReadNumbers(StaticDataBase row, object key, string column, string cell)
    {
        try { return ConvertHelper.AToIntArray(cell) ?? []; }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw new InvalidDataException($"{row.GetType().Name} {key}: {column} is '{cell}' and no list of whole numbers");
        }
    }

    void InitLayerPresetNodes(SDStage row)
    {
        if (ReadNumbers(row, row.ID, nameof(row.PresetNode), row.PresetNode) is not [var first, var last])
        {
            Logger.LogErr("[KZGameStage.InitPresetNodes] error preset node range");
            return;
        }
        foreach (var (id, preset) in SDPresetNode.GetIntEleMap() ?? [])
            if (id >= first && id <= last) presetNodeList.Add((SDPresetNode)preset);
    }

    void InitLayerNodeTypeWeights(SDStage row)
    {
        nodeTypeWeightList = ReadNumbers(row, row.ID, nameof(row.NodeTypeWeightList), row.NodeTypeWeightList);
        if (nodeTypeWeightList.Length == 0) Logger.LogErr("[KZGameStage.InitNodeWeights] error node type weight length");
    }

    void InitLayerNodeCountWeights(SDStage row)
    {
        nodeCountWeightList = ReadNumbers(row, row.ID, nameof(row.NodeCountWeight), row.NodeCountWeight);
        if (nodeCountWeightList.Length == 0) Logger.LogErr("[KZGameStage.InitLayerNodeCountWeights] error layer count weight length");
    }

    void CreateStageChapters(string id)
    {
        for (int i = 0; i < iChapterCount; i++)
        {
            long before = KZElementRandom.mtRandom.Draws;
            KZGameChapter chapter = new(i, this);
            _chapterList.Add(chapter);
            if (Log.Passes(LogKind.Log)) Logger.LogLine($"Draw {before}: chapter {i + 1} of stage {id}: {chapter}");
        }
    }
}
