using System;
using System.IO;
using System.Net;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Services;

/// <summary>One request to the local services and its answer, as far as that has come.</summary>
public sealed class Exchange
{
    readonly Stream _stream;

    internal Exchange(HttpRequest request, Stream stream, CancellationToken stop) => (Request, _stream, Stop) = (request, stream, stop);

    /// <summary>Such as "/a/Files/tables".</summary>
    public string Path => Request.Path;

    /// <summary>The requested range, such as "bytes=0-"; null without one.</summary>
    public string? Range => Request.Header("Range");

    /// <summary>0 as long as there is no answer.</summary>
    public int Status { get; private set; }

    /// <summary>Of the body. They are counted before they leave, so the count is never behind the client's.</summary>
    public long BytesSent { get; private set; }

    internal HttpRequest Request { get; }

    /// <summary>Cancelled when the services end.</summary>
    internal CancellationToken Stop { get; }

    public override string ToString() => $"{Path} {Range}: {Status}, {BytesSent} bytes";

    /// <summary>The whole answer at once.</summary>
    internal async Task Answer(int status, string text = "", string type = "application/json")
    {
        var body = Encoding.UTF8.GetBytes(text);
        await SendHead(status, body.Length, $"Content-Type: {type}; charset=utf-8\r\n");
        await Send(body);
    }

    internal ValueTask SendHead(int status, long length, string headers = "")
    {
        Status = status;
        var head = $"HTTP/1.1 {status} {(HttpStatusCode)status}\r\nContent-Length: {length}\r\nConnection: close\r\n{headers}\r\n";
        return _stream.WriteAsync(Encoding.ASCII.GetBytes(head), Stop);
    }

    internal ValueTask Send(ReadOnlyMemory<byte> bytes)
    {
        BytesSent += bytes.Length;
        return _stream.WriteAsync(bytes, Stop);
    }
}
