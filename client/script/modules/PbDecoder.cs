/*
 * Reads protobuf wire data into Lua tables, guided by the record's schema. Decode pushes a table,
 * then ReadFields loops over tags and sends each field to ReadSingle, ReadRepeated or Skip, which
 * recurse for nested records. Bits, Varint and Take consume _rest from the front, and Take checks
 * each length. Values travel over the shared Lua stack, so each method must leave it at the height
 * its caller expects. Malformed input ends in a FormatException.
 */
using System;
using System.Buffers.Binary;
using ProtoBuf;
using static Google.Protobuf.Reflection.FieldDescriptorProto.Type;

namespace Scripting;

/// <summary>Decodes the bytes of a record, which are untrusted, into tables on the stack.</summary>
ref struct PbDecoder
{
    /// <summary>A record without fields, used to skip an unknown group.</summary>
    static readonly PbRecord s_unknown = new("", [], false);

    readonly LuaStack _stack;
    readonly PbValues _values;
    ReadOnlySpan<byte> _rest;
    /// <summary>
    /// Counts nested ReadFields calls. A decoder made for an inner record starts from its parent's
    /// count, so the limit covers the whole nesting.
    /// </summary>
    int _depth;

    PbDecoder(LuaStack stack, PbValues values, ReadOnlySpan<byte> bytes)
    {
        _stack = stack;
        _values = values;
        _rest = bytes;
    }

    /// <summary>Pushes the decoded table.</summary>
    public static void Decode(LuaStack stack, PbValues values, PbRecord record, ReadOnlySpan<byte> bytes)
    {
        var decoder = new PbDecoder(stack, values, bytes);
        values.PushEmpty(stack, record);
        decoder.ReadFields(record, group: 0);
    }

    /// <summary>
    /// Reads fields into the table on top, up to the end of the bytes or of the <paramref name="group"/> with this number.
    /// </summary>
    void ReadFields(PbRecord record, int group)
    {
        if (++_depth > PbModule.Deepest) throw Broken("records lie too deep in each other");
        _stack.Reserve(8);
        var table = _stack.Top;
        // A group ends only at its end tag: if the bytes run out first, the loop goes on and
        // Varint throws. With group 0, the end of the bytes is the regular end.
        while (!_rest.IsEmpty || group != 0)
        {
            var tag = Varint();
            // The low three bits are the wire type, so a tag below 8 would mean field number 0.
            if (tag is < 8 or > uint.MaxValue) throw Broken($"{tag >> 3} is no field number");
            var number = (int)(tag >> 3);
            var wire = (WireType)(tag & 7);
            // An end tag with another number is not accepted here; it reaches Skip, where Bits
            // rejects its wire type.
            if (wire == WireType.EndGroup && number == group) break;
            if (!record.ByNumber.TryGetValue(number, out var field)) Skip(number, wire);
            else if (wire == field.Wire && !field.IsRepeated) ReadSingle(record, field, table);
            else if (wire == field.Wire || (wire == WireType.String && field.MayBePacked)) ReadRepeated(field, wire, table);
            else Skip(number, wire);
        }
        _depth--;
    }

    void ReadSingle(PbRecord record, PbField field, int table)
    {
        if (!field.IsRecord) ReadPlain(field);
        else
        {
            // A record that occurs twice is merged.
            var inner = _values.Schema.Record(field.TypeName);
            // An existing table stays on top and receives the new fields; storing it again below
            // merely pops it.
            if (_stack.RawGet(table, field.Key) != LuaType.Table)
            {
                _stack.Pop();
                _values.PushEmpty(_stack, inner);
            }
            ReadRecord(field, inner);
        }
        _stack.RawSet(table, field.Key);
        if (field.OneOf is null) return;
        // Members of a oneof exclude each other, so the last one read wins. If a and then b
        // arrive, a is set to nil and the oneof's own key holds the name "b".
        foreach (var rival in record.Fields)
        {
            if (rival == field || rival.OneOf != field.OneOf) continue;
            _stack.PushNil();
            _stack.RawSet(table, rival.Key);
        }
        _stack.PushBytes(field.Key);
        _stack.RawSet(table, field.OneOf.Key);
    }

    void ReadRepeated(PbField field, WireType wire, int table)
    {
        if (_stack.RawGet(table, field.Key) != LuaType.Table)
        {
            _stack.NewTable();
            // One reference is stored in the record and the other stays on top as the list. The
            // nil left beneath by RawGet goes when Top is reset at the end.
            _stack.PushCopy(-1);
            _stack.RawSet(table, field.Key);
        }
        var list = _stack.Top;
        var count = _stack.Length(list);
        if (field.IsRecord)
        {
            var inner = _values.Schema.Record(field.TypeName);
            _values.PushEmpty(_stack, inner);
            ReadRecord(field, inner);
            // A map entry is stored under its own key, so a repeated key overwrites the earlier
            // value; other records are appended.
            if (inner is { IsMapEntry: true, Fields: [var key, var value] }) PutEntry(key, value, list);
            else _stack.RawSet(list, count + 1);
        }
        else if (wire == field.Wire)
        {
            ReadPlain(field);
            _stack.RawSet(list, count + 1);
        }
        else
        {
            // Packed values lie back to back without tags in one length-prefixed block, so a
            // second decoder limited to that block reads until it is empty.
            var packed = new PbDecoder(_stack, _values, Take(Varint()));
            while (!packed._rest.IsEmpty)
            {
                packed.ReadPlain(field);
                _stack.RawSet(list, ++count);
            }
        }
        _stack.Top = table;
    }

    /// <summary>Stores the key and the value of the map entry on top in the map.</summary>
    readonly void PutEntry(PbField key, PbField value, int map)
    {
        var entry = _stack.Top;
        // Two equal longnumbers would be different table keys, so the key becomes a string.
        if (_stack.RawGet(entry, key.Key) == LuaType.Long)
        {
            var bits = _stack.Get<long>(-1);
            // The string is pushed above the longnumber, and RawSet takes just the top two values.
            // Bits of -1 become "18446744073709551615" for an unsigned key type and "-1"
            // otherwise.
            _stack.Push(key.Type is TypeUint64 or TypeFixed64 ? $"{(ulong)bits}" : $"{bits}");
        }
        // Storing nil would drop the key from the map, so a missing value is treated as an empty
        // record.
        if (_stack.RawGet(entry, value.Key) == LuaType.Nil)
        {
            _stack.Pop();
            _values.PushEmpty(_stack, _values.Schema.Record(value.TypeName));
        }
        _stack.RawSet(map);
    }

    void ReadRecord(PbField field, PbRecord record)
    {
        // A group shares this decoder, because only its end tag shows where it stops. Any other
        // record has a length prefix and gets its own decoder, which can't read beyond its slice.
        if (field.Type == TypeGroup) ReadFields(record, field.Number);
        else new PbDecoder(_stack, _values, Take(Varint())) { _depth = _depth }.ReadFields(record, group: 0);
    }

    void ReadPlain(PbField field)
    {
        // For a string these bits are its length, and the content is taken right after.
        var bits = Bits(field.Wire);
        _values.Push(_stack, field, bits, field.Wire == WireType.String ? Take(bits) : []);
    }

    void Skip(int number, WireType wire)
    {
        // An unknown group must be walked field by field to find its end; no field of s_unknown
        // matches, so nothing is stored, but the depth limit still applies.
        if (wire == WireType.StartGroup) ReadFields(s_unknown, number);
        else if (wire == WireType.String) Take(Varint());
        else Bits(wire);
    }

    /// <summary>Reads a number, or the length of a string.</summary>
    ulong Bits(WireType wire) => wire switch
    {
        WireType.Varint or WireType.String => Varint(),
        WireType.Fixed32 => BinaryPrimitives.ReadUInt32LittleEndian(Take(4)),
        WireType.Fixed64 => BinaryPrimitives.ReadUInt64LittleEndian(Take(8)),
        _ => throw Broken($"wire type {(int)wire} is out of place"),
    };

    ulong Varint()
    {
        ulong bits = 0;
        for (var shift = 0; shift < 64; shift += 7)
        {
            var part = Take(1)[0];
            // Each byte carries seven bits, lowest first, and a set top bit means that more
            // follow. AC 02 gives 44 + (2 << 7) = 300.
            bits |= (ulong)(part & 127) << shift;
            if (part < 128) return bits;
        }
        throw Broken("a number has more than ten bytes");
    }

    ReadOnlySpan<byte> Take(ulong count)
    {
        // Compared as ulong before the cast to int, so a huge length can't wrap into a small or
        // negative one.
        if (count > (ulong)_rest.Length) throw Broken($"{count} bytes wanted, {_rest.Length} left");
        var taken = _rest[..(int)count];
        _rest = _rest[(int)count..];
        return taken;
    }

    static FormatException Broken(string reason) => new("pb.decode: " + reason);
}
