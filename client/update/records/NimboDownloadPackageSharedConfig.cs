using System.Collections.Generic;

namespace Nimbo;

/// <summary>Where the files of one package come from and where they go.</summary>
public sealed class NimboDownloadPackageSharedConfig
{
    public bool IsUsingCellular;

    /// <summary>A full path.</summary>
    public string DownloadDestDir = "";

    public NimboPathCombineType combineType;
    public string NimboServerPath = "";
    public List<string>? NimboServerBackupPaths;
}
