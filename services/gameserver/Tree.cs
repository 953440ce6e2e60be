/*
 * Reads and writes structs in Thrift's binary form. The constructor runs Fill, which takes fields
 * until a zero byte, and Read gets each value, calling itself or Fill for nested ones. ToBytes
 * goes the other way through Write, with TypeOf choosing the type byte from the value's .NET type.
 * The two directions must agree on type numbers and on big-endian order.
 */
using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;

namespace Services;

/// <summary>
/// A Thrift struct as a tree: values by field id. Lists are a <see cref="List{T}"/> of objects, sets a
/// <see cref="HashSet{T}"/> of them, maps a <see cref="Dictionary{TKey, TValue}"/>.
/// </summary>
public sealed class Tree : SortedDictionary<short, object>
{
    /// <summary>
    /// Bounds the recursion of Read, as a stack overflow could not be caught. Fields of the
    /// outermost struct have depth 1.
    /// </summary>
    const int MaxDepth = 64;

    public Tree()
    {
    }

    /// <summary>
    /// Reading stops at the zero byte that closes the outermost struct; bytes after it are ignored.
    /// </summary>
    public Tree(byte[] bytes)
    {
        try
        {
            Fill(new BinaryReader(new MemoryStream(bytes)), 1);
        }
        catch (EndOfStreamException e)
        {
            // Without this, a connection would take it for its own end and report nothing.
            throw new FormatException($"The {bytes.Length} bytes end inside a struct", e);
        }
    }

    public byte[] ToBytes()
    {
        var result = new MemoryStream();
        Write(result, this);
        return result.ToArray();
    }

    void Fill(BinaryReader from, int depth)
    {
        for (byte type; (type = from.ReadByte()) != 0;)
        {
            // BinaryReader reads little-endian, so the bytes 00 01 arrive as 256 and become 1 when
            // reversed.
            short id = BinaryPrimitives.ReverseEndianness(from.ReadInt16());
            // If an id occurs twice, the later value wins.
            this[id] = Read(from, type, depth);
        }
    }

    static object Read(BinaryReader from, byte type, int depth)
    {
        if (depth > MaxDepth) throw new FormatException("A value lies too deep");
        switch (type)
        {
            case 2: return from.ReadByte() == 1;
            case 3: return from.ReadSByte();
            case 4: return BitConverter.Int64BitsToDouble(BinaryPrimitives.ReverseEndianness(from.ReadInt64()));
            case 6: return BinaryPrimitives.ReverseEndianness(from.ReadInt16());
            case 8: return BinaryPrimitives.ReverseEndianness(from.ReadInt32());
            case 10: return BinaryPrimitives.ReverseEndianness(from.ReadInt64());
            // Count has made sure that the bytes are there; ReadBytes would otherwise return fewer
            // without an exception.
            case 11: return Encoding.UTF8.GetString(from.ReadBytes(Count()));
            case 12:
                var tree = new Tree();
                tree.Fill(from, depth + 1);
                return tree;
            case 13:
                byte key = from.ReadByte(), value = from.ReadByte();
                // Entries are read one by one as ToDictionary asks for them, each key before its
                // value. A key that occurs twice makes it throw.
                return Entries().Select(_ => KeyValuePair.Create(Read(from, key, depth + 1), Read(from, value, depth + 1))).ToDictionary();
            case 14 or 15:
                byte entry = from.ReadByte();
                // Count is read here, but the entries only when the set or list is built below. A
                // set drops duplicates.
                var entries = Entries().Select(_ => Read(from, entry, depth + 1));
                return type == 14 ? entries.ToHashSet() : entries.ToList();
            default: throw new FormatException($"There is no type {type}");
        }

        // An entry takes at least one byte, so a count above the bytes that are left is wrong:
        // with 10 left, 11 is refused before anything is read or reserved for it.
        int Count()
        {
            int count = BinaryPrimitives.ReverseEndianness(from.ReadInt32());
            return count >= 0 && count <= from.BaseStream.Length - from.BaseStream.Position
                ? count
                : throw new FormatException($"{count} entries can't be there");
        }

        IEnumerable<int> Entries() => Enumerable.Range(0, Count());
    }

    /// <summary>
    /// The type numbers must match the cases in Read. An empty container has no first entry to ask,
    /// so it is announced as holding strings, with a count of 0.
    /// </summary>
    static byte TypeOf(object? value) => value switch
    {
        bool => 2,
        sbyte => 3,
        double => 4,
        short => 6,
        int => 8,
        long => 10,
        string or null => 11, // also of what an empty container holds
        Tree => 12,
        Dictionary<object, object> => 13,
        HashSet<object> => 14,
        List<object> => 15,
        _ => throw new ArgumentException($"A field can't hold a {value.GetType()}"),
    };

    /// <summary>
    /// Writes the value without its type, which the caller has to write beforehand.
    /// </summary>
    static void Write(Stream to, object value)
    {
        switch (value)
        {
            case bool flag: to.WriteByte((byte)(flag ? 1 : 0)); break;
            case sbyte number: to.WriteByte((byte)number); break;
            case double number: Number(BitConverter.DoubleToInt64Bits(number), 8); break;
            case short number: Number(number, 2); break;
            case int number: Number(number, 4); break;
            case long number: Number(number, 8); break;
            case string text:
                byte[] bytes = Encoding.UTF8.GetBytes(text);
                Number(bytes.Length, 4);
                to.Write(bytes);
                break;
            case Tree fields:
                // Fields come in ascending order of their ids, since the tree is sorted.
                foreach (var (id, field) in fields)
                {
                    to.WriteByte(TypeOf(field));
                    Number(id, 2);
                    Write(to, field);
                }
                // Ends the struct; an empty one consists of this byte alone.
                to.WriteByte(0);
                break;
            case Dictionary<object, object> map:
                // The first key and value speak for all, so a map must not mix types among its
                // keys or among its values.
                to.WriteByte(TypeOf(map.Keys.FirstOrDefault()));
                to.WriteByte(TypeOf(map.Values.FirstOrDefault()));
                Number(map.Count, 4);
                foreach (var (key, entry) in map)
                {
                    Write(to, key);
                    Write(to, entry);
                }
                break;
            // Lists and sets have the same form and differ only in the type byte before them. Here
            // too, the first entry sets the type for all.
            case IReadOnlyCollection<object> entries:
                to.WriteByte(TypeOf(entries.FirstOrDefault()));
                Number(entries.Count, 4);
                foreach (object entry in entries) Write(to, entry);
                break;
        }

        // Writes the highest byte first: 258 in two bytes is 1, 2. A negative number keeps its
        // sign, so -1 in four bytes is four times 0xFF.
        void Number(long number, int size)
        {
            for (int shift = 8 * (size - 1); shift >= 0; shift -= 8) to.WriteByte((byte)(number >> shift));
        }
    }
}
