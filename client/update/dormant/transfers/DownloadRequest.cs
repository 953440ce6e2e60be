using System.Collections.Generic;
using System.Linq;

namespace Veltra.Framework;

/// <summary>Files that are downloaded together.</summary>
public class DownloadRequest : Request
{
    /// <summary>The FTP login that was set when the request was queued.</summary>
    internal (string User, string Password) Login { get; set; }

    IEnumerable<DownloadTask> Downloads => this.OfType<DownloadTask>();

    /// <summary>True until every file has arrived.</summary>
    public bool Fail => Downloads.Any(task => task.IsError);

    /// <summary>From 0 to 1; 0 without tasks.</summary>
    public double Progress => TaskCount == 0 ? 0 : this.Sum(task => task.IsDone ? 1 : (task as DownloadTask)?.Progress ?? 0) / TaskCount;

    public void AddTask(string tag, string remotePath, string localPath, NetType netType = NetType.FTP) =>
        AddTask(new DownloadTask(tag, remotePath, localPath, netType));

    public List<string> GetAllTaskRemotePath() => [.. Downloads.Select(task => task.RemotePath)];
}
