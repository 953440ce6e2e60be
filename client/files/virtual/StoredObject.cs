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
/// Stores a small record as a file, field by field. It writes JSON, and reads JSON and the binary object format MS-NRBF. Binary files are
/// read as plain data: whatever types they name, only the type that the caller asks for is instantiated.
/// </summary>
static class StoredObject
{
    // Limits the allocation: a few bytes of the binary format can stand for any number of null items.
    const int MostItems = 1 << 20;

    static readonly JsonSerializerOptions s_options = new() { IncludeFields = true, WriteIndented = true };

    public static byte[] Write(object record)
    {
        var values = Fields(record.GetType()).ToDictionary(field => field.Name, field => field.GetValue(record));
        return JsonSerializer.SerializeToUtf8Bytes(values, s_options);
    }

    /// <summary>A field that the file lacks keeps its initial value. Throws for a file of another shape.</summary>
    public static T Read<T>(byte[] bytes) where T : class, new()
    {
        var stream = new MemoryStream(bytes);
        var stored = NrbfDecoder.StartsWithPayloadHeader(bytes)
            ? FromBinary(NrbfDecoder.DecodeClassRecord(stream), typeof(T))
            : JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(stream)
                ?? throw new JsonException($"expected a {typeof(T).Name}, found null");
        var record = new T();
        foreach (var field in Fields(typeof(T)))
            if (stored.TryGetValue(field.Name, out var value)) field.SetValue(record, value.Deserialize(field.FieldType, s_options));
        return record;
    }

    static IEnumerable<FieldInfo> Fields(Type type) =>
        type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(field => !field.IsDefined(typeof(NonSerializedAttribute)));

    static Dictionary<string, JsonElement> FromBinary(ClassRecord record, Type type)
    {
        if (record.TypeName.Name != type.Name)
            throw new SerializationException($"expected a {type.Name}, found a {record.TypeName.FullName}");
        return Fields(type).Select(field => field.Name).Where(record.HasMember).ToDictionary(name => name, ValueOf);

        JsonElement ValueOf(string name)
        {
            var value = record.GetRawValue(name);
            return JsonSerializer.SerializeToElement(value is SerializationRecord list ? Texts(list) : value);
        }
    }

    /// <summary>Reads a list of strings, which is stored as its array and its size. An observable list wraps such a list.</summary>
    static string?[] Texts(SerializationRecord record)
    {
        var list = record as ClassRecord;
        if (list?.HasMember("_list") == true) list = list.GetClassRecord("_list");
        if (list?.HasMember("_items") == true && list.GetRawValue("_items") is SZArrayRecord<string> { Length: <= MostItems } items)
            return items.GetArray()[..list.GetInt32("_size")];
        throw new SerializationException($"expected a list of at most {MostItems} texts, found a {record.TypeName.FullName}");
    }
}
