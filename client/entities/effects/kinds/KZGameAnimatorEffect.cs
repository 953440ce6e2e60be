using System;
using Engine;

namespace KZ;

/// <summary>
/// Plays a state of the source's animator, and fades to the row's reset state when it ends. A looping state plays until the effect is
/// expired. Any other ends the effect as soon as it shows, so a row that wants it played out names it as its reset state too.
/// </summary>
public sealed class KZGameAnimatorEffect : KZGameEffect
{
    /// <summary>The length of the fade to the reset state, as a share of the current state's length.</summary>
    const float ResetFade = 0.1f;

    SDAnimatorEffect? _pEffect;

    public string DebugAnimatorName { get; private set; } = "";

    /// <summary>The animator's current state on layer 0 when that is the row's, else null.</summary>
    LayerState? OwnState
    {
        get
        {
            if (_pEffect is null || !curAnimator) return null;
            var state = curAnimator.GetState();
            return state.Is(_pEffect.AnimStateName) ? state : null;
        }
    }

    public override void OnStart()
    {
        base.OnStart();
        _pEffect = Require(SDAnimatorEffect.GetElement(SDDataID));
        var source = RequireHolder(eContext?.source, "source");
        var state = _pEffect.AnimStateName;
        if (!curAnimator || !curAnimator.HasState(state))
            throw new EffectDataException($"{source.GetObjectForEF().Name} has no animator state '{state}'");
        curAnimator.Play(state);
        Logger.LogDetail("KZGameAnimatorEffect");
        DebugAnimatorName = state;
        Name = $"{_pEffect.ID}_{state}";
    }

    public override void Tick(float dt)
    {
        base.Tick(dt);
        if (!curAnimator) throw new HolderDestroyedException();
        if (Utils.IsFloatZero(m_fLength)) m_fLength = curAnimator.GetState().Length;
    }

    public override bool IsEffectFinished() => OwnState is { Loops: false, NormalizedTime: >= 0 };

    public override bool IsEffectLoop() => OwnState is { Loops: true };

    public override float CurEffectPercent() => OwnState is { } state ? MathF.Max(ElapsedShare, state.NormalizedTime) : 0;

    public override void OnFinished()
    {
        var reset = _pEffect?.AnimStateResetName;
        if (curAnimator && !SDHelper.GetSDIsZeroString(reset)) curAnimator.CrossFadeByShare(reset, ResetFade);
        Logger.LogDetail("KZGameAnimatorEffect is Finished");
        _pEffect = null;
    }
}
