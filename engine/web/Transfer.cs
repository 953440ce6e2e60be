using System;
using System.IO.Pipelines;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Fetches one answer on pool threads, a little ahead of whoever reads it.</summary>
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

    /// <summary>Has an end also when the transfer broke off; <see cref="Fault"/> tells.</summary>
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
            // The head stays readable, so only the body is let go of.
            using var body = await (await Head).Content.ReadAsStreamAsync(_stop.Token);
            await body.CopyToAsync(_pipe.Writer, _stop.Token);
        }
        catch (Exception e) { Fault = e; }
        // Not with the fault: that would keep the reader from the bytes that did come.
        _pipe.Writer.Complete();
    }
}
