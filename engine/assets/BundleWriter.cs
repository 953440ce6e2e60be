using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Hashing;
using System.Linq;

namespace Engine;

/// <summary>
/// Builds a bundle file from assets, scenes and settings. The same content gives the same bytes, in whatever order it was added.
/// </summary>
public sealed class BundleWriter(string name)
{
    sealed record Entry(string Path, Type? Type, ReadOnlyMemory<byte> Bytes, IReadOnlyList<BundleReference> References);

    readonly List<Entry> _assets = [], _scenes = [];

    public string Name { get; } = name;

    public SortedDictionary<string, string> Settings { get; } = new(StringComparer.Ordinal);

    /// <summary>The classes that the contents name. Their readers and copiers are prepared when the bundle is opened.</summary>
    public HashSet<Type> Classes { get; } = [];

    /// <summary>The bundles that this one refers to.</summary>
    public string[] Dependencies =>
    [
        .. _assets.Concat(_scenes).SelectMany(e => e.References).Select(r => r.Bundle)
            .Where(bundle => bundle != Name).Distinct().Order(StringComparer.Ordinal),
    ];

    /// <summary>
    /// Adds an asset by its full path with extension. Of several assets under one path the first is the main one.
    /// The packed bytes refer to other assets by their index in <paramref name="references"/>.
    /// </summary>
    public void Add(string path, Type type, ReadOnlyMemory<byte> bytes, IReadOnlyList<BundleReference>? references = null)
    {
        if (_assets.Exists(e => e.Type == type && e.Path.Equals(path, StringComparison.OrdinalIgnoreCase)))
            throw new ArgumentException($"Bundle {Name} holds a {type.Name} under {path} already", nameof(path));
        _assets.Add(new(path, type, bytes, Checked(references)));
    }

    public void AddScene(string path, ReadOnlyMemory<byte> bytes, IReadOnlyList<BundleReference>? references = null)
    {
        if (_scenes.Exists(e => e.Path.Equals(path, StringComparison.OrdinalIgnoreCase)))
            throw new ArgumentException($"Bundle {Name} holds the scene {path} already", nameof(path));
        _scenes.Add(new(path, null, bytes, Checked(references)));
    }

    /// <summary>The whole file with its leading bytes.</summary>
    public byte[] Write()
    {
        Entry[] assets = [.. _assets.OrderBy(e => e.Path, StringComparer.Ordinal)];
        Entry[] scenes = [.. _scenes.OrderBy(e => e.Path, StringComparer.Ordinal)];
        var directory = Directory(assets, scenes);
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write(new byte[BundleFormat.Lead]);
        writer.Write(BundleFormat.Mark);
        writer.Write(BundleFormat.Version);
        writer.Write(BundleFormat.HeadLength + directory.Length + assets.Concat(scenes).Sum(e => (long)e.Bytes.Length));
        writer.Write(directory.Length);
        writer.Write(Crc32.HashToUInt32(directory));
        writer.Write(directory);
        foreach (var entry in assets.Concat(scenes)) writer.Write(entry.Bytes.Span);
        return stream.ToArray();
    }

    byte[] Directory(Entry[] assets, Entry[] scenes)
    {
        var references = assets.Concat(scenes).SelectMany(e => e.References).Distinct().Index().ToDictionary(r => r.Item, r => r.Index);
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        writer.Write(Name);
        WriteAll(Settings, setting => WriteTexts(setting.Key, setting.Value));
        WriteAll([.. Classes.Select(SavedType.NameOf).Order(StringComparer.Ordinal)], writer.Write);
        WriteAll(references.Keys, reference => WriteTexts(reference.Bundle, reference.Path, SavedType.NameOf(reference.Type)));
        WriteAll(assets, WriteEntry);
        WriteAll(scenes, WriteEntry);
        return stream.ToArray();

        void WriteTexts(params ReadOnlySpan<string> texts)
        {
            foreach (var text in texts) writer.Write(text);
        }

        void WriteEntry(Entry entry)
        {
            if (entry.Type is not null) writer.Write(SavedType.NameOf(entry.Type));
            writer.Write(entry.Path);
            writer.Write(entry.Bytes.Length);
            writer.Write(Crc32.HashToUInt32(entry.Bytes.Span));
            WriteAll(entry.References, r => writer.Write(references[r]));
        }

        void WriteAll<T>(IReadOnlyCollection<T> items, Action<T> write)
        {
            writer.Write(items.Count);
            foreach (var item in items) write(item);
        }
    }

    static IReadOnlyList<BundleReference> Checked(IReadOnlyList<BundleReference>? references)
    {
        foreach (var reference in references ?? [])
            if (reference.Type.IsAbstract || !reference.Type.IsAssignableTo(typeof(EngineObject)))
                throw new ArgumentException($"{reference.Type.Name} can't be the class of the asset {reference.Path}", nameof(references));
        return references ?? [];
    }
}
