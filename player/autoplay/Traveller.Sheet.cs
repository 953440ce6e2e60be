using System;
using System.Linq;
using Engine;
using KZ;

namespace Player;

// What the party wears and has learned.
public sealed partial class Traveller
{
    /// <summary>What it keeps for the next trader when it pays for domains.</summary>
    const int Savings = 70;

    /// <summary>The coins and pieces with which it last looked at the sheet.</summary>
    string _belongings = "";

    /// <summary>Wears what fits an empty place and unlocks what can be paid. False when there is nothing to do.</summary>
    bool Prepare()
    {
        var pieces = KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.Equip);
        string belongings = $"{KZLocalData.bagCurrency.lCoin} {string.Join(' ', pieces.Select(static piece => piece.ID))}";
        if (belongings == _belongings) return false;
        _belongings = belongings;

        var party = KZDataModelMgr.getInstance.CharacterModel.matesList;
        for (int i = 0; i < party.Count; i++)
        {
            var data = party[i].runtimeData;
            var piece = pieces.Find(piece => SDEquip.GetElement(piece.ID) is { } row
                && data.EquipDict.Keys.All(worn => SDEquip.GetElement(worn)?.Part != row.Part));
            if (piece is not null) return Wear(piece, i);
        }
        for (int i = 0; i < party.Count; i++)
            if (PickDomain(party[i]) is >= 0 and var domain) return Unlock(domain, i);
        return false;
    }

    bool Wear(KZItem piece, int member)
    {
        if (!OpenSheet("Frame/Bag", member)) return false;
        var cell = Array.Find(SceneObject.FindAll<UIItemCell>(), cell => cell.data is KZItem item && item.ID == piece.ID && !item.bOnBody);
        return cell && Tap(cell) && Pause() && Tap("Answers/Use") && Pause() && CloseSheet();
    }

    bool Unlock(int domain, int member) =>
        OpenSheet("Frame/Domains", member) && Tap($"Domains/{domain + 1}") && Pause() && Tap("Unlock") && Pause() && Pause() && CloseSheet();

    /// <summary>The place on the member's page of a domain that can be unlocked and paid; -1 without one.</summary>
    static int PickDomain(KZCharacterData member)
    {
        string page = ConvertHelper.AToStrArray(SDCharacter.GetElement(member.iCharacterID)!.Domains) is [var first, ..] ? first : "";
        string[] domains = ConvertHelper.AToStrArray(SDDomainPage.GetElement(page)?.DomainList ?? "");
        return Array.FindIndex(domains, id => SDDomain.GetElement(id) is { } row
            && row.Value + Savings <= KZLocalData.bagCurrency.lCoin && UICharacterDomain.CanUnlock(member.runtimeData, row));
    }

    bool OpenSheet(string button, int member) => Tap(button) && Pause() && Tap($"Head{member + 1}") && Pause();

    bool CloseSheet() => Tap("Card/Close");

    bool Pause()
    {
        Wait(0.8f);
        return true;
    }
}
