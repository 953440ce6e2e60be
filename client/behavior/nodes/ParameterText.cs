using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace GNBehaviorTree;

/// <summary>Reads the values of action parameters. Records come from downloaded files, so they may name only these types.</summary>
static class ParameterText
{
    static readonly Dictionary<string, Type> s_types = new[]
    {
        typeof(int), typeof(float), typeof(bool), typeof(string), typeof(sbyte), typeof(byte), typeof(short), typeof(ushort), typeof(uint),
        typeof(long), typeof(ulong), typeof(decimal), typeof(double), typeof(char), typeof(DateTime), typeof(TimeSpan),
    }.ToDictionary(static type => type.FullName!);

    public static Type TypeNamed(string? name) =>
        s_types.GetValueOrDefault(name ?? "") ?? throw new FormatException($"An action can't have a parameter of the type '{name}'");

    /// <summary>In the current number format.</summary>
    public static object Parse(string? value, Type type) =>
        type == typeof(TimeSpan)
            ? TimeSpan.Parse(value ?? "", CultureInfo.CurrentCulture)
            : Convert.ChangeType(value ?? "", type, CultureInfo.CurrentCulture);
}
