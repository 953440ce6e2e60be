using System;

namespace Engine;

/// <summary>Receives the response of a <see cref="WebRequest"/>. Every call is made on the main thread, at the start of a frame.</summary>
/// <param name="buffer">Each piece of the body is copied into this buffer.</param>
public abstract class DownloadHandler(byte[] buffer) : IDisposable
{
    internal byte[] Buffer { get; } = buffer;

    /// <summary>Called when status and headers have arrived, before the body. Return false to refuse the response.</summary>
    protected internal virtual bool ReceiveHead(WebRequest request) => true;

    /// <summary>Called only when the response has a Content-Length.</summary>
    protected internal virtual void ReceiveContentLength(long length) { }

    /// <summary>Return false to stop the transfer.</summary>
    protected internal abstract bool ReceiveData(byte[] data, int count);

    /// <summary>Called only after a whole body.</summary>
    protected internal virtual void CompleteContent() { }

    public virtual void Dispose() { }
}
