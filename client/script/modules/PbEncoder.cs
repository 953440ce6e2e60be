using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using ProtoBuf;
using static Google.Protobuf.Reflection.FieldDescriptorProto.Type;

namespace Scripting;

/// <summary>Encodes a table as a record, with the fields in the order of their numbers. Unknown keys are ignored.</summary>
sealed class PbEncoder(PbSchema schema)
{
    readonly List<byte> _bytes = [];
    LuaStack _stack;
    int _depth;

    /// <summary>The record and field being written, for error messages.</summary>
    (PbRecord Record, PbField? Field) _at;

    /// <summary>The returned bytes are valid until the next call.</summary>
    public ReadOnlySpan<byte> Encode(LuaStack stack, PbRecord record, int table)
    {
        _stack = stack;
        _depth = 0;
        _at = (record, null);
        _bytes.Clear();
        try { WriteFields(record, table); }
        catch (Exception e)
        {
            var place = _at.Field is null ? _at.Record.Name : $"{_at.Record.Name}.{_at.Field.Name}";
            throw new ArgumentException($"pb.encode: {place}: {e.Message}");
        }
        return CollectionsMarshal.AsSpan(_bytes);
    }

    void WriteFields(PbRecord record, int table)
    {
        Expect(LuaType.Table, table);
        if (++_depth > PbModule.Deepest) throw new ArgumentException("records lie too deep in each other");
        _stack.Reserve(8);
        foreach (var field in record.Fields)
        {
            _at = (record, field);
            if (_stack.RawGet(table, field.Key) == LuaType.Nil)
            {
                if (field.IsRequired) throw new ArgumentException("it is required");
            }
            else if (field.IsRepeated) WriteRepeated(field, _stack.Top);
            else
            {
                if (field.OneOf is not null) RefuseRivals(record, field, table);
                WriteField(field, _stack.Top, field.HasDefault);
            }
            _stack.Pop();
        }
        _depth--;
    }

    void RefuseRivals(PbRecord record, PbField field, int table)
    {
        foreach (var rival in record.Fields)
        {
            if (rival == field || rival.OneOf != field.OneOf) continue;
            if (_stack.RawGet(table, rival.Key) != LuaType.Nil) throw new ArgumentException($"only one of it and {rival.Name} may be set");
            _stack.Pop();
        }
    }

    void WriteRepeated(PbField field, int list)
    {
        Expect(LuaType.Table, list);
        if (field.IsRecord && schema.Record(field.TypeName) is { IsMapEntry: true, Fields: [var key, var value] })
        {
            for (_stack.PushNil(); _stack.Next(list); _stack.Pop())
            {
                var entry = BeginSized(field);
                WriteField(key, list + 1);
                WriteField(value, list + 2);
                EndSized(entry);
            }
            return;
        }
        var count = _stack.Length(list);
        if (count == 0) return;
        var start = field.IsPacked ? BeginSized(field) : 0;
        for (var i = 1; i <= count; i++)
        {
            _stack.RawGet(list, i);
            if (field.IsPacked) WriteBits(field.Wire, BitsOf(field, list + 1));
            else WriteField(field, list + 1);
            _stack.Pop();
        }
        if (field.IsPacked) EndSized(start);
    }

    void WriteField(PbField field, int index, bool unlessZero = false)
    {
        if (field.Type == TypeMessage)
        {
            var start = BeginSized(field);
            WriteFields(schema.Record(field.TypeName), index);
            EndSized(start);
        }
        else if (field.Type == TypeGroup)
        {
            WriteTag(field, WireType.StartGroup);
            WriteFields(schema.Record(field.TypeName), index);
            WriteTag(field, WireType.EndGroup);
        }
        else
        {
            var bits = BitsOf(field, index);
            if (bits == 0 && unlessZero) return;
            WriteTag(field, field.Wire);
            WriteBits(field.Wire, bits);
            if (field.Wire == WireType.String) _bytes.AddRange(_stack.Bytes(index));
        }
    }

    /// <summary>The number to write on the wire; for a string, its length.</summary>
    ulong BitsOf(PbField field, int index) => field.Type switch
    {
        TypeString or TypeBytes => (ulong)_stack.Bytes(Expect(LuaType.String, index)).Length,
        TypeBool => _stack.Get<bool>(Expect(LuaType.Boolean, index)) ? 1u : 0,
        TypeDouble => BitConverter.DoubleToUInt64Bits(_stack.Get<double>(Expect(LuaType.Number, index))),
        TypeFloat => BitConverter.SingleToUInt32Bits((float)_stack.Get<double>(Expect(LuaType.Number, index))),
        TypeEnum when _stack.TypeAt(index) == LuaType.String => EnumNumber(field, _stack.Get<string>(index)),
        TypeEnum or TypeInt32 or TypeSfixed32 => (ulong)Whole(index, 32, signed: true),
        TypeUint32 or TypeFixed32 => (ulong)Whole(index, 32, signed: false),
        TypeUint64 or TypeFixed64 => (ulong)Whole(index, 64, signed: false),
        TypeSint32 => Folded(Whole(index, 32, signed: true)),
        TypeSint64 => Folded(Whole(index, 64, signed: true)),
        _ => (ulong)Whole(index, 64, signed: true),
    };

    ulong EnumNumber(PbField field, string name) => schema.Enum(field.TypeName).Numbers.TryGetValue(name, out var number)
        ? (ulong)number
        : throw new ArgumentException($"there is no value '{name}'");

    /// <summary>Also takes the text that the option "int64_as_string" gives: "#" and the digits.</summary>
    long Whole(int index, int bits, bool signed) => _stack.Whole(index, bits, signed, optionalPrefix: "#"u8);

    /// <summary>The zigzag encoding.</summary>
    public static ulong Folded(long value) => (ulong)(value << 1 ^ value >> 63);

    int Expect(LuaType type, int index) =>
        _stack.TypeAt(index) == type ? index : throw new ArgumentException($"{type} expected, got {_stack.TypeAt(index)}");

    /// <summary>Starts a length-delimited field. <see cref="EndSized"/> inserts the length.</summary>
    int BeginSized(PbField field)
    {
        WriteTag(field, WireType.String);
        return _bytes.Count;
    }

    void EndSized(int start) => _bytes.InsertRange(start, Varint((ulong)(_bytes.Count - start), stackalloc byte[10]));

    void WriteTag(PbField field, WireType wire) => WriteBits(WireType.Varint, (ulong)field.Number << 3 | (uint)wire);

    void WriteBits(WireType wire, ulong bits)
    {
        Span<byte> room = stackalloc byte[10];
        BinaryPrimitives.WriteUInt64LittleEndian(room, bits);
        _bytes.AddRange(wire switch { WireType.Fixed32 => room[..4], WireType.Fixed64 => room[..8], _ => Varint(bits, room) });
    }

    static Span<byte> Varint(ulong bits, Span<byte> room)
    {
        var length = 0;
        for (; bits >= 128; bits >>= 7) room[length++] = (byte)(bits | 128);
        room[length++] = (byte)bits;
        return room[..length];
    }
}
