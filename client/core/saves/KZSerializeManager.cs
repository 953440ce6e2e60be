using System;
using System.Collections;
using System.IO;
using System.Linq;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Engine;

namespace KZ;

/// <summary>
/// The saves on the device, one file for each key. A failed save leaves the old file; an unreadable file is treated as missing.
/// </summary>
public static class KZSerializeManager
{
    /// <summary>Holds all saves, in the persistent folder.</summary>
    internal const string Folder = "dev";

    static readonly JsonSerializerOptions s_format = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        RespectNullableAnnotations = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { RefuseNullItems } },
    };

    public static bool Serialize(object? data, string? key) =>
        data is not null && Write(key, () => JsonSerializer.SerializeToUtf8Bytes(data, s_format));

    public static bool Serialize(int data, string? key) => Serialize(data.ToString(), key);

    /// <summary>The bytes as they are, not as JSON.</summary>
    public static bool Serialize(byte[]? data, string? key) => data is not null && Write(key, () => data);

    public static T? Deserialize<T>(string? key) where T : class =>
        Read(key, static file => JsonSerializer.Deserialize<T>(File.ReadAllText(file), s_format));

    public static bool Deserialize(string? key, out int data) => int.TryParse(Deserialize<string>(key), out data);

    public static byte[]? Deserialize(string? key) => Read(key, File.ReadAllBytes);

    public static void DeleteFile(string? key)
    {
        if (FileOf(key) is { } file) WJUtils.SafeDeleteFile(file);
    }

    static string? FileOf(string? key) =>
        string.IsNullOrEmpty(key) ? null : OutsideName.FileIn(WJUtils.GetPersistentDataPath(Folder + "/1000000001"), key + ".vesperlite");

    static bool Write(string? key, Func<byte[]> content)
    {
        if (FileOf(key) is not { } file) return false;
        try
        {
            WholeFile.Write(file, content());
            return true;
        }
        catch (Exception e)
        {
            Log.Line($"{file} was not saved: {e}");
            return false;
        }
    }

    static T? Read<T>(string? key, Func<string, T?> read) where T : class
    {
        if (FileOf(key) is not { } file || !File.Exists(file)) return null;
        try
        {
            return read(file);
        }
        catch (Exception e)
        {
            Log.Warning($"{file} can't be read: {e.Message}");
            return null;
        }
    }

    // The serializer enforces the nullable annotations of members, but not those of what a list or dictionary holds.
    static void RefuseNullItems(JsonTypeInfo type)
    {
        if (type.Kind is not (JsonTypeInfoKind.Dictionary or JsonTypeInfoKind.Enumerable)) return;
        type.OnDeserialized = static read =>
        {
            var items = read is IDictionary map ? map.Values : (IEnumerable)read;
            if (items.Cast<object?>().Contains(null)) throw new JsonException("null in a list or in place of a map's value");
        };
    }
}
