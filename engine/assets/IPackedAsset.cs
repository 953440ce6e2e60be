using System;

namespace Engine;

/// <summary>An asset that fills itself from its packed bytes. It is created empty first, so that others can already refer to it.</summary>
interface IPackedAsset
{
    void Load(in AssetData data);
}

/// <summary>What a bundle holds of one asset. The references stand in the order in which the packed bytes count them.</summary>
public readonly struct AssetData(string path, ReadOnlyMemory<byte> bytes, EngineObject?[] references)
{
    public string Path { get; } = path;
    public ReadOnlyMemory<byte> Bytes { get; } = bytes;
    public EngineObject?[] References { get; } = references;
}
