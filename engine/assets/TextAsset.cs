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
    public string Text
    {
        get
        {
            RequireAlive();
            return _text ??= Read(_bytes);
        }
    }

    public byte[] Bytes
    {
        get
        {
            RequireAlive();
            return _bytes;
        }
    }

    internal static string Read(ReadOnlySpan<byte> utf8) =>
        Encoding.UTF8.GetString(utf8.StartsWith(Encoding.UTF8.Preamble) ? utf8[3..] : utf8);

    /// <summary>Avoids a copy when the bytes are a whole array, because tables are large.</summary>
    void IPackedAsset.Load(in AssetData data) =>
        _bytes = MemoryMarshal.TryGetArray(data.Bytes, out var own) && own.Count == own.Array!.Length ? own.Array : data.Bytes.ToArray();
}
