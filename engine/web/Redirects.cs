using System;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Follows servers that send a request on. The runtime would too, but without showing the addresses on the way.</summary>
sealed class Redirects(HttpMessageHandler inner) : DelegatingHandler(inner)
{
    const int Most = 20;

    static int s_unanswered;

    /// <summary>Every request of the process passes here.</summary>
    public static int Unanswered => Volatile.Read(ref s_unanswered);

    protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken stop) => SendAsync(request, stop).GetAwaiter().GetResult();

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        Interlocked.Increment(ref s_unanswered);
        try { return await Follow(request, stop).ConfigureAwait(false); }
        finally { Interlocked.Decrement(ref s_unanswered); }
    }

    async Task<HttpResponseMessage> Follow(HttpRequestMessage request, CancellationToken stop)
    {
        request.Options.TryGetValue(Http.SecureOnly, out var secureOnly);
        for (var hops = 0; ; hops++)
        {
            var address = request.RequestUri!;
            if (secureOnly && !Http.IsSecure(address)) throw new HttpRequestException($"Plain HTTP to {address.Host} needs the setting AllowPlainHttp");
            // What has been secure once stays so.
            secureOnly |= address.Scheme == Uri.UriSchemeHttps;

            var answer = await base.SendAsync(request, stop).ConfigureAwait(false);
            if (hops == Most || Target(address, answer) is not { } target) return answer;
            var status = (int)answer.StatusCode;
            answer.Dispose();
            request.RequestUri = target;
            request.Headers.Authorization = null;
            if (status == 303 ? request.Method != HttpMethod.Head : status < 303 && request.Method == HttpMethod.Post)
                (request.Method, request.Content) = (HttpMethod.Get, null);
        }
    }

    static Uri? Target(Uri from, HttpResponseMessage answer) =>
        (int)answer.StatusCode is >= 300 and <= 303 or 307 or 308 && answer.Headers.Location is { } location
        && Uri.TryCreate(from, location, out var target) && target.Scheme is "http" or "https" ? target : null;
}
