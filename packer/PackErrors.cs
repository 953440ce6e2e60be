using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;

namespace Packer;

/// <summary>Collects the errors or warnings of one run. Importers on several threads add to it.</summary>
public sealed class PackErrors
{
    readonly HashSet<PackError> _errors = [];
    readonly Lock _gate = new();

    public void Add(string file, int line, string reason)
    {
        lock (_gate)
            _errors.Add(new PackError(file, line, reason));
    }

    /// <summary>Sorted, so that the list does not depend on which thread was faster.</summary>
    public PackError[] All =>
        [.. _errors.OrderBy(e => e.File, StringComparer.Ordinal).ThenBy(e => e.Line).ThenBy(e => e.Reason, StringComparer.Ordinal)];

    /// <summary>Throws a <see cref="PackException"/> if anything was added.</summary>
    public void ThrowIfAny()
    {
        if (_errors.Count > 0) throw new PackException(All);
    }
}
