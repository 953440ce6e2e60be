using System;
using System.IO;
using System.Text;
using Engine;

namespace Tests.engine.assets;

/// <summary>An asset with a text and references to others. Reading the text "damaged" fails.</summary>
sealed class Link : EngineObject, IPackedAsset
{
    public string Text = "";
    public EngineObject?[] Targets = [];
    public int DecodedOn;

    void IPackedAsset.Decode(ReadOnlyMemory<byte> bytes) => DecodedOn = Environment.CurrentManagedThreadId;

    void IPackedAsset.Load(in AssetData data)
    {
        Text = Encoding.UTF8.GetString(data.Bytes.Span);
        Targets = data.References;
        if (Text == "damaged") throw new InvalidDataException("expected something else");
    }
}
