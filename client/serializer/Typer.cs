using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using KZ;

namespace Veltra;

/// <summary>The types that saved data can name, each by its identifier.</summary>
public static partial class Typer
{
    /// <summary>Modules to search for marked types besides this one. Null once they have been searched.</summary>
    [Lasting("The types of this program don't change")]
    static List<Assembly>? _typeAssemblies = [];

    public static bool IsTypesInitialized => _typeAssemblies is null;

    /// <summary>All of them by identifier. The first use searches for the marked types.</summary>
    public static Dictionary<Guid, Type> TypeGuids
    {
        get
        {
            if (_typeAssemblies is null) return TypesGuids;
            foreach (var type in _typeAssemblies.Prepend(typeof(Typer).Assembly).Distinct().SelectMany(module => module.GetTypes()))
            {
                if (TypeHelper.GetAttribute<SerializeTypeAttribute>(type, false) is { } mark) TypesGuids.Add(mark.Guid, type);
            }
            _typeAssemblies = null;
            return TypesGuids;
        }
    }

    public static Type? GetTypeFromGuid(Guid guid) => TypeGuids.GetValueOrDefault(guid);
}
