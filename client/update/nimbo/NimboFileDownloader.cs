using System;
using System.IO;
using Engine;
using KZ;

namespace Nimbo;

/// <summary>Fetches one file of the hot update. The download queue starts it, checks it once a frame and finishes it.</summary>
public abstract class NimboFileDownloader
{
    /// <summary>The address of the current attempt.</summary>
    public string rawUrl = "";

    /// <summary>Called when it leaves the queue, with or without an error.</summary>
    public Action? onFinishCallback;

    protected float _fPercent;
    protected int m_nErrorCode;

    float _duration, _bootStart;
    string _sErrorString = "", m_sCachedURL = "";

    protected NimboFileDownloader(NimboFile downloadFile, NimboDownloadPackageSharedConfig downloadConfig)
    {
        (this.downloadFile, this.downloadConfig) = (downloadFile, downloadConfig);
        // The record of a download counts only while its file is there.
        downloadFile.SetStorageTag(1);
    }

    public NimboFile downloadFile { get; set; }
    public NimboDownloadPackageSharedConfig downloadConfig { get; set; }

    public abstract long downloadedSize { get; }

    /// <summary>The bytes that came between the last two checks.</summary>
    public abstract long downloadLastReceiveSize { get; }

    public bool IsError => m_nErrorCode != 0;
    public int GetErrorCode => m_nErrorCode;

    /// <summary>
    /// The full path of <see cref="GetSimpleFullDestPath"/>, fixed when the queue first asks. Null when the file's folder, path or
    /// package leads out of the place that is meant for it, or onto a file of the update's own: such a file must fail, with <see cref="OutsideError"/>.
    /// </summary>
    protected internal string? Destination => (field ??= Locate() ?? "") is "" ? null : field;

    protected string OutsideError =>
        $"'{downloadFile?.NimBoFilePath}' of the package '{downloadFile?.GetClientPkgName()}' in '{downloadConfig.DownloadDestDir}' leads out of its folder or has a reserved name";

    public virtual float Percent() => _fPercent;

    public virtual float GetDownloadDuration() => _duration;

    public abstract bool isDone();

    /// <summary>Starts the download, also anew after a failure.</summary>
    public abstract void Boot();

    public virtual void ResetStatus() { }

    /// <summary>Nothing is written once this has returned.</summary>
    public abstract void Abort();

    public virtual void Check(float dt) { }

    /// <summary>Lets go of the transport.</summary>
    public abstract void Finish();

    public void MarkError(int errorCode, string errorString) => (_sErrorString, m_nErrorCode) = (errorString, errorCode);

    public string GetErrorString() => _sErrorString;

    public void ErrorString(string text) => Log.Error($"error {text}");

    /// <summary>Where the file goes, as the documents name it: unchecked.</summary>
    public string GetSimpleFullDestPath() => Path.Join(downloadConfig.DownloadDestDir, LocalName()).Replace('\\', '/');

    public void ConfirmCachedURL(string? url) =>
        m_sCachedURL = string.IsNullOrEmpty(url) ? "NOT_SET" : string.Join('_', url.Split(':', '/', '\\', '.'));

    public bool HasCachedFile(string? url)
    {
        ConfirmCachedURL(url);
        return File.Exists(m_sCachedURL);
    }

    public string GetCachedURL() => m_sCachedURL;

    /// <summary>The full path of a folder or package that a document names; null when it is outside the persistent folder.</summary>
    internal static string? PersistentFolder(string name) =>
        OutsideName.PathIn(Application.PersistentPath, OutsideName.From(Application.PersistentPath, name.Replace('\\', '/')));

    // The engine's clock: the application's stands at 0 until the update is over.
    protected void _MarkBoot() => _bootStart = Time.Now;

    protected void _MarkDone() => _duration = Time.Now - _bootStart;

    /// <summary>The address of the file below that of a server's folder.</summary>
    protected string AddressAt(string? serverPath) => (downloadFile is null ? rawUrl : Path.Join(serverPath, downloadFile.FileDestName)).Replace('\\', '/');

    string LocalName()
    {
        var name = (downloadFile?.FileDestName ?? rawUrl).Replace('\\', '/');
        // Without a scheme "/a/b" would pass for an address on some systems, and be decoded like one.
        if (Uri.TryCreate(name, UriKind.Absolute, out var address) && name.StartsWith(address.Scheme + "://", StringComparison.OrdinalIgnoreCase))
            name = address.LocalPath.Replace('\\', '/');
        name = downloadConfig.combineType switch
        {
            NimboPathCombineType._FILENAME_ONLY => Path.GetFileName(name),
            NimboPathCombineType._FILENAME_RECURSE => name,
            _ => "",
        };
        return name.StartsWith('/') ? name[1..] : name;
    }

    string? Locate()
    {
        if (PersistentFolder(downloadConfig.DownloadDestDir) is not { } folder) return null;
        var isRefused = downloadFile is { } file
            && (PersistentFolder(file.GetClientPkgName()) is null || OutsideName.FileIn(folder, file.NimBoFilePath?.Replace('\\', '/') ?? "") is null);
        return isRefused || OutsideName.FileIn(folder, LocalName()) is not { } path || IsReserved(path) ? null : path.Replace('\\', '/');
    }

    /// <summary>Partial files and the databases are overwritten and deleted without a look at the records.</summary>
    static bool IsReserved(string path) => path.EndsWith(EngineBufferDownloadHandler.TempEnding, StringComparison.Ordinal)
        || Path.GetRelativePath(Application.PersistentPath, path).StartsWith("_HU2_", StringComparison.Ordinal);
}
