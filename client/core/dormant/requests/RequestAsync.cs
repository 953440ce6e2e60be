using Engine;

namespace Veltra.Framework;

/// <summary>Suspends the routine that yields it until a request is done or cancelled.</summary>
public sealed class RequestAsync(Request? req) : CustomWait
{
    public Request? Req { get; set; } = req;

    public override bool KeepWaiting => Req is { IsDone: false, IsCancel: false };
}
