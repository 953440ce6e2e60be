using System;
using System.Collections.Generic;
using System.Linq;
using Google.Protobuf.Reflection;
using ProtoBuf;

namespace Scripting;

/// <summary>The loaded types by their full names, which begin with a dot. A type that is loaded again replaces the earlier one.</summary>
sealed class PbSchema
{
    readonly Dictionary<string, PbRecord> _records = [];
    readonly Dictionary<string, PbEnum> _enums = [];

    public PbRecord Record(string name) => _records.GetValueOrDefault(name) ?? throw Unknown(name);

    public PbEnum Enum(string name) => _enums.GetValueOrDefault(name) ?? throw Unknown(name);

    public void Load(ReadOnlySpan<byte> descriptorSet)
    {
        foreach (var file in Serializer.Deserialize<FileDescriptorSet>(descriptorSet).Files)
            Add(file.Package == "" ? "" : "." + file.Package, file.MessageTypes, file.EnumTypes, file.Syntax == "proto3");
    }

    void Add(string scope, List<DescriptorProto> records, List<EnumDescriptorProto> enums, bool version3)
    {
        foreach (var type in enums) _enums[$"{scope}.{type.Name}"] = new(type);
        foreach (var type in records)
        {
            var name = $"{scope}.{type.Name}";
            _records[name] = new(name[1..], [.. type.Fields.OrderBy(field => field.Number).Select(field => new PbField(field, version3))], type.Options?.MapEntry ?? false);
            Add(name, type.NestedTypes, type.EnumTypes, version3);
        }
    }

    static ArgumentException Unknown(string name) => new($"pb: no type '{name.TrimStart('.')}' is loaded");
}

/// <summary>A map is a repeated record of a key and a value, which <paramref name="IsMapEntry"/> marks.</summary>
sealed record PbRecord(string Name, PbField[] Fields, bool IsMapEntry)
{
    public Dictionary<int, PbField> ByNumber { get; } = Fields.ToDictionary(field => field.Number);
}

sealed class PbEnum(EnumDescriptorProto type)
{
    public Dictionary<string, int> Numbers { get; } = type.Values.ToDictionary(value => value.Name, value => value.Number);

    /// <summary>Of several names for one number, the first.</summary>
    public Dictionary<int, string> Names { get; } = type.Values.DistinctBy(value => value.Number).ToDictionary(value => value.Number, value => value.Name);
}
