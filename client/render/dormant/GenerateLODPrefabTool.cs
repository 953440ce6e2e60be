using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Veltra;

/// <summary>Makes the variants of a template for weaker devices: an object of level n stays in the templates for the levels 0 to n.</summary>
public sealed class GenerateLODPrefabTool : ScriptComponent
{
    public const int MAX_LOD_LEVEL = 0, MIN_LOD_LEVEL = 2, DEFAULT_LOD_LEVEL = 2;
    public const string PREFAB_SUFFIX = "_LOD_{0}";

    /// <summary>The names of the levels 0 to 2.</summary>
    public static readonly string[] LOD_NAME_ARRAY = ["高", "中", "低"];

    public DictionaryOfTransformAndInt LodLevelDict = [];

    /// <summary>Whether the objects have different levels.</summary>
    public bool HasLodSet => LodLevelDict.Values.Where(level => level is >= MAX_LOD_LEVEL and <= MIN_LOD_LEVEL).Distinct().Count() > 1;

    /// <summary>The level of an object. One that has none gets the default.</summary>
    public int GetLodLevel(SceneObject target)
    {
        if (!LodLevelDict.TryGetValue(target.Transform, out int level))
        {
            level = DEFAULT_LOD_LEVEL;
            LodLevelDict.Add(target.Transform, level);
        }
        return level;
    }

    /// <summary>Takes the levels of all objects below from the digit at the end of their names.</summary>
    public void ReadLodByName() => ReadBelow(Transform);

    /// <summary>Creates a folder below the persistent one.</summary>
    public static void CreateFolderIfNeeded(string path)
    {
        string folder = SafePath.Inside(Application.PersistentPath, path)
            ?? throw new ArgumentException($"\"{path}\" leads out of the folder for saved files", nameof(path));
        Disk.Current.CreateFolder(folder);
    }

    /// <summary>Destroys what is below a parent and has no place in the template for a level.</summary>
    public static void RemoveUnqualifiedGO(GenerateLODPrefabTool tool, int targetLevel, SceneObject parent)
    {
        List<SceneObject> unqualified = [];
        for (var i = 0; i < parent.Transform.ChildCount; i++)
        {
            var child = parent.Transform.GetChild(i).Object;
            if (tool.GetLodLevel(child) < targetLevel) unqualified.Add(child);
            else RemoveUnqualifiedGO(tool, targetLevel, child);
        }
        foreach (var child in unqualified) SceneObject.DestroyNow(child);
    }

    protected override void CreateStep() => Log.Line($"GenerateLODPrefabTool.Awake===>{Object.Name}");

    void ReadBelow(Transform parent)
    {
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i);
            if (child.Name is [.., _, >= '0' and <= '9' and var digit]) LodLevelDict[child] = Math.Min(digit - '0', MIN_LOD_LEVEL);
            ReadBelow(child);
        }
    }
}
