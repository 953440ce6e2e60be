using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

public sealed partial class AssetBundle
{
    /// <summary>A class that the bundle names; none, with one warning, when this program has no such asset or component.</summary>
    internal Type? ClassOf(string name)
    {
        if (_classes.TryGetValue(name, out var type)) return type;
        type = Array.Find(SavedType.Find(name, typeof(EngineObject)), t => SavedType.NameOf(t) == name && (IsPart(t) || t.IsAssignableTo(typeof(IPackedAsset))));
        if (type is null) Notes.Skipped($"class {name}");
        return _classes[name] = type;
    }

    /// <summary>The packed assets behind references, as far as their bundles are loaded.</summary>
    internal IEnumerable<PackedAsset> Targets(int[] references) => references.Select(index => Target(File.References[index])).OfType<PackedAsset>();

    /// <summary>What stands behind references: assets, loaded or still to come.</summary>
    internal EngineObject?[] Resolve(int[] references) => Array.ConvertAll(references, index =>
    {
        var reference = File.References[index];
        if (ClassOf(reference.Class) is not { } type) return null;
        var asset = Target(reference) is { } target ? target.Object : AwaitedAssets.Get(reference.Bundle, reference.Path, IsPart(type) ? typeof(SceneObject) : type);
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

    /// <summary>A component is no asset of its own, but a template's root may be meant by it.</summary>
    static bool IsPart(Type type) => type.IsAssignableTo(typeof(Component));
}
