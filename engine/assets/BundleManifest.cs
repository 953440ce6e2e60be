using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;

namespace Engine;

/// <summary>The bundles, their hashes and the dependencies between them. Stays usable after its own bundle is unloaded without its assets.</summary>
public sealed class BundleManifest : EngineObject, IPackedAsset
{
    /// <summary>The name under which it is packed.</summary>
    public const string AssetName = "AssetBundleManifest";

    readonly Dictionary<string, string[]> _direct = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string> _hashes = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The names of all bundles, sorted.</summary>
    public string[] Bundles
    {
        get
        {
            RequireAlive();
            return [.. _direct.Keys];
        }
    }

    /// <summary>The SHA-256 of the bundle's file in hexadecimal capitals. Null when the manifest doesn't tell.</summary>
    public string? Hash(string bundle)
    {
        RequireAlive();
        return _hashes.GetValueOrDefault(bundle);
    }

    public string[] DirectDependencies(string bundle)
    {
        RequireAlive();
        return _direct.TryGetValue(bundle, out var direct) ? [.. direct] : [];
    }

    /// <summary>Depth first, each once, the bundle itself left out.</summary>
    public string[] AllDependencies(string bundle)
    {
        RequireAlive();
        var seen = new HashSet<string>(StringComparer.OrdinalIgnoreCase) { bundle };
        var found = new List<string>();
        var open = new Stack<string>(Needed(bundle));
        while (open.TryPop(out var next))
        {
            if (!seen.Add(next)) continue;
            found.Add(next);
            foreach (var name in Needed(next)) open.Push(name);
        }
        return [.. found];

        IEnumerable<string> Needed(string name) => Enumerable.Reverse(_direct.GetValueOrDefault(name, []));
    }

    /// <summary>Serialises a manifest, given the direct dependencies of each bundle and, for the hashes, the bundles' files.</summary>
    public static byte[] Pack(IReadOnlyDictionary<string, string[]> direct, IReadOnlyDictionary<string, byte[]>? files = null)
    {
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        var bundles = direct.Keys.Order(StringComparer.Ordinal).ToArray();
        writer.Write(bundles.Length);
        foreach (var bundle in bundles)
        {
            writer.Write(bundle);
            writer.Write(direct[bundle].Length);
            foreach (var name in direct[bundle]) writer.Write(name);
        }
        if (files is null) return stream.ToArray();
        foreach (var bundle in bundles) writer.Write(SHA256.HashData(files[bundle]));
        return stream.ToArray();
    }

    void IPackedAsset.Load(in AssetData data)
    {
        var stream = new MemoryStream(data.Bytes.ToArray(), false);
        var reader = new BinaryReader(stream);
        var names = new List<string>();
        for (var bundles = reader.ReadInt32(); bundles > 0; bundles--)
        {
            var name = reader.ReadString();
            var needed = new List<string>();
            for (var count = reader.ReadInt32(); count > 0; count--) needed.Add(reader.ReadString());
            _direct[name] = [.. needed];
            names.Add(name);
        }
        if (stream.Position == stream.Length) return;   // An older manifest, without hashes.
        foreach (var name in names) _hashes[name] = Convert.ToHexString(reader.ReadBytes(SHA256.HashSizeInBytes));
    }
}
