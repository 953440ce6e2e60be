using System;
using System.IO;
using System.Text;

namespace Engine;

/// <summary>Keeps the response body in memory, also the body of an HTTP error.</summary>
public class BufferHandler() : DownloadHandler(new byte[1 << 15])
{
    readonly MemoryStream _body = new();

    /// <summary>In bytes; a longer body is a failure.</summary>
    public int Limit { get; set; } = 64 << 20;

    public byte[] Bytes => _body.ToArray();

    /// <summary>Read as UTF-8, without a byte order mark.</summary>
    public string Text => TextAsset.Read(Received);

    protected ReadOnlySpan<byte> Received => _body.GetBuffer().AsSpan(0, (int)_body.Length);

    protected internal override bool ReceiveHead(WebRequest request)
    {
        _body.SetLength(0);
        return true;
    }

    protected internal override bool ReceiveData(byte[] data, int count)
    {
        if (_body.Length + count > Limit) return false;
        _body.Write(data, 0, count);
        return true;
    }
}
