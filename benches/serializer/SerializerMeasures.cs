/*
 * Saves and loads a shelf of 10,000 items through a BinaryAsset, beside the same round trip
 * through System.Text.Json.
 */
using System.Linq;
using System.Text.Json;
using Engine;
using Veltra;

namespace Bench.serializer;

public sealed class SerializerMeasures
{
    /// <summary>
    /// Shelf and Item hold their data in public fields, which the JSON serializer skips by default;
    /// without this option the peer would write an empty object.
    /// </summary>
    static readonly JsonSerializerOptions s_options = new() { IncludeFields = true };

    readonly BinaryAsset _asset = DataAsset.Create<BinaryAsset>();
    readonly Shelf _shelf = new() { items = [.. Enumerable.Range(0, 10_000).Select(Make)] };

    public sealed class Shelf
    {
        public Item[] items = [];
    }

    public sealed class Item
    {
        public int id;
        public string name = "";
        public float weight;
        public bool worn;
    }

    [Measure("10,000 small records saved and loaded", Peer = nameof(SaveAsJson), Target = 2)]
    public void SaveAndLoad()
    {
        _asset.Save(Serialize.Option.Default, typeof(Shelf), _shelf);
        _asset.Load(Serialize.Option.Default, typeof(Shelf), new Shelf());
    }

    /// <summary>
    /// Reads the text back as well, despite its name, so that it matches both halves of
    /// SaveAndLoad.
    /// </summary>
    public void SaveAsJson() => JsonSerializer.Deserialize<Shelf>(JsonSerializer.SerializeToUtf8Bytes(_shelf, s_options), s_options);

    static Item Make(int id) => new() { id = id, name = $"item {id}", weight = id / 7f };
}
