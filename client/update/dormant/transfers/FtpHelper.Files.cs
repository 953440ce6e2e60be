using System.Collections.Generic;
using System.IO;
using Engine;

namespace Veltra.Framework;

public partial class FtpHelper
{
    public void UploadFile(string localPath, bool isOverride) => UploadFile(localPath, localPath, isOverride);

    /// <param name="remotePath">The local path when it is left out.</param>
    public void UploadFile(string localPath, string? remotePath = null, bool isOverride = true)
    {
        if (File.Exists(localPath)) UploadFile(File.ReadAllBytes(localPath), remotePath ?? localPath, isOverride);
        else Log.Error($"本地不存在 {localPath} 文件");
    }

    /// <summary>Makes the folders that are missing.</summary>
    public void UploadFile(byte[] bytes, string remotePath, bool isOverride = true)
    {
        TryMakeDirectory(remotePath);
        if (!isOverride && ExistsRemotePath(remotePath)) Log.Warning("FTP服务上面已经存在同名文件！");
        else Try(() => Send("STOR", remotePath, bytes));
    }

    public void UploadFiles(string localPath, SearchOption searchOption) => UploadFiles(localPath, "*", searchOption);

    public void UploadFiles(string localPath, string searchPattern = "*", SearchOption searchOption = SearchOption.TopDirectoryOnly) =>
        UploadFiles(Directory.GetFiles(localPath, searchPattern, searchOption));

    /// <param name="removePathRoot">The remote folder below which the local paths are repeated.</param>
    public void UploadFiles(IEnumerable<string> localPaths, string removePathRoot = "")
    {
        foreach (var path in localPaths) UploadFile(path, Path.Join(removePathRoot, path));
    }

    public void DownloadFile(string remotePath, bool isOverride) => DownloadFile(remotePath, remotePath, isOverride);

    /// <summary>An empty remote file isn't written.</summary>
    /// <param name="localPath">The remote path when it is left out.</param>
    public void DownloadFile(string remotePath, string? localPath = null, bool isOverride = true)
    {
        localPath ??= remotePath;
        if (!isOverride && File.Exists(localPath))
        {
            Log.Warning($"本地 {localPath} 文件已存在");
            return;
        }
        if (DownloadFileBytes(remotePath) is { } bytes) WholeFile.Write(localPath, bytes);
    }

    /// <summary>Null when the file is empty or can't be fetched.</summary>
    public byte[]? DownloadFileBytes(string remotePath) =>
        Try(() => CreateResponse("RETR", remotePath)) is { Bytes: { Length: > 0 } bytes } ? bytes : null;
}
