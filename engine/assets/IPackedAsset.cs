using System;

namespace Engine;

/// <summary>An asset that fills itself from its packed bytes. It is created empty first, so that others can already refer to it.</summary>
interface IPackedAsset
{
    /// <summary>The part of the work that needs no other object, such as unpacking a picture. It comes first, on any thread.</summary>
    void Decode(ReadOnlyMemory<byte> bytes) { }

    /// <summary>Throws <see cref="System.IO.InvalidDataException"/> when the bytes are damaged; the asset is none then.</summary>
    void Load(in AssetData data);
}

/// <summary>What a bundle holds of one asset. The references stand in the order in which the packed bytes count them.</summary>
public readonly struct AssetData(string path, ReadOnlyMemory<byte> bytes, EngineObject?[] references, ReadNotes? notes = null)
{
    public string Path { get; } = path;
    public ReadOnlyMemory<byte> Bytes { get; } = bytes;
    public EngineObject?[] References { get; } = references;

    /// <summary>Those of the asset's bundle, so that each of its unknown names is told once.</summary>
    public ReadNotes Notes { get; } = notes ?? new(path);
}
