using System;
using System.Collections.Generic;
using System.Threading.Tasks;

namespace Engine.Scenes;

/// <summary>A scene that is being loaded. Reading begins at once, so its bundle may be unloaded meanwhile.</summary>
sealed class SceneLoad : AsyncOperation
{
    readonly AssetBundle _bundle;
    readonly BundleFile.Entry _entry;
    readonly Task<byte[]> _reading;
    readonly List<PackedAsset> _parts;

    public SceneLoad(AssetBundle bundle, BundleFile.Entry entry, SceneMode mode, bool urgent)
    {
        _bundle = bundle;
        _entry = entry;
        Mode = mode;
        IsUrgent = urgent;
        _reading = bundle.File.Later(() => bundle.File.Read(entry));
        _parts = PackedAsset.Missing(bundle.Targets(entry.References));
        foreach (var part in _parts) part.Read(withPixels: false);
    }

    public string Path => _entry.Path;
    public SceneMode Mode { get; }

    /// <summary>The scene is opened in the next frame, even if that frame has to wait for the disk.</summary>
    public bool IsUrgent { get; private set; }

    /// <summary>What the scene refers to, once it has been read.</summary>
    public EngineObject?[] Assets { get; private set; } = [];

    public int Began { get; } = Time.Frame;
    public bool IsRead => _reading.IsCompleted && _parts.TrueForAll(static p => p.IsRead);

    protected override void FinishNow() => SceneManager.Enter(this);

    private protected override bool PutOff()
    {
        if (SceneManager.CanEnter) return false;
        IsUrgent = true;
        return true;
    }

    /// <summary>Waits for the bytes and builds the objects. Null, with an error line, when the scene is damaged.</summary>
    public SceneContent? Read()
    {
        try
        {
            var bytes = _reading.GetAwaiter().GetResult();
            PackedAsset.Load(_bundle.Targets(_entry.References));
            Assets = _bundle.Resolve(_entry.References);
            return SceneContent.Read(new AssetData(_entry.Path, bytes, Assets, _bundle.Notes));
        }
        catch (Exception e)
        {
            Log.Error($"{_bundle.File.Path}: {_entry.Path} can't be read: {e.Message}");
            return null;
        }
    }
}
