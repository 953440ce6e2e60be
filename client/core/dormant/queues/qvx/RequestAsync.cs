using Engine;

namespace Qvx;

/// <summary>Suspends the routine that yields it until a request is done or cancelled.</summary>
public sealed class RequestAsync<Key>(Request<Key>? req) : CustomWait where Key : notnull
{
    public Request<Key>? Req { get; set; } = req;

    public override bool KeepWaiting => Req is { IsDone: false, IsCancel: false };
}
