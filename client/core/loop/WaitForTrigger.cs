using Engine;

namespace Veltra.Framework;

/// <summary>Holds the routine that yields it until somebody has called <see cref="Trigger"/>, once and for all.</summary>
public sealed class WaitForTrigger : CustomWait
{
    bool _IsTrigger;

    public override bool KeepWaiting => !_IsTrigger;

    public void Trigger() => _IsTrigger = true;
}
