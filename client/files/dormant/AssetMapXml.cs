using System;
using System.Collections.Generic;
using System.IO;
using System.Runtime.InteropServices;
using System.Xml.Linq;

namespace Veltra.Framework;

/// <summary>
/// The asset map of the loaders in this folder: <c>&lt;Assets&gt;&lt;asset path="…" ext="…"&gt;&lt;bundle&gt;…</c>, whatever the inner elements
/// are called.
/// </summary>
sealed class AssetMapXml
{
    public const string FileName = "assetMapName.xml";

    /// <summary>The bundles that hold an asset, by its path. The first one is used.</summary>
    public Dictionary<string, List<string>> Bundles { get; } = [];

    /// <summary>The paths of the assets in a bundle.</summary>
    public Dictionary<string, List<string>> Assets { get; } = [];

    /// <summary>The extension of an asset, by its path. Empty when the map gives none.</summary>
    public Dictionary<string, string> Extensions { get; } = [];

    /// <summary>Reads a file of the virtual file system. Null, with an error line, when it is missing or not such a map.</summary>
    public static AssetMapXml? Read(string virtualPath)
    {
        try
        {
            using var stream = VFileSystem.OpenFile(virtualPath, FileMode.Open, FileAccess.Read)
                ?? throw new FileNotFoundException("There is no such file.");
            return new AssetMapXml(PlainXml.Read(stream));
        }
        catch (Exception e)
        {
            Engine.Log.Error($"{virtualPath}: {e.Message}");
            return null;
        }
    }

    AssetMapXml(XElement root)
    {
        if (root.Name.LocalName != "Assets") throw new InvalidDataException($"expected <Assets>, found <{root.Name}>");
        foreach (var asset in Elements(root))
        {
            string path = asset.Attribute("path")?.Value ?? throw new InvalidDataException("an asset has no path");
            Extensions.TryAdd(path, asset.Attribute("ext")?.Value ?? "");
            foreach (var bundle in Elements(asset))
            {
                Add(Bundles, path, bundle.Value);
                Add(Assets, bundle.Value, path);
            }
        }
    }

    static void Add(Dictionary<string, List<string>> lists, string key, string value) =>
        (CollectionsMarshal.GetValueRefOrAddDefault(lists, key, out _) ??= []).Add(value);

    static IEnumerable<XElement> Elements(XElement parent)
    {
        foreach (var node in parent.Nodes())
            yield return node as XElement ?? throw new InvalidDataException($"<{parent.Name}> holds a {node.NodeType}");
    }
}
