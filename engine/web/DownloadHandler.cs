using System;

namespace Engine;

/// <summary>Takes the answer of a <see cref="WebRequest"/>. Every call comes on the main thread, at the start of a frame.</summary>
/// <param name="buffer">In which the body arrives, piece by piece.</param>
public abstract class DownloadHandler(byte[] buffer) : IDisposable
{
    internal byte[] Buffer { get; } = buffer;

    /// <summary>Status and headers are there, no byte of the body yet. False refuses it.</summary>
    protected internal virtual bool ReceiveHead(WebRequest request) => true;

    /// <summary>Called only when the server has named a length.</summary>
    protected internal virtual void ReceiveContentLength(long length) { }

    /// <summary>False stops the transfer.</summary>
    protected internal abstract bool ReceiveData(byte[] data, int count);

    /// <summary>Called only after a whole body.</summary>
    protected internal virtual void CompleteContent() { }

    public virtual void Dispose() { }
}
