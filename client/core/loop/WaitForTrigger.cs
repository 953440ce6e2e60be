using Engine;

namespace Veltra.Framework;

/// <summary>Suspends the routine that yields it until <see cref="Trigger"/> is called. It can't be reset.</summary>
public sealed class WaitForTrigger : CustomWait
{
    bool _IsTrigger;

    public override bool KeepWaiting => !_IsTrigger;

    public void Trigger() => _IsTrigger = true;
}
