using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A template, scene or settings asset as its author wrote it, checked and typed, on its way into the packed form.
/// Values are boxed as their member's type requires; records, lists and references have forms of their own.
/// </summary>
public sealed class DraftTree
{
    /// <summary>Depth first, every parent before its children. Empty for a settings asset.</summary>
    public List<DraftObject> Objects { get; } = [];

    /// <summary>The asset itself, or the settings records of a scene.</summary>
    public List<DraftRecord> Records { get; } = [];
}

public sealed class DraftObject
{
    public string Name = SceneObject.DefaultName;
    public string Tag = "";
    public bool Active = true;
    public int Layer;

    /// <summary>Index of the parent in the tree, -1 for a root.</summary>
    public int Parent = -1;

    /// <summary>The transform comes first, also when nothing is set on it.</summary>
    public List<DraftRecord> Components { get; } = [];
}

/// <summary>A component, record or asset with the members that were set; the others keep what the constructor gives them.</summary>
public sealed class DraftRecord(Type type)
{
    public Type Type { get; } = type;
    public Dictionary<string, object?> Values { get; } = [];
}

/// <summary>The elements of an array or list.</summary>
public sealed class DraftList : List<object?>;

/// <summary>Points to an object of the same tree, or to one of its components when the index is 0 or more.</summary>
public sealed record DraftInner(int Object, int Component = -1);

/// <summary>Points to another asset by its full path with extension; the type tells apart what lies under one path.</summary>
public sealed record AssetReference(string Path, Type Type);
