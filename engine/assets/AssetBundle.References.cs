using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

public sealed partial class AssetBundle
{
    /// <summary>Resolves a class name. Null, with one warning, when this program has no such asset or component class.</summary>
    internal Type? ClassOf(string name)
    {
        if (_classes.TryGetValue(name, out var type)) return type;
        var candidates = SavedType.Find(name, typeof(EngineObject));
        type = Array.Find(candidates, t => SavedType.NameOf(t) == name && (IsPart(t) || t.IsAssignableTo(typeof(IPackedAsset))));
        if (type is null) Notes.Skipped($"class {name}");
        return _classes[name] = type;
    }

    /// <summary>The packed assets that the references point to; those in bundles that aren't loaded are left out.</summary>
    internal IEnumerable<PackedAsset> Targets(int[] references) =>
        references.Select(index => Target(File.References[index])).OfType<PackedAsset>();

    /// <summary>The object for each reference. An asset whose bundle isn't loaded yet gets a placeholder.</summary>
    internal EngineObject?[] Resolve(int[] references) => Array.ConvertAll(references, index =>
    {
        var reference = File.References[index];
        if (ClassOf(reference.Class) is not { } type) return null;
        var assetType = IsPart(type) ? typeof(SceneObject) : type;
        var asset = Target(reference) is { } target ? target.Object : AwaitedAssets.Get(reference.Bundle, reference.Path, assetType);
        return IsPart(type) && asset is SceneObject template ? AwaitedAssets.PartOf(template, type) : asset;
    });

    PackedAsset? Target(BundleFile.Reference reference)
    {
        if (ClassOf(reference.Class) is not { } type) return null;
        if (IsPart(type)) type = typeof(SceneObject);
        var home = IsNamed(reference.Bundle) ? this : s_loaded.FindLast(b => b.IsNamed(reference.Bundle));
        return ReferenceEquals(home, null) ? null : home.Find(reference.Path, a => a.Class == type);
    }

    bool IsNamed(string name) => File.Name.Equals(name, StringComparison.OrdinalIgnoreCase);

    /// <summary>A reference with a component class means that component on the root of a template.</summary>
    static bool IsPart(Type type) => type.IsAssignableTo(typeof(Component));
}
