using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Veltra.Framework.Network.Thrift;

namespace Message;

/// <summary>One field of a record type: how its value is read, written and printed.</summary>
sealed class Field(PropertyInfo property, FieldAttribute mark)
{
    readonly Type _type = property.PropertyType;

    // The element type of a list or set, or the key and value types of a map; empty for other fields.
    readonly Type[] _entries = property.PropertyType.GetGenericArguments();

    public short Id => mark.Id;

    public bool IsRequired { get; } = mark is ReqAttribute;

    public string Name => property.Name;

    public ThriftCode Code { get; } = CodeOf(property.PropertyType);

    public object? ValueOf(Record record) => property.GetValue(record);

    /// <summary>False when the field is a container and the stream names other element types.</summary>
    public bool TryRead(ThriftProtocol from, Record record)
    {
        if (_entries.Any(entry => from.ReadCode() != CodeOf(entry))) return false;
        property.SetValue(record, _entries.Length == 0 ? Read(from, _type) : ReadEntries(from));
        return true;
    }

    public void Write(ThriftProtocol to, Record record)
    {
        to.Write(Code);
        to.Write(Id);
        object? value = ValueOf(record);
        if (_entries.Length == 0)
        {
            WriteValue(to, value);
            return;
        }
        object?[] entries = [.. EntriesOf(value ?? throw Missing())];
        foreach (var entry in _entries) to.Write(CodeOf(entry));
        to.Write(entries.Length / _entries.Length);
        foreach (object? entry in entries) WriteValue(to, entry);
    }

    public string TextOf(Record record)
    {
        object? value = ValueOf(record);
        return value switch
        {
            _ when mark.Secret => "***",
            null => Code == ThriftCode.Struct ? "<null>" : "",
            Dictionary<string, string> map => $"{{{string.Join(", ", map.Select(entry => $"{entry.Key}: {entry.Value}"))}}}",
            IEnumerable and not string => $"[{string.Join(", ", EntriesOf(value))}]",
            _ => $"{value}",
        };
    }

    static ThriftCode CodeOf(Type type) => type switch
    {
        _ when type == typeof(bool) => ThriftCode.Bool,
        _ when type == typeof(sbyte) => ThriftCode.Byte,
        _ when type == typeof(int) || type.IsEnum => ThriftCode.I32,
        _ when type == typeof(long) => ThriftCode.I64,
        _ when type == typeof(string) => ThriftCode.String,
        _ when type.IsAssignableTo(typeof(Record)) => ThriftCode.Struct,
        _ when type == typeof(Dictionary<string, string>) => ThriftCode.Map,
        _ when type.IsAssignableTo(typeof(IList)) => ThriftCode.List,
        _ when type == typeof(HashSet<string>) => ThriftCode.Set,
        _ => throw new NotSupportedException($"A record can't hold a {type}"),
    };

    static object Read(ThriftProtocol from, Type type)
    {
        switch (CodeOf(type))
        {
            case ThriftCode.Bool: return from.Read<sbyte>() == 1;
            case ThriftCode.Byte: return from.Read<sbyte>();
            case ThriftCode.I32: return type.IsEnum ? Enum.ToObject(type, from.Read<int>()) : from.Read<int>();
            case ThriftCode.I64: return from.Read<long>();
            case ThriftCode.String: return from.ReadString();
            default:
                var record = (Record)Activator.CreateInstance(type)!;
                record.Read(from);
                return record;
        }
    }

    object ReadEntries(ThriftProtocol from)
    {
        object container = Activator.CreateInstance(_type)!;
        for (int count = from.ReadCount(); count > 0; count--)
        {
            object entry = Read(from, _entries[0]);
            if (container is Dictionary<string, string> map) map[(string)entry] = (string)Read(from, _entries[1]);
            else if (container is IList list) list.Add(entry);
            else ((HashSet<string>)container).Add((string)entry);
        }
        return container;
    }

    /// <summary>The elements; for a map, keys and values in turn.</summary>
    static IEnumerable<object?> EntriesOf(object container) => container is Dictionary<string, string> map
        ? map.SelectMany(entry => (object?[])[entry.Key, entry.Value])
        : ((IEnumerable)container).Cast<object?>();

    void WriteValue(ThriftProtocol to, object? value)
    {
        switch (value)
        {
            case bool flag: to.Write((sbyte)(flag ? 1 : 0)); break;
            case sbyte number: to.Write(number); break;
            case int number: to.Write(number); break;
            case Enum number: to.Write(Convert.ToInt32(number)); break;
            case long number: to.Write(number); break;
            case string text: to.Write(text); break;
            case Record record: record.Write(to); break;
            default: throw Missing();
        }
    }

    ThriftException Missing() => new(ThriftException.Kind.InvalidData, $"{property.DeclaringType!.Name}.{Name} has no value");
}
