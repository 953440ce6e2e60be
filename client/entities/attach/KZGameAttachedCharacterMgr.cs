using System.Collections.Generic;

namespace KZ;

/// <summary>
/// The heroes that the scripts attached for a battle. While one is attached, the actor events of cutscenes go to its character.
/// </summary>
public sealed class KZGameAttachedCharacterMgr : SingletonPtr<KZGameAttachedCharacterMgr>
{
    /// <summary>In the order of attachment.</summary>
    public List<KZCharacterBase> AttachedCharacters { get; } = [];

    [Awaits("ReelAdaptorEventProxy", "when the character's object has one, call its SetIsWorking (false)")]
    public void AddCharacter(KZCharacterBase character)
    {
        AttachedCharacters.Add(character);
        character.SetReelEventWorking(true);
    }

    public KZCharacterBase? GetCharacterByBattlePos(int pos) =>
        AttachedCharacters.Find(character => character && (int)character.runData.battleStandPos == pos);

    /// <summary>Hands the heroes back to the scripts.</summary>
    [Awaits("ReelAdaptorEventProxy", "when a character's object has one, call its SetIsWorking (true)")]
    public void ClearAttach()
    {
        foreach (var character in AttachedCharacters)
        {
            if (!character) continue;
            character.DestroyPlayableGraph();
            character.SetReelEventWorking(false);
        }
        AttachedCharacters.Clear();
    }
}
