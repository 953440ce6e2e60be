/*
 * Reads 10,000 rows of SDCharacter from JSON text in three ways: through TableRows, through the
 * generated serializer, and as a bare walk over the tokens. The text is made with the instance,
 * outside the measured methods.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json;
using System.Text.Json.Serialization;
using KZ;

namespace Bench.tables;

/// <summary>The widest table with 10,000 rows, from its text to its map.</summary>
public sealed partial class ReadMeasures
{
    readonly byte[] _text = JsonSerializer.SerializeToUtf8Bytes(
        Enumerable.Range(1, 10_000).ToDictionary(key => key, Character), Generated.Default.DictionaryInt32SDCharacter);

    [Measure("10,000 table rows, beside the runtime's generated reader", Peer = nameof(GeneratedReader), Target = 1)]
    public void Read() => GC.KeepAlive(new TableRows(SDCharacter.ConfigName(), _text, intKeys: true));

    [Measure("10,000 table rows, beside a bare walk over their text", Peer = nameof(BareWalk), Target = 4)]
    public void ReadAgain() => Read();

    public void GeneratedReader() => JsonSerializer.Deserialize(_text, Generated.Default.DictionaryInt32SDCharacter);

    /// <summary>
    /// Steps through the tokens until Read gives false at the end of the text, and builds no rows
    /// from them.
    /// </summary>
    public void BareWalk()
    {
        var json = new Utf8JsonReader(_text);
        while (json.Read()) { }
    }

    static SDCharacter Character(int key)
    {
        var row = new SDCharacter();
        // Seeded with the key, so that a row gets the same values whenever it is made.
        var random = new Random(key);
        // A column that is neither Int32 nor Single gets a string, empty in about one case of
        // four. SetValue throws if the property cannot take a string, so a new kind of column
        // needs its own arm.
        foreach (var column in typeof(SDCharacter).GetProperties())
            column.SetValue(row, Type.GetTypeCode(column.PropertyType) switch
            {
                TypeCode.Int32 => (object)random.Next(5000),
                TypeCode.Single => random.Next(1000) / 1000f,
                _ => random.Next(4) == 0 ? "" : $"{column.Name}_{random.Next(1000)}",
            });
        return row;
    }

    [JsonSerializable(typeof(Dictionary<int, SDCharacter>))]
    sealed partial class Generated : JsonSerializerContext;
}
