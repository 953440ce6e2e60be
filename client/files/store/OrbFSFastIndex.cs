using System;
using System.Collections.Generic;
using System.IO;
using Google.FlatBuffers;
using OrbFSProtocol;

namespace OrbFS;

/// <summary>An entry of a store's index with its lower-cased name, linked to the next entry with the same key.</summary>
sealed class OrbFSFastIndex(string fullName, FbOrbFSDBIndex fsIndex, OrbFSFastIndex? next)
{
    public readonly string fullName = fullName;
    public readonly FbOrbFSDBIndex fsIndex = fsIndex;
    public readonly OrbFSFastIndex? next = next;

    /// <summary>This entry and those after it.</summary>
    public IEnumerable<FbOrbFSDBIndex> Chain()
    {
        for (var item = this; item is not null; item = item.next) yield return item.fsIndex;
    }

    /// <summary>
    /// Groups all entries by the keys of their names, each chain in the index's order. Throws <see cref="InvalidDataException"/> for a
    /// damaged index; after a successful load, reading an entry can't throw.
    /// </summary>
    public static Dictionary<string, OrbFSFastIndex> Load(byte[] bytes, Func<string, string> keyOf)
    {
        try
        {
            var buffer = new ByteBuffer(bytes);
            var index = FbOrbFSDB.GetRootAsFbOrbFSDB(buffer);
            // A file of zeros, which a crash can leave behind, would otherwise read as an empty store.
            if (buffer.GetInt(0) == 0 || index.FsIndexesLength < 0) throw new ArgumentException("no list of entries");
            var heads = new Dictionary<string, OrbFSFastIndex>();
            for (int i = index.FsIndexesLength - 1; i >= 0; i--)
            {
                var entry = index.FsIndexes(i)!.Value;
                // Reads every field once, so that a damaged entry throws here.
                _ = (entry.FsId, entry.FsOffset, entry.FsSize, entry.FsTableNumber);
                string name = entry.FsName?.ToLowerInvariant() ?? throw new ArgumentException($"entry {i} has no name");
                string key = keyOf(name);
                heads[key] = new OrbFSFastIndex(name, entry, heads.GetValueOrDefault(key));
            }
            return heads;
        }
        catch (Exception e) when (e is ArgumentException or IndexOutOfRangeException)
        {
            throw new InvalidDataException($"expected the index of a store, found {bytes.Length} bytes that are none: {e.Message}", e);
        }
    }
}
