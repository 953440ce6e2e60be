using System.Collections.Generic;

namespace KZ;

/// <summary>
/// The heroes that the scripts attached for a battle. While one is attached, the actor events of cutscenes go to its character.
/// </summary>
public sealed class KZGameAttachedCharacterMgr : SingletonPtr<KZGameAttachedCharacterMgr>
{
    /// <summary>In the order of attachment.</summary>
    public List<KZCharacterBase> AttachedCharacters { get; } = [];

    public void AddCharacter(KZCharacterBase character)
    {
        AttachedCharacters.Add(character);
        SetWorking(character, true);
    }

    public KZCharacterBase? GetCharacterByBattlePos(int pos) =>
        AttachedCharacters.Find(character => character && (int)character.runData.battleStandPos == pos);

    /// <summary>Hands the heroes back to the scripts.</summary>
    public void ClearAttach()
    {
        foreach (var character in AttachedCharacters)
        {
            if (!character) continue;
            character.DestroyPlayableGraph();
            SetWorking(character, false);
        }
        AttachedCharacters.Clear();
    }

    /// <summary>The events go either to the character or to the scripts' proxy on its object.</summary>
    static void SetWorking(KZCharacterBase character, bool isWorking)
    {
        character.SetReelEventWorking(isWorking);
        var proxy = character.Get<ReelAdaptorEventProxy>();
        if (proxy) proxy.SetIsWorking(!isWorking);
    }
}
