using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Engine;

namespace KZ;

/// <summary>The file of a battle snapshot: its fields as one JSON object, in which parents refer to their children's records.</summary>
static class SnapshotFile
{
    /// <summary>Fields only, because vectors have properties that return vectors, without an end.</summary>
    static readonly JsonSerializerOptions s_format = new()
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver
        {
            Modifiers =
            {
                static type =>
                {
                    for (int i = type.Properties.Count - 1; i >= 0; i--)
                        if (type.Properties[i].AttributeProvider is not FieldInfo) type.Properties.RemoveAt(i);
                },
            },
        },
    };

    /// <summary>Null for a missing file and for one that holds no snapshot.</summary>
    public static KZBattleSnapshotData? Read(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            var snapshot = JsonSerializer.Deserialize<KZBattleSnapshotData>(File.ReadAllBytes(path), s_format);
            if (snapshot && Resolve(snapshot)) return snapshot;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            Logger.LogErr($"The battle snapshot {Path.GetFileName(path)} can't be read: {e.Message}");
            return null;
        }
        Logger.LogErr($"The battle snapshot {Path.GetFileName(path)} isn't whole");
        return null;
    }

    public static void Write(string path, KZBattleSnapshotData snapshot)
    {
        foreach (var record in snapshot.characters) record.fileId = null;
        int id = 0;
        foreach (var child in snapshot.characters.SelectMany(static record => record.children)) child.fileId = $"{++id}";
        WholeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(snapshot, s_format));
    }

    /// <summary>Replaces references by the records. False if one leads to no earlier record, so there can be no cycles.</summary>
    static bool Resolve(KZBattleSnapshotData snapshot)
    {
        var known = new Dictionary<string, KZSnapshotCharacter>();
        foreach (var record in snapshot.characters)
        {
            if (record is null || record.nodeList.Contains(null!)) return false;
            for (int i = 0; i < record.children.Count; i++)
            {
                if (record.children[i].fileId is not { } id || !known.TryGetValue(id, out var child)) return false;
                record.children[i] = child;
            }
            if (record.fileId is { } own) known[own] = record;
        }
        return true;
    }

    /// <summary>Writes children as references. Reading creates records with only an id, which <see cref="Resolve"/> replaces.</summary>
    public sealed class Children : JsonConverter<List<KZSnapshotCharacter>>
    {
        const string Reference = "$ref";

        public override List<KZSnapshotCharacter> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            [.. (JsonSerializer.Deserialize<Dictionary<string, string>[]>(ref reader, options) ?? [])
                .Select(static child => new KZSnapshotCharacter { fileId = child?.GetValueOrDefault(Reference) })];

        public override void Write(Utf8JsonWriter writer, List<KZSnapshotCharacter> children, JsonSerializerOptions options)
        {
            writer.WriteStartArray();
            foreach (var child in children)
            {
                writer.WriteStartObject();
                writer.WriteString(Reference, child.fileId);
                writer.WriteEndObject();
            }
            writer.WriteEndArray();
        }
    }
}
