/*
 * Turns a trigger row into the parts of one composite effect. AddEffect goes through the row's
 * pairs of id and delay: a part without a delay goes straight to CreatePart, and the others wait
 * as commands in one list until OnTickPlayer finds them due and passes them to the same method. A
 * waiting command retains its composite, which keeps the effect manager from removing it while it
 * has no parts yet. Code that takes a command off the list must therefore also call its OnDestroy.
 */
using System;
using System.Collections.Generic;
using Engine;
using static KZ.KZGameEffectTriggerPlayer.EnumEffectTriggerType;

namespace KZ;

/// <summary>Plays the rows of <see cref="SDEffectTrigger"/>: creates their parts at once, or from its tick after their delay.</summary>
public sealed class KZGameEffectTriggerPlayer : SingletonPtr<KZGameEffectTriggerPlayer>
{
    public enum EnumEffectTriggerType
    {
        _ANIMATOR_EFFECT = 0,
        _LEGACY_ANIM_EFFECT = 1,
        _PARTICLE_EFFECT = 2,
        _AUDIO_EFFECT = 3,
        _CAMERA_EFFECT = 4,
        _OPRATE_EFFECT = 5,
        _DYNAMIC_EFFECT = 6,
    }

    /// <summary>A part that waits for its delay. It retains its composite until it has fired.</summary>
    public sealed class EffectTriggerCmd
    {
        public KZGameEffectParameter? context;
        public KZGameCompositeEffect? effectInst;
        public string sResId = "";
        public EnumEffectTriggerType CmdType;

        /// <summary>In seconds of <see cref="AppHelper.time"/>, from the command's creation.</summary>
        public float delay;

        /// <summary>
        /// Read when the command is constructed, so the delay runs from then and not from the first
        /// tick that sees it.
        /// </summary>
        readonly float _start = AppHelper.time;

        /// <summary>
        /// A command made at 10 with a delay of 0.25 fires in the first tick at 10.25 or later.
        /// </summary>
        public bool CouldFire() => delay <= AppHelper.time - _start;

        /// <summary>
        /// Gives back the retain taken in AddCmd. Clearing the composite makes a second call
        /// harmless to its count.
        /// </summary>
        public void OnDestroy()
        {
            context = null;
            effectInst?.ReleaseRef();
            effectInst = null;
        }
    }

    readonly List<EffectTriggerCmd> _mWaitCmd = [];

    /// <summary>An id without a row is logged, and an empty composite is returned.</summary>
    public KZGameCompositeEffect PlayEffectTrigger(string etId, KZGameEffectParameter? parameter)
    {
        var row = SDEffectTrigger.GetElement(etId).OrLog(etId);
        // The constructor registers the composite with the effect manager. The trigger id has to
        // be set before parts are added, because the composite copies it to each part as it joins.
        var composite = new KZGameCompositeEffect { EffectTriggerId = etId };
        if (row is not null) AddEffect(row, parameter, composite);
        return composite;
    }

    /// <summary>Creates or queues the parts of the row. Its audio columns play nothing.</summary>
    public void AddEffect(SDEffectTrigger sd, KZGameEffectParameter? parameter, KZGameCompositeEffect ins)
    {
        // Parts without a delay join the composite in the order of these calls, and it ticks them
        // in that order.
        Add(_OPRATE_EFFECT, sd.OpID, sd.OpDelay);
        Add(_ANIMATOR_EFFECT, sd.AnimatorID, sd.AnimatorDelay);
        Add(_LEGACY_ANIM_EFFECT, sd.LegacyAnimID, sd.LegacyAnimDelay);
        Add(_PARTICLE_EFFECT, sd.ParticleID, sd.ParticleDelay);
        Add(_CAMERA_EFFECT, sd.CameraID, sd.CameraDelay);
        Add(_DYNAMIC_EFFECT, sd.DynamID, sd.DynamDelay);

        void Add(EnumEffectTriggerType type, string resId, int delayMs)
        {
            if (SDHelper.GetSDIsZeroString(resId)) return;
            // A delay of zero or less creates the part within this call.
            if (delayMs > 0) AddEffectCmd(resId, delayMs, type, parameter, ins);
            else CreatePart(type, resId, parameter, ins);
        }
    }

    public bool AddEffectCmd(
        string resId, float delayMs, EnumEffectTriggerType type, KZGameEffectParameter? parameter, KZGameCompositeEffect ins)
    {
        // The delay comes in milliseconds and is kept in seconds: 250 becomes 0.25.
        AddCmd(new EffectTriggerCmd { sResId = resId, delay = delayMs / 1000, CmdType = type }, parameter, ins);
        return true;
    }

