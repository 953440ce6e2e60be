using System;

namespace Veltra;

public static class Extensions
{
    /// <summary>Whether two values of an enumeration share a bit.</summary>
    public static bool AnyFlags<T>(this T flags, T compare) where T : struct, Enum =>
        (Convert.ToInt32(flags) & Convert.ToInt32(compare)) != 0;
}
