using System.Collections.Generic;

namespace Services;

/// <summary>Knows the apps of the phone.</summary>
sealed class PackageManager(OperatorLink link)
{
    /// <summary>
    /// Raises for an unknown one. The switch that installs them is the services', which may be another program: the caller waits for
    /// it.
    /// </summary>
    public object getPackageInfo(string name, int flags) => link.Ask("package", new PackageRequest(name)).Result is { Outcome: Outcome.Ok }
        ? new { packageName = name }
        : throw new KeyNotFoundException($"there is no package {name}");
}
