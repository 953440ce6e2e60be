using System;
using System.Collections.Generic;
using System.Formats.Nrbf;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Runtime.Serialization;
using System.Text.Json;

namespace Veltra.Framework;

/// <summary>
/// A small record as a file: its fields by name. It is written as JSON. Files of the binary object format MS-NRBF are read as well,
/// as mere data: whatever types they name, only the one that the caller asks for is made.
/// </summary>
static class StoredObject
{
    // A few bytes of the binary format can stand for any number of empty items.
    const int MostItems = 1 << 20;

    static readonly JsonSerializerOptions s_options = new() { IncludeFields = true, WriteIndented = true };

    public static byte[] Write(object record) =>
        JsonSerializer.SerializeToUtf8Bytes(Fields(record.GetType()).ToDictionary(field => field.Name, field => field.GetValue(record)), s_options);

    /// <summary>A field that the file lacks stays as it is made. Throws for a file of another shape.</summary>
    public static T Read<T>(byte[] bytes) where T : class, new()
    {
        var stream = new MemoryStream(bytes);
        var stored = NrbfDecoder.StartsWithPayloadHeader(bytes)
            ? FromBinary(NrbfDecoder.DecodeClassRecord(stream), typeof(T))
            : JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(stream) ?? throw new JsonException($"expected a {typeof(T).Name}, found null");
        var record = new T();
        foreach (var field in Fields(typeof(T)))
            if (stored.TryGetValue(field.Name, out var value)) field.SetValue(record, value.Deserialize(field.FieldType, s_options));
        return record;
    }

    static IEnumerable<FieldInfo> Fields(Type type) =>
        type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(field => !field.IsDefined(typeof(NonSerializedAttribute)));

    static Dictionary<string, JsonElement> FromBinary(ClassRecord record, Type type) => record.TypeName.Name != type.Name
        ? throw new SerializationException($"expected a {type.Name}, found a {record.TypeName.FullName}")
        : Fields(type).Select(field => field.Name).Where(record.HasMember).ToDictionary(name => name, name =>
            JsonSerializer.SerializeToElement(record.GetRawValue(name) is var value && value is SerializationRecord list ? Texts(list) : value));

    /// <summary>A list is stored as its array with the number of places in use; an observable one holds such a list.</summary>
    static string?[] Texts(SerializationRecord record)
    {
        var list = record as ClassRecord;
        if (list?.HasMember("_list") == true) list = list.GetClassRecord("_list");
        if (list?.HasMember("_items") == true && list.GetRawValue("_items") is SZArrayRecord<string> { Length: <= MostItems } items)
            return items.GetArray()[..list.GetInt32("_size")];
        throw new SerializationException($"expected a list of at most {MostItems} texts, found a {record.TypeName.FullName}");
    }
}
