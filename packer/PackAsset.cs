using System;
using System.Collections.Generic;
using System.Linq;
using System.Xml;
using Engine;

namespace Packer;

/// <summary>One asset or scene on its way into its bundles.</summary>
public sealed class PackAsset
{
    /// <summary>An asset that is already in its binary form. Assets of different classes may share a path, the main one first.</summary>
    public PackAsset(SourceFile source, string path, Type type, byte[] bytes, params IReadOnlyList<AssetReference> references)
    {
        Source = source;
        Path = path;
        Type = type;
        Bytes = bytes;
        References = references;
    }

    /// <summary>An asset whose members are set already. Neither they nor its references are checked.</summary>
    public PackAsset(SourceFile source, string path, DraftRecord content)
    {
        Source = source;
        Path = path;
        Type = content.Type;
        Classes = [content.Type];
        (Bytes, References) = TreeWriter.Write(new DraftTree { Records = { content } });
    }

    /// <summary>A template, scene or settings asset in the readable notation; it is checked once all other assets are known.</summary>
    public PackAsset(SourceFile source, string path, string tree)
    {
        Source = source;
        Path = path;
        Type = RootType(tree);
        Tree = tree;
    }

    public SourceFile Source { get; }

    /// <summary>Full path with extension.</summary>
    public string Path { get; }

    /// <summary>Null for a scene.</summary>
    public Type? Type { get; }

    internal string? Tree { get; }
    internal byte[] Bytes { get; private set; } = [];
    internal IReadOnlyList<AssetReference> References { get; private set; } = [];
    internal IReadOnlyList<Type> Classes { get; private set; } = [];

    internal void Compile(NotationContext context)
    {
        if (Notation.Compile(Source.File, Tree!, context) is not { } draft) return;
        try
        {
            (Bytes, References) = TreeWriter.Write(draft);
        }
        catch (Exception e)
        {
            // Nested too deep, or a class of the game failed while it prepared its members.
            context.Report(Source.File, 1, $"can't be packed: {e.Message}");
        }
        Classes = [.. draft.Objects.SelectMany(o => o.Components).Concat(draft.Records).Select(r => r.Type).Distinct()];
    }

    /// <summary>Others may refer to the asset before it is checked, so its class is taken from its first element.</summary>
    static Type? RootType(string tree)
    {
        try
        {
            using var reader = XmlReader.Create(new System.IO.StringReader(tree));
            reader.MoveToContent();
            return reader.Name switch
            {
                "Scene" => null,
                "Object" => typeof(SceneObject),
                var name => SavedType.Find(name, typeof(EngineObject)).FirstOrDefault(typeof(EngineObject)),
            };
        }
        catch (XmlException)
        {
            return typeof(EngineObject);
        }
    }
}
