using System.Collections.Generic;
using System.Linq;

namespace Scripting;

/// <summary>A message type. A map is a repeated record of a key and a value, which <paramref name="isMapEntry"/> marks.</summary>
/// <param name="name">The full name, without the leading dot.</param>
/// <param name="own">Sorted by number.</param>
sealed class PbRecord(string name, PbField[] own, bool isMapEntry)
{
    public string Name => name;
    public bool IsMapEntry => isMapEntry;

    /// <summary>Sorted by number.</summary>
    public PbField[] Fields { get; } = own;

    public Dictionary<int, PbField> ByNumber { get; } = own.ToDictionary(field => field.Number);
}
