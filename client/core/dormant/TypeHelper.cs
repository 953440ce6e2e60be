using System;
using System.Linq;
using System.Reflection;
using Engine;

namespace Veltra;

public static class TypeHelper
{
    static TypeHelper() => Game.Ended += static () => GetFriendlyName = _GetFriendlyName;

    /// <summary>What a type is called in texts for people. Can be replaced.</summary>
    public static Func<Type?, string?> GetFriendlyName { get; set; } = _GetFriendlyName;

    /// <summary>The first attribute of that kind on a member or type; null when there is none.</summary>
    /// <param name="inherit">Whether the attributes of overridden members and base classes are included.</param>
    public static T? GetAttribute<T>(MemberInfo? member, bool inherit) where T : Attribute =>
        member?.GetCustomAttributes<T>(inherit).FirstOrDefault();

    static string? _GetFriendlyName(Type? type) => type?.Name;
}
