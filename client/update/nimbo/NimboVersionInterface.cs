namespace Nimbo;

/// <summary>Whoever decides what the bus downloads, and hears what became of it.</summary>
public interface NimboVersionInterface
{
    /// <summary>The file is downloaded, verified and, if packed, unpacked. Called on the worker thread.</summary>
    void OnLocalVersionConfirmed(NimboFileDownloader downloader);

    /// <summary>Called on the main thread when the download failed, on the worker thread when something after it did.</summary>
    void OnLocalVersionError(NimboFileDownloader downloader);

    /// <summary>Not called by the bus: the service itself knows when it has finished.</summary>
    void OnAllDone();

    /// <summary>A run begins. No report of an earlier one comes any more.</summary>
    void StartService();

    void StopService();

    /// <summary>Once in each tick of the bus, after its queues.</summary>
    void FrontedTickService();
}
