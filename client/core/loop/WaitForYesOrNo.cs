using Engine;

namespace Veltra.Framework;

/// <summary>Suspends the routine that yields it until it is answered with <see cref="YesOrNo"/>.</summary>
public sealed class WaitForYesOrNo : CustomWait
{
    bool _IsAnswer;
    bool _Yes;

    public override bool KeepWaiting => !_IsAnswer;

    public bool IsYes => _Yes;

    public void YesOrNo(bool yes)
    {
        _Yes = yes;
        _IsAnswer = true;
    }
}
