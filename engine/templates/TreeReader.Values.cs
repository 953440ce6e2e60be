/*
 * Decodes single values from a byte array through one moving position, _at. MethodFor picks the
 * reading method for a type, and Element<T> turns it into a delegate for the items of lists. Some
 * methods depend on state set before the call: Number reads the kind in _wire, and the list
 * methods take their items' kind from _element; ReadMembers sets both. Skip walks over the same
 * layout without keeping the values, so a change to how a value is stored has to be made there
 * too.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

sealed partial class TreeReader
{
    /// <summary>
    /// May be an array in which the data starts at an offset, so _at, _end and the starts in _texts
    /// are indexes into the array, not into the data.
    /// </summary>
    readonly byte[] _bytes;
    readonly int _end;
    int _at;

    readonly (int Start, int Length)[] _texts;
    readonly string?[] _decoded;

    /// <summary>How the member that is being read was stored.</summary>
    Wire _wire, _element;
    int _depth;

    /// <summary>The method that reads a value of a member's type.</summary>
    public static MethodInfo MethodFor(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Enums are matched first because a numeric kind would send them to Number, whose
        // constraint makes MakeGenericMethod throw for them.
        var (name, argument) = Wires.Of(type) switch
        {
            _ when type.IsEnum => (nameof(Enum), type),
            <= Wire.Double => (nameof(Number), type),
            Wire.Bool => (nameof(Bool), null),
            Wire.Text => (nameof(Text), null),
            Wire.Curve => (nameof(Curve), null),
            Wire.Reference => (nameof(Reference), type),
            Wire.Record => (type.IsValueType ? nameof(Struct) : nameof(Record), type),
            Wire.List => (type.IsArray ? nameof(Array) : nameof(List), SavedType.ElementOf(type)),
            _ => (nameof(Raw), type),
        };
        // The empty parameter list picks Text() rather than Text(int).
        var method = typeof(TreeReader).GetMethod(name, own, Type.EmptyTypes)!;
        return argument is null ? method : method.MakeGenericMethod(argument);
    }

    static class Element<T>
    {
        public static readonly Func<TreeReader, T> Read = MethodFor(typeof(T)).CreateDelegate<Func<TreeReader, T>>();
        public static readonly Wire Wire = Wires.Of(typeof(T));

        /// <summary>Whether an array of them is stored exactly as it lies in memory.</summary>
        public static readonly bool AsStored = Wires.Size(Wire) == Unsafe.SizeOf<T>() && Wire != Wire.Bool && !typeof(T).IsEnum;
    }

    T Raw<T>() where T : unmanaged
    {
        var at = _at;
        // The read below has no bounds check of its own, so this one has to come first.
        if (_end - at < Unsafe.SizeOf<T>()) throw Short(Unsafe.SizeOf<T>());
        _at = at + Unsafe.SizeOf<T>();
        return Unsafe.ReadUnaligned<T>(ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(_bytes), at));
    }

    /// <summary>
    /// Turns every byte but 0 into true. Copied as it lies, a 2 would give a malformed bool, so
    /// AsStored leaves bools out.
    /// </summary>
    bool Bool() => Raw<byte>() != 0;

    /// <summary>
    /// Converts from the stored kind to the member's present type and clamps what doesn't fit: a
    /// stored int of 300 read as a byte gives 255, and -1 gives 0.
    /// </summary>
    T Number<T>() where T : unmanaged, INumberBase<T> => _wire switch
    {
        Wire.Byte => T.CreateSaturating(Raw<byte>()),
        Wire.Short => T.CreateSaturating(Raw<short>()),
        Wire.UShort => T.CreateSaturating(Raw<ushort>()),
        Wire.Int => T.CreateSaturating(Raw<int>()),
        Wire.UInt => T.CreateSaturating(Raw<uint>()),
        Wire.Long => T.CreateSaturating(Raw<long>()),
        Wire.Float => T.CreateSaturating(Raw<float>()),
        _ => T.CreateSaturating(Raw<double>()),
    };

    T Enum<T>() where T : unmanaged
    {
        var value = Number<long>();
        // Takes the low bytes, on a little-endian machine, and doesn't clamp: 300 in a byte-sized
        // enum gives 44. High values of a ulong enum, which the writer casts to long, come back
        // unchanged.
        return Unsafe.As<long, T>(ref value);
    }

    (int Start, int Length)[] ReadTexts()
    {
        var texts = new (int Start, int Length)[Counted(1)];
        foreach (ref var text in texts.AsSpan())
        {
            // Counted makes sure that the text ends by _end, so Text can decode it later without
            // another check.
            var length = Counted(1);
            text = (_at, length);
            _at += length;
        }
        return texts;
    }

    string? Text() => Text(Count());

    string? Text(int number)
    {
        if (number == 0) return null;
        if (--number >= _texts.Length) throw Damaged($"expected one of {_texts.Length} texts, found {number}");
        return _decoded[number] ??= Encoding.UTF8.GetString(_bytes, _texts[number].Start, _texts[number].Length);
    }

    Curve? Curve()
    {
        if (Raw<byte>() == 0) return null;
        var before = Mode();
        var after = Mode();
        var keys = new CurveKey[Counted(Unsafe.SizeOf<CurveKey>())];
        foreach (ref var key in keys.AsSpan()) key = Raw<CurveKey>();
        return new(keys) { Before = before, After = after };
    }

    WrapMode Mode()
    {
        var stored = Raw<byte>();
        if (!System.Enum.IsDefined((WrapMode)stored)) throw Damaged($"expected a way to continue a curve, found {stored}");
        return (WrapMode)stored;
    }

    T? Reference<T>() where T : EngineObject
    {
        var number = Count();
        if (number == 0) return null;
        // The lowest bit tells another asset from a part of this tree.
        var list = ((number - 1) & 1) == 0 ? _nodes : _references;
        // Example: number 7 gives 6, which is even, so it means node 3; number 6 gives 5, which is
        // odd, so it means reference 2.
        var index = (number - 1) >> 1;
        if (index >= list.Length) throw Damaged($"expected one of {list.Length} targets, found {index}");
        var target = list[index];
        if (target is T fitting) return fitting;
        if (target is not null) _skipped.Add($"reference to a {target.GetType().Name} in place of a {typeof(T).Name}");
        return null;
    }

    T? Record<T>() where T : class
    {
        var number = Count();
        if (number == 0) return null;
        var shape = ShapeAt(number);
        Descend();
        object? record = null;
        if (Knows(shape, typeof(T)))
        {
            record = shape.Code!.New();
            // The code for a class gets the place that holds the reference, not the object's own
            // bytes; Struct passes the bytes themselves.
            ReadMembers(shape, ref Place(ref record), 1);
            if (shape.Code.Hooked) TreeCopier.AfterLoad(record);
        }
        else SkipMembers(shape, 1);
        _depth--;
        // This cast is unchecked; it relies on Knows having accepted the class as a T.
        return Unsafe.As<T?>(record);
    }

    T Struct<T>() where T : struct
    {
        // A struct can't be null, so ShapeAt refuses the number 0 here.
        var shape = ShapeAt(Count());
        Descend();
        var record = new T();
        if (Knows(shape, typeof(T))) ReadMembers(shape, ref Unsafe.As<T, byte>(ref record), 1);
        else SkipMembers(shape, 1);
        _depth--;
        return record;
    }

    T[]? Array<T>()
    {
        var count = ElementCount();
        if (count < 0) return null;
        var elements = new T[count];
        Elements<T>(elements);
        return elements;
    }

    List<T>? List<T>()
    {
        var count = ElementCount();
        if (count < 0) return null;
        var list = new List<T>(count);
        CollectionsMarshal.SetCount(list, count);
        Elements(CollectionsMarshal.AsSpan(list));
        return list;
    }

    void Elements<T>(Span<T> elements)
    {
        if (Element<T>.AsStored && _element == Element<T>.Wire)
        {
            var length = elements.Length * Unsafe.SizeOf<T>();
            // An empty span has no elements[0], hence the test. ElementCount has already compared
            // the length with the bytes left.
            if (length > 0) Unsafe.CopyBlockUnaligned(ref Unsafe.As<T, byte>(ref elements[0]), ref _bytes[_at], (uint)length);
            _at += length;
            return;
        }
        // Number goes by _wire, which may still say List here.
        _wire = _element;
        var read = Element<T>.Read;
        foreach (ref var element in elements) element = read(this);
    }

    /// <summary>The length of a list; -1 for null.</summary>
    int ElementCount()
    {
        var count = Count() - 1;
        // Kinds without a fixed size count as one byte, the least that an item takes. For null the
        // count is -1, so the product is negative and passes.
        if ((long)count * Math.Max(1, Wires.Size(_element)) > _end - _at) throw Short(count);
        return count;
    }

    void Skip(Wire wire, Wire element, int count)
    {
        var size = Wires.Size(wire);
        if (size > 0)
        {
            if ((long)count * size > _end - _at) throw Short(count);
            _at += count * size;
            return;
        }
        for (; count > 0; count--)
        {
            switch (wire)
            {
                case Wire.Text or Wire.Reference: Count(); break;
                case Wire.Curve: Curve(); break;
                case Wire.Record: SkipRecord(); break;
                case Wire.List:
                    // Set again for each list, because a skipped record with lists of its own
                    // changes _element.
                    _element = element;
                    // A null list gives -1, which would move _at backwards for items of a fixed
                    // size.
                    Skip(element, default, Math.Max(0, ElementCount()));
                    break;
            }
        }
    }

    void SkipRecord()
    {
        var number = Count();
        if (number == 0) return;
        Descend();
        SkipMembers(ShapeAt(number), 1);
        _depth--;
    }

    void Descend()
    {
        // Bounds the recursion: damaged bytes could otherwise nest records until the stack
        // overflows, which can't be caught. Callers lower _depth again themselves.
        if (++_depth > Wires.MaxRecordDepth) throw Damaged($"expected records nested at most {Wires.MaxRecordDepth} deep");
    }

    Wire Kind()
    {
        var kind = Raw<byte>();
        return kind <= (byte)Wire.List ? (Wire)kind : throw Damaged($"expected a kind of value, found {kind}");
    }

    /// <summary>Reads a count, and checks that the remaining bytes can hold that many items of at least this size.</summary>
    int Counted(int size)
    {
        var count = Count();
        return (long)count * size <= _end - _at ? count : throw Short(count);
    }

    /// <summary>Reads a varint: a number of 0 or more, seven bits a byte.</summary>
    int Count()
    {
        var value = 0;
        for (var shift = 0; shift < 35; shift += 7)
        {
            var part = Raw<byte>();
            value |= (part & 0x7F) << shift;
            // Example: 0xAC 0x02 gives 44 + (2 << 7) = 300. The fifth byte can reach the sign bit,
            // and a value that turns negative is refused.
            if (part < 0x80 && value >= 0) return value;
        }
        throw Damaged("expected a count");
    }

    InvalidDataException Short(int count) => Damaged($"expected {count} more, {_end - _at} bytes are left");

    /// <summary>
    /// _at is where reading stopped, which is often just past the bad value.
    /// </summary>
    InvalidDataException Damaged(string reason) => new($"byte {_at} of {_end}: {reason}");
}
