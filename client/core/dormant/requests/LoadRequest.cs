using System;
using System.Linq;
using Engine;

namespace Veltra.Framework;

/// <summary>Loads several assets.</summary>
public class LoadRequest : Request
{
    public void AddTask(string tag, string path) => AddTask(new LoadTask(tag, path));

    public void AddTask(string tag, string path, Type type) => AddTask(new LoadTask(tag, path, type));

    public EngineObject? GetLoadedResByTag(string tag) => (GetTaskByTag(tag) as LoadTask)?.LoadedAsset;

    /// <summary>The asset of the first task.</summary>
    public EngineObject? GetMainAsset() => (this.FirstOrDefault() as LoadTask)?.LoadedAsset;
}
