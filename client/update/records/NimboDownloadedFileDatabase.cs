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

    /// <summary>Must be called before every save.</summary>
    public void SyncPackages() => packagesList.ForEach(static package => package.ClientSyncFiles());

    /// <summary>A snapshot to save while more records arrive. It is valid until the next <see cref="SyncPackages"/>.</summary>
    internal NimboDownloadedFileDatabase Snapshot()
    {
        SyncPackages();
        return new() { packagesList = [.. packagesList], latestModifyTime = latestModifyTime, latestBinVersion = latestBinVersion };
    }
}
