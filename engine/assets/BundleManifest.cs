using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Engine;

/// <summary>The dependencies between bundles. Stays usable after its own bundle is unloaded without its assets.</summary>
public sealed class BundleManifest : EngineObject, IPackedAsset
{
    /// <summary>The name under which it is packed.</summary>
    public const string AssetName = "AssetBundleManifest";

    readonly Dictionary<string, string[]> _direct = new(StringComparer.OrdinalIgnoreCase);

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

    /// <summary>Serialises a manifest, given the direct dependencies of each bundle.</summary>
    public static byte[] Pack(IReadOnlyDictionary<string, string[]> direct)
    {
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write(direct.Count);
        foreach (var (bundle, needed) in direct.OrderBy(d => d.Key, StringComparer.Ordinal))
        {
            writer.Write(bundle);
            writer.Write(needed.Length);
            foreach (var name in needed) writer.Write(name);
        }
        return stream.ToArray();
    }

    void IPackedAsset.Load(in AssetData data)
    {
        var reader = new BinaryReader(new MemoryStream(data.Bytes.ToArray(), false));
        for (var bundles = reader.ReadInt32(); bundles > 0; bundles--)
        {
            var name = reader.ReadString();
            var needed = new List<string>();
            for (var count = reader.ReadInt32(); count > 0; count--) needed.Add(reader.ReadString());
            _direct[name] = [.. needed];
        }
    }
}
