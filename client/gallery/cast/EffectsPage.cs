using System.Collections;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using static KZ.KZGameEffectHolderType;

namespace KZ;

/// <summary>The tab "Effects": a control for each row of SDEffectTrigger, which is played from a hero on a foe.</summary>
public sealed class EffectsPage : CastPage
{
    /// <summary>What the floating numbers show.</summary>
    const int Number = 24;

    const float LongestSeconds = 2;

    public int heroId, foeId;
    public Transform heroPlace = null!, foePlace = null!;
    public ButtonRows triggerButtons = null!;

    readonly Dictionary<string, KZGameCompositeEffect> _marks = [];
    KZCharacterBase _hero = null!, _foe = null!;

    protected override void Fill()
    {
        // Animator effects play states of the controller, which a character with a graph doesn't have.
        _hero = CreateHero(heroId, usesGraph: false)!;
        _hero.Transform.Position = heroPlace.Position;
        _foe = CreateFoe(foeId)!;
        _foe.Transform.Position = foePlace.Position;

        foreach (var control in triggerButtons.Fill([.. SDEffectTrigger.GetStrEleMap()!.Keys], IsMark))
        {
            if (IsMark(control.Name)) control.Get<Toggle>()!.Changed.Add(isOn => SwitchMark(control.Name, isOn));
            else control.Get<Button>()!.Clicked.Add(() => Run(PlayOnce(control.Name)));
        }
    }

    // An animator effect leaves its state playing, so the hero would stand frozen at its end.
    protected override void FrameStep()
    {
        if (_hero.CurAnimator!.GetState() is { Loops: false, NormalizedTime: >= 1 }) _hero.SetStateDirty();
    }

    /// <summary>A mark follows a node until it is ended.</summary>
    static bool IsMark(string trigger) =>
        SDDynamicEffect.GetElement(SDEffectTrigger.GetElement(trigger)!.DynamID)?.BindWay
            == (int)KZGameEffect.KZGameEffectBindType._E_EFFECT_BIND_UPDATE;

    /// <summary>A shot starts at its source, and a move takes it to the target.</summary>
    static bool IsShot(string trigger) =>
        !SDHelper.GetSDIsZeroString(SDParticleEffect.GetElement(SDEffectTrigger.GetElement(trigger)!.ParticleID)?.MoveAttrs);

    void SwitchMark(string trigger, bool isOn)
    {
        if (isOn) _marks[trigger] = Play(trigger);
        else _marks[trigger].NotifyEffectDone();
    }

    /// <summary>A part that loops, such as an idle state, plays until its owner ends it.</summary>
    IEnumerator PlayOnce(string trigger)
    {
        var playing = Play(trigger);
        yield return new Seconds(LongestSeconds);
        playing.NotifyEffectDone();
    }

    KZGameCompositeEffect Play(string trigger)
    {
        var holder = IsShot(trigger) ? _E_EF_HOLDER_SOURCE : _E_EF_HOLDER_TARGET;
        var context = new KZGameEffectParameter(_hero, holder, _hero.instanceId) { target = _foe };
        context.AddParam("hp", Number);
        context.AddParam("pressure", Number);
        return KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(trigger, context);
    }
}
