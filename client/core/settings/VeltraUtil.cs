using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using KZ;

namespace Veltra.Framework;

/// <summary>Small helpers of the framework.</summary>
public static class VeltraUtil
{
    [Lasting("A cache of reflection results")]
    static readonly ConcurrentDictionary<Type, Dictionary<Enum, string>> EnumStringCache = new();

    /// <summary>Keeps the first of all equal items, in their order.</summary>
    public static void StripRepeat<T>(IList<T> list)
    {
        var seen = new HashSet<T>();
        for (int i = 0; i < list.Count;)
        {
            if (seen.Add(list[i])) i++;
            else list.RemoveAt(i);
        }
    }

    /// <summary>Caches the names of an enumeration. The methods below do so themselves.</summary>
    public static void InitDictEnum(Type type) => NamesOf(type);

    /// <summary>The name of a value; null when the enumeration doesn't declare it.</summary>
    public static string? GetEnumString(Enum value) => NamesOf(value.GetType()).GetValueOrDefault(value);

    public static bool doesEnumHaveName(Type type, string name) => NamesOf(type).ContainsValue(name);

    /// <summary>The value with that name, or null.</summary>
    public static Enum? GetEnumValue(Type type, string name) => NamesOf(type).FirstOrDefault(pair => pair.Value == name).Key;

    static Dictionary<Enum, string> NamesOf(Type type) => EnumStringCache.GetOrAdd(type, static type =>
        Enum.GetValues(type).Cast<Enum>().Distinct().ToDictionary(value => value, value => value.ToString()));
}
