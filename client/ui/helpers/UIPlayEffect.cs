using System.Collections.Generic;
using Engine;
using Engine.Pointers;

namespace KZ;

/// <summary>Switches effects on for a while when its object is clicked or enabled.</summary>
public sealed class UIPlayEffect : ScriptComponent, IPointerClick
{
    public enum PlaySoundPhase { Click, Enable }

    public SceneObject? EffectObject;
    public List<SceneObject?> EffectObjectList = [];

    /// <summary>Seconds until they are switched off; with 0 they stay on.</summary>
    public float Duration;

    public PlaySoundPhase PlayPhase;

    /// <summary>Switches them off with this component.</summary>
    public bool DisableOnClose;

    public void OnPointerClick(PointerData data)
    {
        if (PlayPhase == PlaySoundPhase.Click && data.Button == KeyCode.MouseLeft) PlayEffect();
    }

    /// <summary>Restarts the effects.</summary>
    [Message]
    public void PlayEffect()
    {
        ActiveEffect(false);
        ActiveEffect(true);
    }

    [Message]
    public void ActiveEffect(bool isActive)
    {
        CancelLater(SwitchOff);
        if (EffectObject) EffectObject.SetActive(isActive);
        foreach (var effect in EffectObjectList)
            if (effect) effect.SetActive(isActive);
        if (isActive && Duration > 0) CallLater(SwitchOff, Duration);
    }

    protected override void CreateStep() => ActiveEffect(false);

    protected override void EnableStep()
    {
        if (PlayPhase == PlaySoundPhase.Enable) PlayEffect();
    }

    protected override void DisableStep()
    {
        if (DisableOnClose) ActiveEffect(false);
    }

    void SwitchOff() => ActiveEffect(false);
}
