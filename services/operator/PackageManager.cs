using System.Collections.Generic;

namespace Services;

/// <summary>Knows the apps of the phone.</summary>
sealed class PackageManager(OperatorLink link)
{
    /// <summary>
    /// Throws for an unknown one. Which apps are installed is a switch of the services, and these may run in another program: the caller
    /// waits for their answer.
    /// </summary>
    public object getPackageInfo(string name, int flags) => link.Ask("package", new PackageRequest(name)).Result is { Outcome: Outcome.Ok }
        ? new { packageName = name }
        : throw new KeyNotFoundException($"there is no package {name}");
}
