using System;

namespace Veltra.Framework;

/// <summary>Compares types with generic definitions such as <c>List&lt;&gt;</c>.</summary>
public static class GenericUtils
{
    /// <summary>Whether a type is the definition or made from it.</summary>
    public static bool IsTheRawGenericType(Type test, Type generic) =>
        (test.IsGenericType ? test.GetGenericTypeDefinition() : test) == generic;

    /// <summary>Whether a type or one of its base classes is made from the definition.</summary>
    public static bool IsSubClassOfRawGeneric(Type type, Type generic)
    {
        ArgumentNullException.ThrowIfNull(type);
        ArgumentNullException.ThrowIfNull(generic);
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
            if (IsTheRawGenericType(at, generic)) return true;
        return false;
    }
}
