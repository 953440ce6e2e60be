using System;
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Threading.Tasks;

namespace Services;

/// <summary>
/// The operator's own machines, as far as the SDK on the phone talks to them. Everybody is let in, and everything is free.
/// </summary>
public sealed class OperatorService
{
    static readonly OperatorAnswer s_ok = new(Outcome.Ok), s_cancelled = new(Outcome.Cancelled);

    readonly LocalServices _services;

    internal OperatorService(LocalServices services) => _services = services;

    /// <summary>What the clients have reported of their updates, each client's in its order.</summary>
    public ConcurrentQueue<UpdateEvent> Events { get; } = [];

    /// <summary>How long a request is held before the SDK is told to ask again. After more time it takes the service for dead.</summary>
    internal TimeSpan LongestHold { get; set; } = OperatorLink.UsualPatience / 4;

    internal async Task Answer(Exchange exchange, string call)
    {
        try
        {
            var answer = call switch
            {
                "init" => await Init(exchange),
                "login" => Login(Read<LoginRequest>(exchange)),
                "pay" => Pay(),
                "event" => Keep(Read<UpdateEvent[]>(exchange)),
                "package" => new(_services.Switches.Installed.Contains(Read<PackageRequest>(exchange).Name) ? Outcome.Ok : Outcome.Failed),
                _ => null,
            };
            await (answer is null ? exchange.Answer(404) : exchange.Answer(200, JsonSerializer.Serialize(answer, OperatorLink.Format)));
        }
        catch (JsonException) { await exchange.Answer(400); }
    }

    static T Read<T>(Exchange exchange) =>
        JsonSerializer.Deserialize<T>(exchange.Request.Body, OperatorLink.Format) ?? throw new JsonException();

    async Task<OperatorAnswer> Init(Exchange exchange)
    {
        try { await _services.Until(switches => !switches.InitNever, exchange.Stop).WaitAsync(LongestHold); }
        catch (TimeoutException) { return new(Outcome.AskAgain); }
        return _services.Switches.InitFails ? new(Outcome.Failed, "The operator doesn't know this game") : s_ok;
    }

    OperatorAnswer Login(LoginRequest request) => _services.Switches switch
    {
        { LoginFails: true } => new(Outcome.Failed, "The operator has refused this account"),
        { LoginCancels: true } => s_cancelled,
        _ => s_ok with { UserId = UserOf(request.DeviceId), Token = RandomNumberGenerator.GetHexString(32, lowercase: true) },
    };

    /// <summary>Nine digits that follow from the device, so that the service needn't store its users.</summary>
    static string UserOf(string deviceId) =>
        (100_000_000 + BinaryPrimitives.ReadUInt64BigEndian(SHA256.HashData(Encoding.UTF8.GetBytes(deviceId))) % 900_000_000).ToString();

    OperatorAnswer Pay() => _services.Switches.Pay switch
    {
        PayAnswer.Ok => s_ok,
        PayAnswer.Cancel => s_cancelled,
        PayAnswer.Fail => new(Outcome.Failed, "The payment was declined"),
        _ => new(Outcome.Unknown, "The store hasn't decided yet"),
    };

    OperatorAnswer Keep(UpdateEvent[] events)
    {
        foreach (var one in events) Events.Enqueue(one ?? throw new JsonException());
        return s_ok;
    }
}
