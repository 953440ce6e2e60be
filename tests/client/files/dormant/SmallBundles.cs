using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using Veltra.Core.FileSystem;

namespace Tests.client.files.dormant;

/// <summary>
/// Bundles for the older asset stacks, in a folder of the outer package. "a: b c, b" makes two bundles and says that a needs b and c; what
/// has no entry is missing. Each holds the text "Assets/a/a.txt", and the asset map also lists "Assets/a/none", which it doesn't hold.
/// </summary>
static class SmallBundles
{
    /// <summary>The names of the bundles that are loaded now, sorted.</summary>
    public static string Loaded => string.Join(' ', AssetBundle.Loaded.Select(bundle => bundle.Name).Order(StringComparer.Ordinal));

    public static void Write(string folder, string list)
    {
        var direct = list.Split(", ").Select(entry => entry.Split(": "))
            .ToDictionary(entry => entry[0], entry => entry.Length > 1 ? entry[1].Split(' ') : []);
        var map = new StringBuilder("<Assets>");
        foreach (var name in direct.Keys)
        {
            WriteBundle(folder, name, writer => writer.Add($"Assets/{name}/{name}.txt", typeof(TextAsset), Encoding.UTF8.GetBytes(name)));
            foreach (var asset in new[] { name, "none" })
                map.Append($"\n  <a path=\"Assets/{name}/{asset}\" ext=\".txt\"><b>{name}</b></a>");
        }
        WriteBundle(folder, "Android", writer => writer.Add(BundleManifest.AssetName, typeof(BundleManifest), BundleManifest.Pack(direct)));
        File.WriteAllText(OuterPackage.GetRealPath(folder + "assetMapName.xml"), map.Append("</Assets>").ToString());
    }

    public static void WriteBundle(string folder, string name, Action<BundleWriter> fill)
    {
        var writer = new BundleWriter(name);
        fill(writer);
        var path = OuterPackage.GetRealPath(folder + name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, writer.Write());
    }
}
