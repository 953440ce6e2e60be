using System;
using System.IO;
using System.Net;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Veltra.Framework;

/// <summary>HTTP downloads that are read piece by piece. A timeout cancels the token source that the caller passes.</summary>
static class StreamingGet
{
    /// <summary>The timeout for the response headers and for each piece, in milliseconds. Tests shorten it.</summary>
    internal static int LongestWait { get; set; } = 10_000;

    /// <summary>Returns as soon as the headers are there. Throws for a status of 400 or more, but see <paramref name="from"/>.</summary>
    /// <param name="from">
    /// Asks for the rest of the file from this byte on. The server may ignore it and send the whole. It answers 416 if the file ends there.
    /// </param>
    public static async Task<HttpResponseMessage> Open(string url, CancellationTokenSource stop, long? from = null, bool secureOnly = false)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        request.Options.Set(Http.SecureOnly, secureOnly);
        if (from is not null) request.Headers.Range = new(from, null);
        stop.CancelAfter(LongestWait);
        var response = await Http.Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop.Token);
        var hasNoRest = response.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable
            && from is not null && response.Content.Headers.ContentRange?.Length == from;
        return hasNoRest ? response : RequireSuccess(response);
    }

    public static HttpResponseMessage RequireSuccess(HttpResponseMessage response)
    {
        if ((int)response.StatusCode < 400) return response;
        response.Dispose();
        throw new HttpRequestException($"The server answered {(int)response.StatusCode}", null, response.StatusCode);
    }

    /// <summary>Reads to the end. Each piece is a new array.</summary>
    public static async ValueTask Read(Stream body, byte[] buffer, CancellationTokenSource stop, Action<byte[]> process)
    {
        while (true)
        {
            stop.CancelAfter(LongestWait);
            var count = await body.ReadAsync(buffer, stop.Token);
            if (count <= 0) return;
            process(buffer[..count]);
        }
    }
}
