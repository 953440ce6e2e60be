namespace Nimbo;

/// <summary>The service that decides what the bus downloads, and receives the results.</summary>
public interface NimboVersionInterface
{
    /// <summary>The file is downloaded, verified and, if packed, unpacked. Called on the worker thread.</summary>
    void OnLocalVersionConfirmed(NimboFileDownloader downloader);

    /// <summary>Called on the main thread when the download failed, on the worker thread when verifying or unpacking did.</summary>
    void OnLocalVersionError(NimboFileDownloader downloader);

    /// <summary>Not called by the bus: the service itself knows when it has finished.</summary>
    void OnAllDone();

    /// <summary>Called when a run begins. No report of an earlier run arrives after this.</summary>
    void StartService();

    void StopService();

    /// <summary>Called once in each tick of the bus, after its queues.</summary>
    void FrontedTickService();
}
