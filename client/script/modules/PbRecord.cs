using System.Collections.Generic;
using System.Linq;

namespace Scripting;

/// <summary>A message type. A map is a repeated record of a key and a value, which <paramref name="isMapEntry"/> marks.</summary>
/// <param name="name">The full name, without the leading dot.</param>
/// <param name="own">Sorted by number.</param>
sealed class PbRecord(string name, PbField[] own, bool isMapEntry)
{
    readonly PbField[] _own = own;

    public string Name => name;
    public bool IsMapEntry => isMapEntry;

    /// <summary>Sorted by number.</summary>
    public PbField[] Fields { get; private set; } = own;

    public Dictionary<int, PbField> ByNumber { get; private set; } = own.ToDictionary(field => field.Number);

    /// <summary>Adds the fields that any schema declares for it with "extend". The record's own keep their names and numbers.</summary>
    public void Extend(IEnumerable<PbField> extensions)
    {
        var all = _own.Concat(extensions).DistinctBy(field => field.Number).DistinctBy(field => field.Name);
        Fields = [.. all.OrderBy(field => field.Number)];
        ByNumber = Fields.ToDictionary(field => field.Number);
    }
}
