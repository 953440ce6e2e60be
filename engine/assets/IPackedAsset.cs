using System;

namespace Engine;

/// <summary>An asset that fills itself from its packed bytes. It is created empty first, so that others can refer to it.</summary>
interface IPackedAsset
{
    /// <summary>Work that needs no other object, such as decoding a picture. Runs before <see cref="Load"/>, on any thread.</summary>
    void Decode(ReadOnlyMemory<byte> bytes) { }

    /// <summary>Throws <see cref="System.IO.InvalidDataException"/> when the bytes are damaged; the asset is then destroyed.</summary>
    void Load(in AssetData data);
}
