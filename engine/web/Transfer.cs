using System;
using System.IO.Pipelines;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Downloads one response on pool threads into a pipe, at most <see cref="MostAhead"/> bytes ahead of its reader.</summary>
sealed class Transfer
{
    const int MostAhead = 8 << 20;

    readonly Pipe _pipe = new(new(pauseWriterThreshold: MostAhead, resumeWriterThreshold: MostAhead, minimumSegmentSize: 1 << 16));
    readonly CancellationTokenSource _stop = new();

    public Transfer(HttpRequestMessage message)
    {
        Head = Task.Run(() => Http.Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _stop.Token));
        Task.Run(ReadBody);
    }

    public Task<HttpResponseMessage> Head { get; }

    /// <summary>Completes normally also when the transfer broke off; check <see cref="Fault"/>.</summary>
    public PipeReader Body => _pipe.Reader;

    public Exception? Fault { get; private set; }

    public void Stop()
    {
        _stop.CancelAsync();
        _pipe.Reader.Complete();
    }

    async Task ReadBody()
    {
        try
        {
            // Only the body is disposed, so that the headers stay readable.
            using var body = await (await Head).Content.ReadAsStreamAsync(_stop.Token);
            await body.CopyToAsync(_pipe.Writer, _stop.Token);
        }
        catch (Exception e) { Fault = e; }
        // Completed without the exception, which would hide the bytes that did arrive from the reader.
        _pipe.Writer.Complete();
    }
}
