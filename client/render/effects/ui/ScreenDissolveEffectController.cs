using Engine;

namespace KZ;

/// <summary>Dissolves an image.</summary>
public sealed class ScreenDissolveEffectController : ImageValueController
{
    static readonly PropertyId s_transition = "_Transition";

    /// <summary>From 0, nothing is left, to 1, the whole image. A new value shows in the next frame.</summary>
    public float transition = 1;

    public void SetTransition(float t)
    {
        transition = t;
        Write(s_transition, t);
    }

    protected override void FrameStep() => Write(s_transition, transition);
}
