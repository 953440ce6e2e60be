using System;

namespace Veltra.Framework;

public sealed class FileReadResult
{
    public FileReadRequest? m_Request;
    public string? m_strContent;
    public byte[]? m_byteContent;
    public Exception? m_Error;

    /// <summary>True when the file was read, in spite of the name.</summary>
    public bool WithError() => m_Error is null;

    public string? GetStringContent() => m_strContent;

    public byte[]? GetByteContent() => m_byteContent;
}
