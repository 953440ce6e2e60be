/*
 * Measures a frame with 100 running effects, 50 of each kind, on one holder. The constructor sets
 * up the holder and its nodes, lengthens the particle template, starts the effects and takes 100
 * steps ahead of the measure. Step moves the holder and ticks the effects before the game itself.
 * Dispose checks that the effects were alive to the end, since a measure of ended ones would say
 * nothing.
 */
using System;
using Engine;
using KZ;

namespace Bench.entities;

/// <summary>A frame of the sample's own effects, without a display: half are marks that follow a node, half are particle effects.</summary>
public sealed class EffectMeasures : MeasuredClient
{
    const int Effects = 100;
    const float Frame = 1f / 30;

    sealed class Holder : KZBasicEntity
    {
        public override KZPrefabNodeBindingComponent? GetEFBindingNode() => Get<KZPrefabNodeBindingComponent>();
    }

    readonly Holder _holder;
    readonly KZGameCompositeEffect[] _playing = new KZGameCompositeEffect[Effects];

    public EffectMeasures() : base(_ => SampleFolder.Path, scene: "")
    {
        _holder = new SceneObject().Add<Holder>();
        var nodes = _holder.Object.Add<KZPrefabNodeBindingComponent>();
        // Both names lead to the holder's own transform, so moving the holder moves the nodes.
        nodes.nodeDic["root"] = nodes.nodeDic["chest"] = _holder.Transform;

        // An effect lasts as long as its template's root system, so this one outlasts the measure.
        var healing = (SceneObject)ResourcesLoad.LoadObject(SDParticleEffect.GetElement("Fx_Heal")!.ResPath)!;
        healing.Get<ParticleSystem>()!.Duration = float.MaxValue;
        var context = new KZGameEffectParameter(_holder, KZGameEffectHolderType._E_EF_HOLDER_SOURCE, _holder.instanceId);
        // Even numbers play the mark and odd ones the healing. The loop comes after the change of
        // the template's duration, which must be in place when the effects start.
        for (var i = 0; i < Effects; i++)
            _playing[i] = KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(i % 2 == 0 ? "Mark_Shield" : "Fx_Heal", context);
        for (var i = 0; i < 100; i++) Step();
    }

    [Measure("entities: step of 100 live effects, half of them following a node", TargetBytes = 0)]
    public void Step()
    {
        // Switches x between 0 and 1, so the marks have a new position to follow in every frame.
        _holder.Transform.Position = new(1 - _holder.Transform.Position.x, 0, 0);
        KZGameEffectMgr.getInstance.TickEffectInsts(Frame);
        KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(Frame);
        Game.Step(Frame);
    }

    public override void Dispose()
    {
        // Counted before the base class cleans up, and thrown only afterwards, so the cleanup is
        // done in either case.
        var allLive = Array.TrueForAll(_playing, composite => composite.EffectsCount == 1);
        base.Dispose();
        if (!allLive) throw new InvalidOperationException("Effects have ended during the measure");
    }
}
