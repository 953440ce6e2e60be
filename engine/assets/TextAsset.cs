using System;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>A file of the content as it is, read as text or as bytes.</summary>
public sealed class TextAsset : EngineObject, IPackedAsset
{
    [Saved] byte[] _bytes = [];
    string? _text;

    /// <summary>Read as UTF-8, without a byte order mark.</summary>
    public string Text { get { RequireAlive(); return _text ??= Encoding.UTF8.GetString(_bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? _bytes.AsSpan(3) : _bytes); } }
    public byte[] Bytes { get { RequireAlive(); return _bytes; } }

    /// <summary>Tables are large: an array that was read for this asset alone is taken as it is.</summary>
    void IPackedAsset.Load(in AssetData data) =>
        _bytes = MemoryMarshal.TryGetArray(data.Bytes, out var own) && own.Count == own.Array!.Length ? own.Array : data.Bytes.ToArray();
}
