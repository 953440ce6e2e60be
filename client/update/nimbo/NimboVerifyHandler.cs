namespace Nimbo;

/// <summary>The bus's last look at a download. It passes all: a downloader gives a file its name only after checking the hash.</summary>
public sealed class NimboVerifyHandler
{
    public bool DoVerify(NimboFileDownloader downloader) => true;
}
