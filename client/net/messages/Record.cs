/*
 * Encodes and decodes a record from its marked properties, found by reflection and cached per
 * concrete type. Write emits the fields in order of id and closes with a Stop code; Read loops
 * until that code and skips whatever it can't place.
 */
using System;
using System.Collections.Concurrent;
using System.Linq;
using System.Reflection;
using KZ;
using Veltra.Framework.Network.Thrift;

namespace Message;

/// <summary>The body of a message or a part of one. Its fields are the marked properties.</summary>
public abstract class Record
{
    [Lasting("A cache of reflection results")]
    static readonly ConcurrentDictionary<Type, Field[]> s_fields = new();

    // One bit for each field id; the highest id in use is 100.
    UInt128 _set;

    Field[] Fields => s_fields.GetOrAdd(GetType(), static type =>
        [.. from property in type.GetProperties()
            let mark = property.GetCustomAttribute<FieldAttribute>()
            where mark != null
            orderby mark.Id
            select new Field(property, mark)]);

    /// <summary>Whether an optional field has been set, even to null.</summary>
    public bool IsSet(int id) => (_set & Bit(id)) != 0;

    /// <summary>
    /// Fills this instance in place. A field that is absent from the input is not reset, so a
    /// reused record keeps its earlier value.
    /// </summary>
    public void Read(ThriftProtocol from)
    {
        from.Enter();
        try
        {
            // Counts only what this input held. The set mask can't serve here, since required
            // setters don't mark it.
            UInt128 seen = 0;
            for (ThriftCode code; (code = from.ReadCode()) != ThriftCode.Stop;)
            {
                short id = from.Read<short>();
                long start = from.Position;
                // Id and type code must both match, so a known id with another type is skipped
                // like an unknown one.
                if (Array.Find(Fields, field => field.Id == id && field.Code == code) is { } known && known.TryRead(from, this))
                {
                    seen |= Bit(id);
                    continue;
                }
                // A failed TryRead may have consumed bytes, so the value is skipped from its
                // start.
                from.Position = start;
                from.Skip(code);
            }
            if (Fields.Any(field => field.IsRequired && (seen & Bit(field.Id)) == 0))
                throw new ThriftException(ThriftException.Kind.InvalidData);
        }
        finally
        {
            from.Leave();
        }
    }

    public void Write(ThriftProtocol to)
    {
        to.Enter();
        try
        {
            foreach (var field in Fields.Where(Shows)) field.Write(to, this);
            to.Write(ThriftCode.Stop);
        }
        finally
        {
            to.Leave();
        }
    }

    public override string ToString() =>
        $"{GetType().Name}({string.Join(", ", Fields.Where(Shows).Select(field => $"{field.Name}: {field.TextOf(this)}"))})";

    protected void Set<T>(ref T field, T value, int id)
    {
        field = value;
        _set |= Bit(id);
    }

    /// <summary>
    /// Ids must lie in 0 to 127. The shift count wraps at 128, so id 130 would share the bit of id
    /// 2.
    /// </summary>
    static UInt128 Bit(int id) => UInt128.One << id;

    /// <summary>
    /// An optional field set to null counts as set, yet is neither written nor printed.
    /// </summary>
    bool Shows(Field field) => field.IsRequired || (IsSet(field.Id) && field.ValueOf(this) != null);
}
