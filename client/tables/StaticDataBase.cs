using System.Text.Json;
using OrbFS;

namespace KZ;

/// <summary>
/// Base of the row classes, which are generated from the schema. A row is shared by all who look it up, so clone it before changing it.
/// </summary>
public class StaticDataBase
{
    /// <summary>Fills every column. The reader is at the start of the row's JSON object, and afterwards at its end.</summary>
    public virtual void Load(ref Utf8JsonReader cells) => cells.Skip();

    public static uint BKDRHash(string str) => OrbFSHash.BKDRHash(str);
}
