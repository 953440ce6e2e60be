using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Engine;

/// <summary>An asset of a loaded bundle: its directory entry and, once it has been needed, its object.</summary>
sealed class PackedAsset(AssetBundle bundle, BundleFile.Entry entry)
{
    /// <summary>In bytes. Smaller assets aren't worth another thread.</summary>
    const int Large = 1 << 14;

    EngineObject? _object;
    Task<byte[]>? _reading;

    /// <summary>True while the asset is being filled, and for good once it was found damaged: it isn't read again.</summary>
    bool _tried;

    public string Path => entry.Path;
    public Type? Class => bundle.ClassOf(entry.Class) is { } type && type.IsAssignableTo(typeof(IPackedAsset)) ? type : null;
    public bool IsLoaded => _object && !_tried;
    public bool IsRead => _reading is null or { IsCompleted: true } && _object is not Texture2D { IsUploading: true };
    bool IsLarge => entry.Length >= Large;

    /// <summary>Whether its object is a placeholder that has not been filled yet.</summary>
    public bool IsAwaited => _object is { State: EngineObject.Life.Awaited };

    /// <summary>The object; an empty placeholder if it isn't loaded yet. Null when its class is unknown.</summary>
    public EngineObject? Object
    {
        get
        {
            var isMissing = _object is null or { State: EngineObject.Life.Destroyed };
            if (isMissing && !_tried && bundle) _object = Class is { } type ? AwaitedAssets.Empty(type) : null;
            return _object;
        }
    }

    /// <summary>Takes an object that others refer to already.</summary>
    public void Adopt(EngineObject awaited) => _object = awaited;

    /// <summary>Loads the asset and all that it refers to. Null when it is damaged.</summary>
    public EngineObject? Load()
    {
        Load([this]);
        return _object ? _object : null;
    }

    public static void Load(IEnumerable<PackedAsset> wanted)
    {
        var missing = Missing(wanted);
        // Decoding several pictures side by side takes little longer than the largest one. This thread does its share, so it never waits for
        // a thread pool that is busy.
        Task<byte[]>[] readings =
        [
            .. missing.Where(static asset => asset.IsLarge).Select(static asset => asset.PrepareReading()).OfType<Task<byte[]>>(),
        ];
        if (readings.Length > 0) Parallel.ForEach(readings, static reading => reading.RunSynchronously());
        foreach (var asset in missing) asset.Fill();
    }

    /// <summary>Starts reading on another thread.</summary>
    /// <param name="withPixels">Whether pictures are decoded at once.</param>
    public void Read(bool withPixels = true)
    {
        if (_reading is null && Object is IPackedAsset target) _reading = bundle.File.Later(() => ReadAndDecode(target, withPixels));
    }

    /// <summary>Null when it is being read already.</summary>
    Task<byte[]>? PrepareReading() =>
        _reading is null && Object is IPackedAsset target ? _reading = new(() => ReadAndDecode(target)) : null;

    public void Destroy()
    {
        if (IsLoaded) SceneObject.DestroyNow(_object);
        else if (_object is not null) _object.State = EngineObject.Life.Destroyed;
    }

    /// <summary>Trades the object for a weak reference, so that a collection shows whether it is still in use.</summary>
    public WeakReference<EngineObject>? Loosen()
    {
        if (!IsLoaded) return null;
        var held = new WeakReference<EngineObject>(_object!);
        _object = null;
        return held;
    }

    /// <summary>
    /// The wanted assets and their dependencies, as far as they aren't loaded yet. Dependencies come before the assets
    /// that need them, except within a cycle.
    /// </summary>
    public static List<PackedAsset> Missing(IEnumerable<PackedAsset> wanted)
    {
        var missing = new List<PackedAsset>();
        var seen = new HashSet<PackedAsset>();
        var open = new Stack<(PackedAsset Asset, IEnumerator<PackedAsset> Targets)>();
        foreach (var asset in wanted)
        {
            Enter(asset);
            while (open.TryPeek(out var top))
            {
                if (top.Targets.MoveNext()) Enter(top.Targets.Current);
                else missing.Add(open.Pop().Asset);
            }
        }
        return missing;

        void Enter(PackedAsset asset)
        {
            if (!asset.IsLoaded && !asset._tried && seen.Add(asset)) open.Push((asset, asset.Targets().GetEnumerator()));
        }
    }

    IEnumerable<PackedAsset> Targets() => bundle.Targets(entry.References);

    void Fill()
    {
        // The creation step of an asset filled before may have loaded this one, or unloaded its bundle.
        if (IsLoaded || _tried || Object is not { State: not EngineObject.Life.Destroyed } asset) return;
        _tried = true;
        try
        {
            var bytes = _reading is null ? ReadAndDecode((IPackedAsset)asset) : _reading.GetAwaiter().GetResult();
            asset.State = EngineObject.Life.Alive;
            asset.Name = System.IO.Path.GetFileNameWithoutExtension(Path);
            ((IPackedAsset)asset).Load(new AssetData(Path, bytes, bundle.Resolve(entry.References), bundle.Notes));
            _tried = false;
        }
        catch (Exception e)
        {
            // Marked alive first, so that the parts built before the exception are destroyed too.
            asset.State = EngineObject.Life.Alive;
            SceneObject.DestroyNow(asset);
            Log.Error($"{bundle.File.Path}: {Path} can't be read: {e.Message}");
        }
        _reading = null;
    }

    byte[] ReadAndDecode(IPackedAsset target, bool withPixels = true)
    {
        var bytes = bundle.File.Read(entry);
        if (!withPixels && target is Texture2D picture) picture.DecodeLater(bytes);
        else target.Decode(bytes);
        return bytes;
    }
}
