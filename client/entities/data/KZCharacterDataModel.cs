using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>
/// The party: loaded from the local save, or else put together from SDMate. Members without a character row are left out.
/// </summary>
public sealed class KZCharacterDataModel : IDataModel
{
    /// <summary>Suppresses saving, which would write half a party.</summary>
    bool bIsBusyLoading;

    public List<KZCharacterData> matesList { get; } = [];

    public override void OnInitData()
    {
        bIsBusyLoading = true;
        LoadFromLocalSaveData();
        if (matesList.Count == 0) FirstTimeInitCharacterList();
        bIsBusyLoading = false;
    }

    /// <summary>The new member stands behind all others. Doesn't save.</summary>
    public void AddCharacter(SDCharacter? character)
    {
        if (character is null) return;
        int lastPos = matesList.Select(member => member.iPos).Append(0).Max();
        AddNewMember(character.ID, lastPos + 1, isMainHero: false);
    }

    public int GetCharacterCount() => matesList.Count;

    public KZCharacterData? GetCharacterByChId(int id) => matesList.Find(member => member.iCharacterID == id);

    public KZCharacterData? GetMainHeroData() => matesList.Find(member => member.isMainHero);

    public KZCharacterData? GetHeroByBattlePos(int battlePos) => matesList.Find(member => member.iPos == battlePos);

    /// <summary>Saves the party.</summary>
    public void NotifyDataChange()
    {
        if (!bIsBusyLoading) KZLocalData.characters.NewSetAttr(this);
    }

    void LoadFromLocalSaveData()
    {
        foreach (var role in KZLocalData.characters.charMaps.Values)
        {
            var member = new KZCharacterData(role.sdCharacterID, role.iPos, role.nInstId, role.isMainHero);
            if (member.LoadFromLocalData(role)) matesList.Add(member);
        }
    }

    void FirstTimeInitCharacterList()
    {
        if (SDMate.GetIntEleMap() is not { } mates) return;
        foreach (var mate in mates.Values.Cast<SDMate>().Where(mate => mate.CharacterID > 0))
            AddNewMember(mate.CharacterID, mate.MatePos - 1, isMainHero: matesList.Count == 0);
    }

    void AddNewMember(int characterId, int pos, bool isMainHero)
    {
        var member = new KZCharacterData(characterId, pos, Utils.GenerateNextID(), isMainHero);
        if (member.LoadFromVirginalSD()) matesList.Add(member);
    }
}
