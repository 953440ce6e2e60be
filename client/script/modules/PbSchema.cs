using System;
using System.Collections.Generic;
using System.Linq;
using Google.Protobuf.Reflection;
using ProtoBuf;
using ProtoBuf.Meta;

namespace Scripting;

/// <summary>The loaded types by their full names, which begin with a dot. A type that is loaded again replaces the earlier one.</summary>
sealed class PbSchema
{
    /// <summary>Each value is a <see cref="PbRecord"/> or a <see cref="PbEnum"/>.</summary>
    readonly Dictionary<string, object> _types = [];

    /// <summary>The fields declared with "extend". They are kept for records that are loaded later, or again.</summary>
    readonly Dictionary<(string Record, int Number), PbField> _extensions = [];

    public IEnumerable<string> Names => _types.Keys.Order(StringComparer.Ordinal);

    /// <summary>A <see cref="PbRecord"/>, a <see cref="PbEnum"/>, or null.</summary>
    public object? Find(string name) => _types.GetValueOrDefault(name);

    public PbRecord Record(string name) => Find(name) as PbRecord ?? throw Unknown(name);

    public PbEnum Enum(string name) => Find(name) as PbEnum ?? throw Unknown(name);

    /// <summary>Adds all types, or none when the bytes aren't a descriptor set.</summary>
    /// <param name="read">How many bytes were read.</param>
    public bool TryLoad(ReadOnlyMemory<byte> descriptorSet, out long read)
    {
        var loaded = new PbSchema();
        using var reader = ProtoReader.State.Create(descriptorSet, RuntimeTypeModel.Default);
        try
        {
            var files = reader.DeserializeRoot<FileDescriptorSet>().Files;
            // Any other message parses too, as a set of nothing but unknown fields.
            if (files.Count == 0) return descriptorSet.IsEmpty;
            foreach (var file in files)
            {
                var scope = file.Package == "" ? "" : "." + file.Package;
                loaded.Add(scope, file.MessageTypes, file.EnumTypes, file.Extensions, file.Syntax == "proto3");
            }
        }
        // The parser reports bad input with exceptions of many unrelated classes.
        catch (Exception) { return false; }
        finally { read = reader.GetPosition(); }
        Merge(loaded);
        return true;
    }

    public void Remove(string name) => _types.Remove(name);

    public void Clear()
    {
        _types.Clear();
        _extensions.Clear();
    }

    public static ArgumentException Unknown(string name) => new($"pb: no type '{name.TrimStart('.')}' is loaded");

    void Merge(PbSchema loaded)
    {
        foreach (var (name, type) in loaded._types) _types[name] = type;
        foreach (var (place, field) in loaded._extensions) _extensions[place] = field;
        foreach (var extensions in _extensions.GroupBy(extension => extension.Key.Record, extension => extension.Value))
            (Find(extensions.Key) as PbRecord)?.Extend(extensions);
    }

    void Add(
        string scope, List<DescriptorProto> records, List<EnumDescriptorProto> enums, List<FieldDescriptorProto> extensions, bool version3)
    {
        foreach (var type in enums) _types[$"{scope}.{type.Name}"] = new PbEnum(type);
        foreach (var field in extensions) _extensions[(field.Extendee, field.Number)] = new PbField(field, [], version3);
        foreach (var type in records)
        {
            var name = $"{scope}.{type.Name}";
            PbOneOf[] oneOfs = [.. type.OneofDecls.Select((oneOf, index) => new PbOneOf(oneOf.Name, index + 1))];
            PbField[] fields = [.. type.Fields.OrderBy(field => field.Number).Select(field => new PbField(field, oneOfs, version3))];
            _types[name] = new PbRecord(name[1..], fields, type.Options?.MapEntry ?? false);
            Add(name, type.NestedTypes, type.EnumTypes, type.Extensions, version3);
        }
    }
}
