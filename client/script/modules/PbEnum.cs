using System.Collections.Generic;
using System.Linq;
using Google.Protobuf.Reflection;

namespace Scripting;

/// <summary>An enumeration type.</summary>
sealed class PbEnum(EnumDescriptorProto type)
{
    public Dictionary<string, int> Numbers { get; } = type.Values.ToDictionary(value => value.Name, value => value.Number);

    /// <summary>Of several names for one number, the first.</summary>
    public Dictionary<int, string> Names { get; } =
        type.Values.DistinctBy(value => value.Number).ToDictionary(value => value.Number, value => value.Name);

    /// <summary>The default of a field that declares none: the first value, which version 3 requires to be 0.</summary>
    public int FirstNumber { get; } = type.Values.FirstOrDefault()?.Number ?? 0;
}
