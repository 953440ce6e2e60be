using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Text;

namespace Tests;

/// <summary>Reads a store's index by the positions of its format alone, so that a fault shared by writer and accessors shows.</summary>
static class RawStoreIndex
{
    public record Entry(uint Hash, string Name, uint Offset, uint Size, byte Node);

    public static List<Entry> Read(byte[] bytes)
    {
        var entries = new List<Entry>();
        int root = Int(bytes, 0);
        int list = Follow(bytes, Field(bytes, root, 12));
        for (int i = 0; i < Int(bytes, list); i++)
        {
            int entry = Follow(bytes, list + 4 + i * 4);
            int name = Follow(bytes, Field(bytes, entry, 6));
            entries.Add(new Entry(
                UInt(bytes, Field(bytes, entry, 4)),
                Encoding.UTF8.GetString(bytes, name + 4, Int(bytes, name)),
                UInt(bytes, Field(bytes, entry, 8)),
                UInt(bytes, Field(bytes, entry, 10)),
                Field(bytes, entry, 12) is > 0 and var node ? bytes[node] : (byte)0));
        }
        return entries;
    }

    /// <summary>Position of the value whose offset is at the given place of the table's list, 0 when it is left out.</summary>
    public static int Field(byte[] bytes, int table, int place)
    {
        int offsets = table - Int(bytes, table);
        if (place >= BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(offsets))) return 0;
        int offset = BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(offsets + place));
        return offset == 0 ? 0 : table + offset;
    }

    static int Follow(byte[] bytes, int position) => position + Int(bytes, position);

    static int Int(byte[] bytes, int position) => BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(position));

    static uint UInt(byte[] bytes, int position) => position == 0 ? 0 : BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(position));
}
