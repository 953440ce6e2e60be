/*
 * Turns a Lua table into Protocol Buffers wire bytes, guided by the schema's records. Encode runs
 * WriteFields on the outermost table; each value found there goes to WriteRepeated, WriteMap or
 * WriteField, and nested records lead back to WriteFields. Other values become a 64-bit pattern in
 * BitsOf, which WriteBits lays out for the wire type. All of them share one Lua stack, which each
 * method leaves as high as it found it, and one byte list that grows at its end. A sized field's
 * length is inserted only after its content is written, so BeginSized and EndSized must nest.
 */
using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Globalization;
using System.Runtime.InteropServices;
using ProtoBuf;
using static Google.Protobuf.Reflection.FieldDescriptorProto.Type;

namespace Scripting;

/// <summary>Encodes a table as a record, with the fields in the order of their numbers. Unknown keys are ignored.</summary>
ref struct PbEncoder
{
    readonly LuaStack _stack;
    readonly PbSchema _schema;
    readonly List<byte> _bytes;
    readonly bool _writesZeros;

    /// <summary>Null unless hooks are enabled.</summary>
    readonly PbHooks? _hooks;

    /// <summary>
    /// The number of WriteFields calls in progress. A throw leaves it raised, which does no harm
    /// because the encoder ends with it.
    /// </summary>
    int _depth;

    /// <summary>The record and field being written, for error messages.</summary>
    (PbRecord Record, PbField? Field) _at;

    PbEncoder(LuaStack stack, PbState state, List<byte> buffer, PbRecord record)
    {
        _stack = stack;
        _schema = state.Schema;
        _bytes = buffer;
        _writesZeros = state.Options.WritesZeros;
        _hooks = state.Options.CallsEncodeHooks ? state.EncodeHooks : null;
        _at = (record, null);
    }

    /// <summary>Pushes the bytes of the table at that index.</summary>
    /// <param name="buffer">Written behind what it holds, because a hook may encode one record during another.</param>
    public static void Encode(LuaStack stack, PbState state, List<byte> buffer, PbRecord record, int table)
    {
        // Bytes before this position belong to an encoding still in progress. Only what lies
        // behind it is pushed, and the finally block cuts back to it on failure too.
        var start = buffer.Count;
        var encoder = new PbEncoder(stack, state, buffer, record);
        try
        {
            encoder.WriteFields(record, table);
            stack.PushBytes(CollectionsMarshal.AsSpan(buffer)[start..]);
        }
        // The error of a hook, which has a traceback, stays as it is.
        catch (Exception e) when (e is not LuaException { Traceback: not "" })
        {
            var (within, field) = encoder._at;
            throw new ArgumentException($"pb.encode: {within.Name}{(field is null ? "" : "." + field.Name)}: {e.Message}");
        }
        finally { CollectionsMarshal.SetCount(buffer, start); }
    }

    void WriteFields(PbRecord record, int table)
    {
        Expect(LuaType.Table, table);
        // The outermost record counts as 1, so the 101st level throws.
        if (++_depth > PbModule.Deepest) throw new ArgumentException("records lie too deep in each other");
        _stack.Reserve(8);
        foreach (var field in record.Fields)
        {
            _at = (record, field);
            // Pushes nil for an absent key too, so the Pop below fits both cases. Being raw, it
            // doesn't see defaults in a metatable.
            if (_stack.RawGet(table, field.Key) != LuaType.Nil)
            {
                if (field.IsRepeated) WriteRepeated(field, _stack.Top);
                else WriteField(field, _stack.Top, unlessZero: field.HasDefault && !_writesZeros);
            }
            _stack.Pop();
        }
        _depth--;
    }

    void WriteRepeated(PbField field, int list)
    {
        Expect(LuaType.Table, list);
        // Fields are ordered by number, so the key comes first and the value second.
        if (field.IsRecord && _schema.Record(field.TypeName) is { IsMapEntry: true, Fields: [var key, var value] })
        {
            WriteMap(field, key, value, list);
            return;
        }
        var count = _stack.Length(list);
        // An empty list leaves no trace, unless it is packed and zeros are wanted: then a tag and
        // the length 0 are written.
        if (count == 0 && !(field.IsPacked && _writesZeros)) return;
        var start = field.IsPacked ? BeginSized(field) : 0;
        // The list must be on top of the stack, so that each element lands at list + 1.
        for (var i = 1; i <= count; i++)
        {
            _stack.RawGet(list, i);
            // Packed elements share the one tag and length begun above; the others each get their
            // own tag.
            if (field.IsPacked) WriteBits(field.Wire, BitsOf(field, list + 1));
            else WriteField(field, list + 1);
            _stack.Pop();
        }
        if (field.IsPacked) EndSized(start);
    }

    void WriteMap(PbField field, PbField key, PbField value, int map)
    {
        if (_hooks is not null)
        {
            // A copy, because a hook that adds entries to the map would break off its iteration.
            _stack.NewTable();
            _stack.CopyPairs(map, _stack.Top);
            // The copy is now on top, which puts each key at map + 1 and its value at map + 2.
            map = _stack.Top;
        }
        // Next takes the previous key off the stack, so the loop pops only the value.
        for (_stack.PushNil(); _stack.Next(map); _stack.Pop())
        {
            var entry = BeginSized(field);
            // Key and value are written even when they are zero, since unlessZero stays false.
            WriteField(key, map + 1);
            WriteField(value, map + 2);
            EndSized(entry);
        }
        if (_hooks is not null) _stack.Pop();
    }

    void WriteField(PbField field, int index, bool unlessZero = false)
    {
        // Must come before the value is read, because the hook may put another in its place at
        // this index. Enumerations have theirs run in EnumNumber.
        if (field.IsRecord) _hooks?.Run(_stack, field.TypeName, index);
        if (field.Type == TypeMessage)
        {
            var start = BeginSized(field);
            WriteFields(_schema.Record(field.TypeName), index);
            EndSized(start);
        }
        else if (field.Type == TypeGroup)
        {
            // A group has no length; a start and an end tag with the same number enclose it.
            WriteTag(field, WireType.StartGroup);
            WriteFields(_schema.Record(field.TypeName), index);
            WriteTag(field, WireType.EndGroup);
        }
        else
        {
            var bits = BitsOf(field, index);
            // Checked before the tag is written, so that nothing remains of a skipped field. Zero
            // bits mean 0, false or an empty string, but not -0.0, whose sign bit is set.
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
        TypeBool => _stack.IsTrue(index) ? 1u : 0,
        TypeDouble => BitConverter.DoubleToUInt64Bits(Fraction(index)),
        TypeFloat => BitConverter.SingleToUInt32Bits((float)Fraction(index)),
        TypeEnum => EnumNumber(field, index),
        TypeInt32 or TypeSfixed32 => (ulong)Whole(index, 32, signed: true),
        TypeUint32 or TypeFixed32 => (ulong)Whole(index, 32, signed: false),
        TypeUint64 or TypeFixed64 => (ulong)Whole(index, 64, signed: false),
        TypeSint32 => Folded(Whole(index, 32, signed: true)),
        TypeSint64 => Folded(Whole(index, 64, signed: true)),
        _ => (ulong)Whole(index, 64, signed: true),
    };

    double Fraction(int index) => _stack.NumberAt(index) ?? throw new ArgumentException($"Number expected, got {_stack.ToText(index)}");

    ulong EnumNumber(PbField field, int index)
    {
        // Runs first, since its result may be a name or a number.
        _hooks?.Run(_stack, field.TypeName, index);
        if (_stack.TypeAt(index) == LuaType.String)
        {
            var name = _stack.Get<string>(index);
            if (_schema.Enum(field.TypeName).Numbers.TryGetValue(name, out var number)) return (ulong)number;
            // Text that is no name but reads as a number, such as "5", goes on to Whole below.
            if (ParseWhole(index) is null) throw new ArgumentException($"there is no value '{name}'");
        }
        return (ulong)Whole(index, 32, signed: true);
    }

    /// <summary>An integer from a number or a text, cut toward zero. Throws when it doesn't fit.</summary>
    long Whole(int index, int bits, bool signed) => _stack.TypeAt(index) switch
    {
        LuaType.Number => ModuleValues.Fit(Cut(_stack.Get<double>(index)), bits, signed),
        LuaType.String => ModuleValues.Fit(
            ParseWhole(index) ?? throw new ArgumentException($"'{_stack.Get<string>(index)}' is not a number"), bits, signed),
        _ => _stack.Whole(index, bits, signed),
    };

    /// <summary>
    /// Reads a string that Lua takes for a number, or one that the options for 64-bit integers give: "#" and decimal or hexadecimal digits.
    /// Null for any other.
    /// </summary>
    Int128? ParseWhole(int index)
    {
        var digits = _stack.Bytes(index);
        if (digits.StartsWith("#"u8)) digits = digits[1..];
        // Int128 holds both the signed and the unsigned 64-bit range, so the check against the
        // field's own range is left to Fit.
        if (Int128.TryParse(digits, NumberStyles.AllowLeadingSign, null, out var whole)) return whole;
        // The sign is taken off by hand, because hexadecimal parsing accepts none: "-0x10" gives
        // -16.
        var isNegative = digits.StartsWith("-"u8);
        if (isNegative) digits = digits[1..];
        if (digits.StartsWith("0x"u8) && ulong.TryParse(digits[2..], NumberStyles.AllowHexSpecifier, null, out var size))
            return isNegative ? -(Int128)size : size;
        // Reads the whole text again for the other forms of a Lua number: "1.5e3" gives 1500.
        return _stack.NumberAt(index) is { } number ? Cut(number) : null;
    }

    static Int128 Cut(double number) =>
        double.IsFinite(number) ? (Int128)number : throw new ArgumentException($"{number} doesn't fit into an integer");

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

    /// <summary>
    /// Moves the content back to make room for its length. Inner fields end first, so an outer
    /// length includes their prefixes.
    /// </summary>
    void EndSized(int start) => _bytes.InsertRange(start, Varint((ulong)(_bytes.Count - start), stackalloc byte[10]));

    /// <summary>
    /// Field 2 with wire type 2 gives 2 &lt;&lt; 3 | 2 = 18.
    /// </summary>
    void WriteTag(PbField field, WireType wire) => WriteBits(WireType.Varint, (ulong)field.Number << 3 | (uint)wire);

    void WriteBits(WireType wire, ulong bits)
    {
        Span<byte> room = stackalloc byte[10];
        // Little-endian order puts the low half first, so Fixed32 can take the first four bytes.
        BinaryPrimitives.WriteUInt64LittleEndian(room, bits);
        _bytes.AddRange(wire switch { WireType.Fixed32 => room[..4], WireType.Fixed64 => room[..8], _ => Varint(bits, room) });
    }

    static Span<byte> Varint(ulong bits, Span<byte> room)
    {
        var length = 0;
        // Seven bits at a time, lowest first, with the top bit set while more follow: 300 gives AC
        // 02. A negative number fills all 64 bits and so needs all ten bytes of the room.
        for (; bits >= 128; bits >>= 7) room[length++] = (byte)(bits | 128);
        room[length++] = (byte)bits;
        return room[..length];
    }
}
