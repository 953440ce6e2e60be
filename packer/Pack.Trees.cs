using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;

namespace Packer;

public sealed partial class Pack
{
    /// <summary>The assets by the paths that templates use. Scenes are left out, since nothing can refer to them.</summary>
    ILookup<string, PackAsset> _byPath = Enumerable.Empty<PackAsset>().ToLookup(asset => asset.Path);

    /// <summary>Checks everything written in the notation, now that all assets are known.</summary>
    void CompileTrees()
    {
        RefuseDoubles();
        _byPath = _assets.Where(asset => asset.Type != null).ToLookup(asset => asset.Path);
        var context = new NotationContext
        {
            AssetsAt = path => [.. _byPath[path].Select(asset => asset.Type!)],
            TemplateAt = path =>
                _byPath[path].FirstOrDefault(asset => asset.Tree != null) is { } asset ? (asset.Source.File, asset.Tree!) : null,
            Report = Errors.Add,
            Layers = Settings.Get("layers", "Default").Split(',', StringSplitOptions.TrimEntries),
        };
        Parallel.ForEach(_assets.Where(asset => asset.Tree != null), asset => asset.Compile(context));
    }

    /// <summary>The running game ignores the case of names, so two files may not differ only in that.</summary>
    void RefuseDoubles()
    {
        var first = new Dictionary<string, PackAsset>(StringComparer.OrdinalIgnoreCase);
        foreach (var asset in _assets)
        {
            string path = SourceFile.InGame(asset.Path);
            if (!first.TryAdd(path, asset) && first[path].Source != asset.Source)
                Errors.Add(asset.Source.File, 1, $"{first[path].Source.File} already makes the asset {path}");
        }
    }
}
