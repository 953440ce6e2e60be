using System.Collections.Generic;

namespace Nimbo;

/// <summary>The files that have been downloaded and verified, by the alias of their package.</summary>
public sealed class NimboDownloadedFileDatabase
{
    public List<NimboFilePackage> packagesList = [];
    public int latestModifyTime, latestBinVersion;

    public NimboFilePackage GetOrCreatePackage(string? name)
    {
        name ??= "";
        foreach (var package in packagesList)
            if (package.filePackageAlias == name) return package;
        packagesList.Add(new(name));
        return packagesList[^1];
    }

    /// <summary>Goes before every save.</summary>
    public void SyncPackages() => packagesList.ForEach(static package => package.ClientSyncFiles());

    /// <summary>What is recorded now, to be written while more records arrive. It holds until the packages are synchronised again.</summary>
    internal NimboDownloadedFileDatabase Snapshot()
    {
        SyncPackages();
        return new() { packagesList = [.. packagesList], latestModifyTime = latestModifyTime, latestBinVersion = latestBinVersion };
    }
}
