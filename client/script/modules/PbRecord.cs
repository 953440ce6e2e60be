using System.Collections.Generic;
using System.Linq;

namespace Scripting;

/// <summary>A message type. A map is a repeated record of a key and a value, which <paramref name="IsMapEntry"/> marks.</summary>
/// <param name="Name">The full name, without the leading dot.</param>
/// <param name="Fields">Sorted by number.</param>
sealed record PbRecord(string Name, PbField[] Fields, bool IsMapEntry)
{
    public Dictionary<int, PbField> ByNumber { get; } = Fields.ToDictionary(field => field.Number);
}
