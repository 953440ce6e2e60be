using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>A file or folder on an FTP server.</summary>
public class FtpFileInfo
{
    public string Name { get; set; } = "";
    public bool IsDirectory { get; set; }

    /// <summary>What a folder holds, when sub-folders were asked for.</summary>
    public List<FtpFileInfo> DirectoryList { get; set; } = [];

    /// <summary>Date and time as the server writes them.</summary>
    public string CreateTime { get; set; } = "";

    /// <summary>-1 for a folder.</summary>
    public long Size { get; set; } = -1;
}
