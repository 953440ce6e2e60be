using System;
using System.Net.Http;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Follows redirects. The runtime could too, but then the addresses on the way couldn't be checked.</summary>
sealed class Redirects(HttpMessageHandler inner) : DelegatingHandler(inner)
{
    const int Most = 20;

    static int s_unanswered;

    /// <summary>The number of requests that wait for their response headers. Every request of the process passes through here.</summary>
    public static int Unanswered => Volatile.Read(ref s_unanswered);

    protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken stop) =>
        SendAsync(request, stop).GetAwaiter().GetResult();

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
            if (secureOnly && !Http.IsSecure(address))
                throw new HttpRequestException($"Plain HTTP to {address.Host} needs the setting AllowPlainHttp");
            // A request that has used HTTPS is never redirected to plain HTTP.
            secureOnly |= address.Scheme == Uri.UriSchemeHttps;

            var answer = await base.SendAsync(request, stop).ConfigureAwait(false);
            if (hops == Most || Target(address, answer) is not { } target) return answer;
            var status = (int)answer.StatusCode;
            answer.Dispose();
            request.RequestUri = target;
            request.Headers.Authorization = null;
            var becomesGet = status == 303 ? request.Method != HttpMethod.Head : status < 303 && request.Method == HttpMethod.Post;
            if (!becomesGet) continue;
            request.Method = HttpMethod.Get;
            request.Content = null;
        }
    }

    /// <summary>Where a response redirects to; null unless it is a redirect to an HTTP or HTTPS address.</summary>
    static Uri? Target(Uri from, HttpResponseMessage answer)
    {
        var isRedirect = (int)answer.StatusCode is (>= 300 and <= 303) or 307 or 308;
        if (!isRedirect || answer.Headers.Location is not { } location) return null;
        return Uri.TryCreate(from, location, out var target) && target.Scheme is "http" or "https" ? target : null;
    }
}
