/*
 * Tests for a null or empty sequence, reading at most one element.
 */
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Linq;

namespace Veltra.Framework;

public static class Enumerably
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? sequence) => sequence == null || !sequence.Any();
}