    public void AddCmd(EffectTriggerCmd cmd, KZGameEffectParameter? parameter, KZGameCompositeEffect ins)
    {
        cmd.context = parameter;
        cmd.effectInst = ins;
        // Paired with the release in OnDestroy. Without it, the manager's next tick could drop a
        // composite whose parts are all delayed, and they would then join one that nobody ticks.
        ins.RetainRef();
        _mWaitCmd.Add(cmd);
    }

    /// <summary>Fires the commands that are due, in the order in which they were queued.</summary>
    public void OnTickPlayer(float dt)
    {
        for (var i = 0; i < _mWaitCmd.Count; i++)
        {
            var cmd = _mWaitCmd[i];
            if (!cmd.CouldFire()) continue;
            // Stepping back keeps the next command from being skipped: when the one at 1 is
            // removed, the one from 2 moves to 1 and is visited next.
            _mWaitCmd.RemoveAt(i--);
            CreatePart(cmd.CmdType, cmd.sResId, cmd.context, cmd.effectInst!);
            // Comes after CreatePart, since it clears the context and the composite. The new part
            // has also joined by the time the retain is given back, so the composite doesn't look
            // finished in between.
            cmd.OnDestroy();
        }
    }

    /// <summary>Forgets the delayed parts of all other effects.</summary>
    internal void DropAllBut(HashSet<KZGameCompositeEffect> kept)
    {
        // Runs backwards so that a removal shifts just the commands already checked.
        for (var i = _mWaitCmd.Count - 1; i >= 0; i--)
        {
            if (kept.Contains(_mWaitCmd[i].effectInst!)) continue;
            _mWaitCmd[i].OnDestroy();
            _mWaitCmd.RemoveAt(i);
        }
    }

    public KZGameEffect PlayOperateEffect() => Create<KZGameOperateEffect>();

    public KZGameEffect PlayAnimatorEffect(KZGameEffectParameter? parameter)
    {
        var source = parameter?.source;
        // A source that is null or destroyed gives no animator, but the part is still created.
        var animator = EngineObject.Exists(source) ? source.GetEFAnimator() : null;
        var effect = Create<KZGameAnimatorEffect>();
        effect.curAnimator = animator;
        return effect;
    }

    public KZGameEffect PlayLegacyAnimEffect(KZGameEffectParameter? parameter)
    {
        var source = parameter?.source;
        var player = EngineObject.Exists(source) ? source.GetEFAnimation() : null;
        // Changes the source's own player, and nothing here sets it back.
        if (player) player.PlayAutomatically = false;
        var effect = Create<KZGameLegacyAnimEffect>();
        effect.curLegacyAnim = player;
        return effect;
    }

    public KZGameEffect PlayParticleEffect() => Create<KZGameParticleEffect>();

    public KZGameEffect? PlayAudioEffect() => null;

    public KZGameEffect PlayCameraEffect() => Create<KZGameCameraEffect>();

    public KZGameEffect PlayDynamicEffect() => Create<KZGameDynamicEffect>();

    /// <summary>
    /// Each part gets its own new object below the manager's root, so it can be destroyed without
    /// touching the others.
    /// </summary>
    static TEffect Create<TEffect>() where TEffect : KZGameEffect, new() => KZGameEffectMgr.getInstance.CreateEffectObj().Add<TEffect>();

    /// <summary>Never throws, so that one bad part stops no other.</summary>
    void CreatePart(EnumEffectTriggerType type, string resId, KZGameEffectParameter? parameter, KZGameCompositeEffect composite)
    {
        try
        {
            var part = type switch
            {
                _OPRATE_EFFECT => PlayOperateEffect(),
                _ANIMATOR_EFFECT => PlayAnimatorEffect(parameter),
                _LEGACY_ANIM_EFFECT => PlayLegacyAnimEffect(parameter),
                _PARTICLE_EFFECT => PlayParticleEffect(),
                _AUDIO_EFFECT => PlayAudioEffect(),
                _CAMERA_EFFECT => PlayCameraEffect(),
                _DYNAMIC_EFFECT => PlayDynamicEffect(),
                _ => null,
            };
            // Audio and unknown types give null and add nothing to the composite.
            if (!part) return;
            part.SDDataID = resId;
            composite.AddEffect(part, parameter);
        }
        catch (Exception e) { Log.Exception(e, $"Effect {resId} of trigger {composite.EffectTriggerId}"); }
    }
}
