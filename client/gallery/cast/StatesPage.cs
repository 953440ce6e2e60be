/*
 * Puts a hero, a foe and a boss on three cards and turns the messages of the page's controls into
 * calls on them. Hit, Shield, Heal and Kill go through ForLiving and pass over the dead, while
 * Revive reaches only the dead. Fade and Highlight touch the pair in any state, and Change
 * concerns the boss alone. Fill must have run first, since it gives the cards their characters.
 */
using System;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>The tab "States": a hero and a foe who both get what a button does, and a boss who changes his model.</summary>
public sealed class StatesPage : CastPage
{
    const string HighlightPath = "BundleResources/Camera/KZStencilManager.prefab";
    const int Damage = 24, Healing = 30, ShieldPoints = 30;
    const float FadedOpacity = 0.5f;

    public int heroId, foeId, bossId, changedBossId;
    public StatesCard heroCard = null!, foeCard = null!, bossCard = null!;

    KZStencilManager _highlight = null!;

    StatesCard[] Pair => [heroCard, foeCard];

    protected override void Fill()
    {
        heroCard.Show(CreateHero(heroId)!);
        foeCard.Show(CreateFoe(foeId)!);
        bossCard.Show(CreateFoe(bossId)!);
        _highlight = ResourcesLoad.LoadInstantiate(HighlightPath)!.Get<KZStencilManager>()!;
        _highlight.SetCamera(Camera.Main);
    }

    [Message] void Hit() => ForLiving(card => card.Hurt(Damage));

    [Message] void Shield() => ForLiving(card => card.Character.runData.AddBlock(ShieldPoints));

    [Message] void Heal() => ForLiving(card => card.Heal(Healing));

    [Message]
    void Kill() => ForLiving(card =>
    {
        // The shield goes first, so that none is left to set against a blow that is exactly as
        // large as the remaining HP.
        card.Character.runData.ClearBlock();
        card.Hurt(card.Character.runData.iCurHp);
    });

    [Message]
    void Revive()
    {
        // Each card is judged by itself: if only the foe is dead, the hero keeps his HP and state.
        foreach (var card in Pair.Where(card => card.Character.IsDeadState())) card.Revive();
    }

    [Message]
    void Fade(bool isOn)
    {
        foreach (var card in Pair) card.Character.GetShaderFinderComponent()!.SetTransparency(isOn ? FadedOpacity : 1);
    }

    /// <summary>
    /// Switching off passes an empty list, which leaves no character to highlight.
    /// </summary>
    [Message]
    void Highlight(bool isOn) => _highlight.SetHighlightCharacter(isOn ? [.. Pair.Select(card => card.Character.Object)] : []);

    [Message]
    void Change()
    {
        // Reads the row that the boss has now instead of keeping a flag, so repeated calls go back
        // and forth between the two ids.
        bool isChanged = bossCard.Character.runData.sdCharacter!.ID == changedBossId;
        bossCard.Change(SDCharacter.GetElement(isChanged ? bossId : changedBossId)!);
    }

    void ForLiving(Action<StatesCard> act)
    {
        foreach (var card in Pair.Where(card => !card.Character.IsDeadState())) act(card);
    }
}
