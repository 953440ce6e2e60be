/*
 * Drives one named clip on the source's clip player: OnStart resolves the row and starts the clip,
 * Tick takes the effect's length from it, and the finish test combines both until OnClear drops
 * the row.
 */
using Engine;

namespace KZ;

/// <summary>Plays a clip of the source's <see cref="ClipPlayer"/>. It ends when the clip has stopped and its length has passed.</summary>
public sealed class KZGameLegacyAnimEffect : KZGameEffect
{
    SDLegacyAnimEffect? _pEffect;

    /// <summary>The row's clip while it plays, else null.</summary>
    ClipState? PlayingClip =>
        _pEffect is not null && curLegacyAnim && curLegacyAnim[_pEffect.AnimName] is { IsPlaying: true } clip ? clip : null;

    public override void OnStart()
    {
        base.OnStart();
        _pEffect = Require(SDLegacyAnimEffect.GetElement(SDDataID));
        var source = RequireHolder(eContext?.source, "source");
        var clipName = _pEffect.AnimName;
        if (!curLegacyAnim || curLegacyAnim[clipName] is null)
            throw new EffectDataException($"{source.GetObjectForEF().Name} has no clip '{clipName}'");
        // The speed goes to all states of the player, so the clip started next already runs at the
        // row's speed.
        foreach (var state in curLegacyAnim.States) state.Speed = _pEffect.AnimSpeed;
        curLegacyAnim.Play(clipName);
        curLegacyAnim.Enabled = true;
        Name = $"{_pEffect.ID}_{clipName}";
        Logger.LogDetail("KZGameLegacyAnimationEffect");
    }

    public override void Tick(float dt)
    {
        base.Tick(dt);
        if (!curLegacyAnim) throw new HolderDestroyedException();
        if (Utils.IsFloatZero(m_fLength) && PlayingClip is { } clip) m_fLength = clip.Length;
    }

    /// <summary>
    /// A 2 s clip stopped after 1.5 s still holds the effect until 2 s have elapsed. With the
    /// player destroyed this stays false, and Tick throws instead.
    /// </summary>
    public override bool IsEffectFinished() => curLegacyAnim && PlayingClip is null && m_fElapsed >= m_fLength;

    public override bool HasTransformProperty() => true;

    public override float CurEffectPercent() => PlayingClip?.NormalizedTime ?? 0;

    public override void OnClear() => _pEffect = null;
}
