/*
 * Compares reading 500 scripts through the store with bare reads at known offsets and with reading
 * single files. WriteScripts makes the scripts for the base constructor. The constructor's body
 * then starts the store's reader, and a second reader on the same store finds the offsets.
 * FromStore is measured twice, under two names, because each measure names one peer.
 */
using System.IO;
using System.Linq;
using Engine;
using Microsoft.Win32.SafeHandles;
using OrbFS;

namespace Bench.files;

/// <summary>500 scripts of 8 KB in 20 folders, requested as the script host does.</summary>
public sealed class StoreMeasures : MeasuredGame
{
    const int Count = 500, Size = 8192;

    /// <summary>
    /// Module names without the ending, 25 to a folder: number 27 is UI/Screen7/UIView27.
    /// </summary>
    static readonly string[] s_modules = [.. Enumerable.Range(0, Count).Select(i => $"UI/Screen{i % 20}/UIView{i}")];
    readonly string[] _files;
    readonly long[] _offsets;
    readonly SafeFileHandle _dataFile;

    public StoreMeasures() : base(WriteScripts)
    {
        _files = Directory.GetFiles(Folder, "*.lua", SearchOption.AllDirectories);
        OrbFSReader.GetInstance.InitReader();

        string store = $"{Application.PersistentPath}/{OrbFSConst.ORBFS_DEVICE_PATH}";
        var index = new OrbFSCustomReader(store, OrbFSConst.ORBFS_DEVICE_DB_NAME);
        index.InitReader(OrbFSConst.ORBFS_NODE_FORMAT);
        // Looked up once, in the order of the modules, so that BareReads spends no time on the
        // index.
        _offsets = [.. s_modules.Select(module => index.GetFileOffset(module + ".lua", out _))];
        // All bare reads go to this one data file, so the offsets have to lie in it.
        _dataFile = File.OpenHandle(store + "/OrbNode_0.orbfs");
    }

    // Bare reads leave the bytes scrambled. Unscrambling passes over all of them once more, which takes a fifth of the time of a read.
    [Measure("500 scripts from the store, against bare reads", Peer = nameof(BareReads), Target = 1.6)]
    public void FromStore()
    {
        // A missing script gives null, whose length also differs from Size, so it fails just like
        // one that is cut short.
        foreach (string module in s_modules)
            if (OrbFSReader.GetInstance.GetFileContent(module, out _)?.Length != Size)
                throw new InvalidDataException($"{module} was not read");
    }

    [Measure("500 scripts from the store, against single files", Peer = nameof(SingleFiles), Target = 0.5)]
    public void FromStoreAgain() => FromStore();

    public void BareReads()
    {
        // A new array for each script, so the bare side pays for its buffers too.
        foreach (long offset in _offsets) RandomAccess.Read(_dataFile, new byte[Size], offset);
    }

    public void SingleFiles()
    {
        foreach (string file in _files) File.ReadAllBytes(file);
    }

    public override void Dispose()
    {
        _dataFile.Dispose();
        base.Dispose();
    }

    static string WriteScripts(string source)
    {
        // A dash is one byte in UTF-8, so 8192 of them give the length that FromStore checks.
        foreach (string module in s_modules) WholeFile.Write($"{source}/scripts/{module}.lua", new string('-', Size));
        WholeFile.Write(source + "/settings/game.txt", "");
        return source;
    }
}
