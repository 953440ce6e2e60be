using System;

namespace Engine;

/// <summary>What a bundle holds of one asset. The packed bytes refer to other assets by their index in the references.</summary>
public readonly struct AssetData(string path, ReadOnlyMemory<byte> bytes, EngineObject?[] references, ReadNotes? notes = null)
{
    public string Path { get; } = path;
    public ReadOnlyMemory<byte> Bytes { get; } = bytes;
    public EngineObject?[] References { get; } = references;

    /// <summary>Shared by all assets of a bundle, so that each unknown name is logged once.</summary>
    public ReadNotes Notes { get; } = notes ?? new(path);
}
