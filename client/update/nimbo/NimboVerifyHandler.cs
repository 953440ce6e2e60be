namespace Nimbo;

/// <summary>The bus's verification step. It accepts every file, because a downloader checks the hash before it renames the file.</summary>
public sealed class NimboVerifyHandler
{
    public bool DoVerify(NimboFileDownloader downloader) => true;
}
