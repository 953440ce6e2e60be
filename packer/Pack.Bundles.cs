using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Packer;

public sealed partial class Pack
{
    /// <summary>Puts every asset into each of its bundles. The player bundle is always among them.</summary>
    SortedDictionary<string, BundleWriter> FillBundles()
    {
        var bundles = new SortedDictionary<string, BundleWriter>(StringComparer.Ordinal);
        var player = Bundle(SourceFile.PlayerBundle);
        foreach (var (key, value) in Settings.All) player.Settings.Add(key, value);
        foreach (var asset in _assets)
            foreach (string name in asset.Source.Bundles)
            {
                var bundle = Bundle(name);
                var references = asset.References.Select(reference => Locate(reference, name)).ToArray();
                bundle.Classes.UnionWith(asset.Classes);
                if (asset.Type == null) bundle.AddScene(asset.Path, asset.Bytes, references);
                else bundle.Add(SourceFile.InGame(asset.Path), asset.Type, asset.Bytes, references);
            }
        return bundles;

        BundleWriter Bundle(string name) => bundles.TryGetValue(name, out var found) ? found : bundles[name] = new BundleWriter(name);
    }

    /// <summary>Picks the bundle for a reference: the referring bundle if the asset is in it, otherwise the asset's first bundle.</summary>
    BundleReference Locate(AssetReference reference, string from)
    {
        // A component's class stands for that component on the template.
        var type = reference.Type.IsAssignableTo(typeof(Component)) ? typeof(SceneObject) : reference.Type;
        var target = _byPath[reference.Path].First(asset => asset.Type == type);
        var bundles = target.Source.Bundles;
        return new(bundles.Contains(from) ? from : bundles[0], SourceFile.InGame(target.Path), reference.Type);
    }
}
