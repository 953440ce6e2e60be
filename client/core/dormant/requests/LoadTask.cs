using System;
using Engine;

namespace Veltra.Framework;

/// <summary>Loads one asset. It is done by the owner of the queue, who then sets <see cref="LoadedAsset"/>.</summary>
public class LoadTask : Task
{
    string? _path;

    public LoadTask() { }

    public LoadTask(string tag, string path)
    {
        Tag = tag;
        Path = path;
    }

    public LoadTask(string tag, string path, Type type) : this(tag, path) => AssetType = type;

    public Type AssetType { get; set; } = typeof(EngineObject);

    /// <summary>Setting it looks up which bundle holds the asset.</summary>
    public string? Path
    {
        get => _path;
        set
        {
            if (value is not null && value == _path) return;
            _path = value;
            IsLoadFromBundle = AssetBundleLoader.Instance.TryGetAssetBundlePath(value, out string abPath, out string assetName);
            AssetBundlePath = IsLoadFromBundle ? abPath : null;
            AssetName = IsLoadFromBundle ? assetName : null;
        }
    }

    public string? AssetBundlePath { get; private set; }

    /// <summary>Its name inside the bundle.</summary>
    public string? AssetName { get; private set; }

    public bool IsLoadFromBundle { get; set; }

    public EngineObject? LoadedAsset { get; set; }
}
