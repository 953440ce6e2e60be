using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace OrbFS;

/// <summary>
/// Reads the scripts from the packed store in the persistent folder, where the hot update can replace it. Main thread only.
/// </summary>
public sealed partial class OrbFSReader
{
    /// <summary>How well a stored name matches a request, from worst to best.</summary>
    enum Fit { None, Contains, LastFolders, Whole }

    static OrbFSReader? s_instance;

    readonly string _deviceOrbFSPersistentPath, _path;
    readonly OrbFSDataFiles _dataFiles;
    Dictionary<string, OrbFSFastIndex> _baseNameFileIndex = [];

    static OrbFSReader() => Game.Ended += static () =>
    {
        s_instance?.ClearOrbFSReader();
        s_instance = null;
    };

    OrbFSReader()
    {
        _deviceOrbFSPersistentPath = Path.GetFullPath(OrbFSConst.ORBFS_DEVICE_PATH, Application.PersistentPath);
        _path = Path.Join(_deviceOrbFSPersistentPath, OrbFSConst.ORBFS_DEVICE_DB_NAME);
        _dataFiles = new OrbFSDataFiles(_deviceOrbFSPersistentPath, OrbFSConst.ORBFS_NODE_FORMAT, OrbFSEncoder.GetOrbFSEncoder());
        Disk.Current.CreateFolder(_deviceOrbFSPersistentPath);
    }

    public static OrbFSReader GetInstance => s_instance ??= new OrbFSReader();

    /// <summary>False when the last <see cref="InitReader"/> found no readable index.</summary>
    public bool IsValid { get; private set; } = true;

    internal bool HasIndex => File.Exists(_path);

    /// <summary>Reads the index again. Where there is none, the store is first copied out of the app package.</summary>
    public void InitReader()
    {
        OrbFSEncoder.GetOrbFSEncoder().Init(OrbFSConst.ORBFS_PASSWORD);
        Unload();
        IsValid = false;
        OrbFSDebug.Log($"OrbFSReader InitReader, path = {_path}, {HasIndex}");
        if (!HasIndex) InitCopy();
        if (!HasIndex || ReadIndex() is not { } index) return;
        _baseNameFileIndex = index;
        IsValid = true;
    }

    /// <summary>
    /// The bytes of the file that <paramref name="path"/> names, ignoring case, with or without its extension. Among the files with that
    /// base name it prefers the exact path, then a path that ends with these folders, then a path that contains it.
    /// </summary>
    public byte[]? GetFileContent(string path, out bool isFound)
    {
        byte[]? bytes = Find(path) is { } item ? _dataFiles.Read(item.fsIndex) : null;
        isFound = bytes != null;
        return bytes;
    }

    /// <summary>Closes the data files; the next read reopens the one it needs.</summary>
    public void ClearOrbFSReader() => _dataFiles.Close();

    /// <summary>Deletes the index, so that the store is copied out of the package again.</summary>
    public void ClearOrbFSDB()
    {
        if (HasIndex) Disk.Current.Delete(_path);
    }

    /// <summary>False, with an error in the log, when the index can't be read or a data file is shorter than it says.</summary>
    internal bool IsReadable(bool checksData) =>
        ReadIndex() is { } index && (!checksData || _dataFiles.Hold(index.Values.SelectMany(static head => head.Chain())));

    void Unload()
    {
        ClearOrbFSReader();
        _baseNameFileIndex = [];
    }

    /// <summary>Null, with an error in the log, when the index can't be read.</summary>
    Dictionary<string, OrbFSFastIndex>? ReadIndex()
    {
        try { return OrbFSFastIndex.Load(File.ReadAllBytes(_path), static name => OrbFSUtils.BaseName(name).ToString()); }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            OrbFSDebug.LogError($"{_path}: {e.Message}");
            return null;
        }
    }

    OrbFSFastIndex? Find(ReadOnlySpan<char> path)
    {
        Span<char> request = path.Length <= 256 ? stackalloc char[path.Length] : new char[path.Length];
        path.ToLowerInvariant(request);
        var baseName = OrbFSUtils.BaseName(request);
        if (!_baseNameFileIndex.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(baseName, out var item))
            OrbFSDebug.Log($"OrbFSReader GetFileContent Error! baseName: {baseName}");
        (OrbFSFastIndex? Item, Fit Fit) best = (null, Fit.None);
        for (; item != null && best.Fit != Fit.Whole; item = item.next)
        {
            var fit = FitOf(item.fullName, request);
            if (fit > best.Fit) best = (item, fit);
        }
        return best.Item;
    }

    static Fit FitOf(ReadOnlySpan<char> name, ReadOnlySpan<char> request)
    {
        var bare = name[..^Path.GetExtension(name).Length];
        if (bare.SequenceEqual(request) || name.SequenceEqual(request)) return Fit.Whole;
        if (EndsAfterSlash(bare, request) || EndsAfterSlash(name, request)) return Fit.LastFolders;
        return name.IndexOf(request) >= 0 ? Fit.Contains : Fit.None;
    }

    static bool EndsAfterSlash(ReadOnlySpan<char> name, ReadOnlySpan<char> end) => name.EndsWith(end) && name[..^end.Length].EndsWith('/');
}
