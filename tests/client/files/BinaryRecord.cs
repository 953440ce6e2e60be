/*
 * Writes an object graph as bytes, one level after another. Bytes starts with the root as id 1,
 * writes numbers and texts in place, and puts a reference for each array or record, which waits in
 * a queue until the current one is complete.
 */
using System.Collections.Generic;
using System.IO;

namespace Tests;

/// <summary>
/// An object in the binary format MS-NRBF, whose writer the runtime no longer has. Members are numbers, texts, arrays of texts or records.
/// </summary>
sealed class BinaryRecord(string type, params (string Name, object? Value)[] members)
{
    const int Library = 1000;

    /// <summary>A list as it is stored: its array is longer than the list.</summary>
    public static BinaryRecord List(params string?[] items) =>
        new("System.Collections.Generic.List`1[[System.String, mscorlib]]",
            ("_items", (string?[])[.. items, null, null]), ("_size", items.Length), ("_version", 7));

    /// <summary>
    /// For List("a") the root is 1, its array 2 and the text 3. The array has three places and the
    /// size is 1.
    /// </summary>
    public byte[] Bytes()
    {
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        var waiting = new Queue<(int Id, object Value)>([(1, this)]);
        int ids = 1;
        Put(writer, (byte)0, 1, -1, 1, 0, (byte)12, Library, "Client");
        while (waiting.TryDequeue(out var next))
        {
            var values = next.Value is BinaryRecord record
                ? record.Head(writer, next.Id)
                : Head(writer, next.Id, (string?[])next.Value);
            // A record's head is written when this loop starts, as its Head is an iterator, so the
            // values must be run through just once.
            foreach (object? value in values)
            {
                if (value is null) Put(writer, (byte)10);
                else if (value is int) Put(writer, value);
                else if (value is string) Put(writer, (byte)6, ++ids, value);
                else
                {
                    Put(writer, (byte)9, ++ids);
                    waiting.Enqueue((ids, value));
                }
            }
        }
        Put(writer, (byte)11);
        return stream.ToArray();
    }

    static IEnumerable<object?> Head(BinaryWriter writer, int id, string?[] items)
    {
        Put(writer, (byte)17, id, items.Length);
        return items;
    }

    IEnumerable<object?> Head(BinaryWriter writer, int id)
    {
        // The order is fixed: names, kinds, the extra byte for numbers, library, then values.
        Put(writer, (byte)5, id, type, members.Length);
        foreach (var (name, _) in members) Put(writer, name);
        foreach (var (_, value) in members) Put(writer, (byte)(value is int ? 0 : 2));
        foreach (var (_, value) in members) if (value is int) Put(writer, (byte)8);
        Put(writer, Library);
        foreach (var (_, value) in members) yield return value;
    }

    /// <summary>
    /// The runtime type decides the width, so a mark needs its cast to byte, or it would take four
    /// bytes.
    /// </summary>
    static void Put(BinaryWriter writer, params object[] values)
    {
        foreach (object value in values)
        {
            if (value is byte mark) writer.Write(mark);
            else if (value is int number) writer.Write(number);
            else writer.Write((string)value);
        }
    }
}
