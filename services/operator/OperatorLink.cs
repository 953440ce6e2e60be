using System;
using System.Linq;
using System.Net.Http;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading;
using System.Threading.Channels;
using System.Threading.Tasks;
using Engine;

namespace Services;

/// <summary>
/// A phone's line to the operator service. Whatever goes wrong with a request is returned as a failed answer that tells why.
/// </summary>
sealed class OperatorLink : IDisposable
{
    public static readonly TimeSpan UsualPatience = TimeSpan.FromSeconds(10);

    /// <summary>A request that is still pending is sent again after this time at the earliest.</summary>
    static readonly TimeSpan s_pause = TimeSpan.FromSeconds(1);

    public static readonly JsonSerializerOptions Format = new(JsonSerializerDefaults.Web)
    {
        Converters = { new JsonStringEnumConverter(allowIntegerValues: false) },
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    readonly string _address;
    readonly CancellationTokenSource _stop = new();
    readonly Channel<UpdateEvent> _events = Channel.CreateUnbounded<UpdateEvent>();

    public OperatorLink(string address)
    {
        _address = address.TrimEnd('/') + "/operator/";
        Task.Run(SendEvents);
    }

    /// <summary>How long one request may take.</summary>
    public TimeSpan Patience { get; set; } = UsualPatience;

    /// <summary>Completes when the answer to the last request of an SDK has been handed to the Java thread.</summary>
    public Task LastAnswer { get; set; } = Task.CompletedTask;

    /// <summary>Does nothing on the caller's thread, which is the game's.</summary>
    public Task<OperatorAnswer> Ask(string call, object request) => Task.Run(async () =>
    {
        try
        {
            while (true)
            {
                // Runs beside the request, so that one which the service has held for that long is repeated at once.
                var pause = Task.Delay(s_pause, _stop.Token);
                if (await Post(_address + call, request) is { Outcome: not Outcome.AskAgain } answer) return answer;
                await pause;
            }
        }
        catch (Exception e)
        {
            var reason = e is OperationCanceledException ? $"no answer within {Patience.TotalSeconds} s" : e.Message;
            return new OperatorAnswer(Outcome.Failed, $"The operator service at {Http.Shown(_address)} can't be asked: {reason}");
        }
    });

    /// <summary>Events that can't be delivered are lost; nothing of the game waits for them.</summary>
    public void Report(UpdateEvent what) => _events.Writer.TryWrite(what);

    public void Dispose()
    {
        _events.Writer.TryComplete();
        _stop.Cancel();
    }

    async Task<OperatorAnswer> Post(string address, object request)
    {
        if (new Uri(address) is not { Scheme: "http" or "https" } uri)
            throw new HttpRequestException("the setting OperatorService holds no web address");
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token);
        limit.CancelAfter(Patience);
        using var message = new HttpRequestMessage(HttpMethod.Post, uri);
        message.Content = new StringContent(JsonSerializer.Serialize(request, Format), Encoding.UTF8, "application/json");
        message.Options.Set(Http.SecureOnly, true);
        using var response = await Http.Client.SendAsync(message, limit.Token);
        var text = await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync(limit.Token);
        return JsonSerializer.Deserialize<OperatorAnswer>(text, Format) ?? throw new JsonException("its answer is empty");
    }

    /// <summary>One request at a time keeps the order. It takes all that waits, since an update reports each of its files.</summary>
    async Task SendEvents()
    {
        var waiting = _events.Reader;
        while (await waiting.WaitToReadAsync())
            await Ask("event", await waiting.ReadAllAsync().Take(waiting.Count).ToArrayAsync());
    }
}
