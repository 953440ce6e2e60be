using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>What the events of a level share: drawing and granting what they give, and ending the run.</summary>
public static class KZLevelTriggerHelper
{
    static readonly WeightedPacks<SDDropPack> s_packs = new(static row => row.DropPackID, static row => row.Weight);

    static KZLevelTriggerHelper() => Game.Ended += s_packs.Clear;

    /// <summary>One row of each listed pack, drawn by weight. A pack that is listed twice is drawn twice.</summary>
    public static List<SDDropPack> RandomDropPackList(string packIds)
    {
        long before = KZElementRandom.mtRandom.Draws;
        var drawn = s_packs.Draw(SDDropPack.GetIntEleMap(), ConvertHelper.AToStrArray(packIds));
        if (drawn.Count > 0 && Log.Passes(LogKind.Log))
            Logger.LogLine($"Draw {before}: drops {packIds} give {string.Join(' ', drawn.Select(static row => row.SN))}");
        return drawn;
    }

    public static void ProcessGetDrop(List<SDDropPack> drops)
    {
        foreach (var drop in drops) ProcessGetItem((KZItem.Type)drop.ItemType, drop.ItemID, drop.Number);
    }

    /// <param name="itemId">Coins have none.</param>
    /// <param name="count">Coins can be taken away, too; the purse is never below 0.</param>
    public static void ProcessGetItem(KZItem.Type type, int itemId, int count)
    {
        switch (type)
        {
            case KZItem.Type.Rune:
                KZLocalData.bagCurrency.AddCoin(count);
                ShowGain(LocalizationHelper.GetLocalDict("_RUNE"), count, null);
                break;
            case KZItem.Type.Prop when SDItemProps.GetElement(itemId).OrLog(itemId) is { } prop:
                KZLocalData.bagItem.AddPropToBag(itemId, count);
                ShowGain(prop.Name, count, ItemIcon.Of(prop));
                break;
            case KZItem.Type.Equip when SDEquip.GetElement(itemId).OrLog(itemId) is { } equip:
                KZLocalData.bagItem.AddEquipToBag(itemId, count);
                ShowGain(equip.Name, count, ItemIcon.Of(equip));
                break;
            case not (KZItem.Type.Prop or KZItem.Type.Equip):
                Logger.LogErr($"There is no item type {type}");
                break;
        }
    }

    /// <summary>Ends the run: forgets its records and goes back to the login screen.</summary>
    public static void ProcessLevelOver()
    {
        KZLocalData.ClearAll();
        GameStateMgr.GoGameState(GameStateId.Login, withLoading: false);
    }

    /// <summary>Queues a notice of one line, in the template's colour unless there is another.</summary>
    internal static void ShowInfo(string text, Color? color = null) => UILevelEffect.PlayAsync(UILevelEffect.EffectType.Info, notice =>
    {
        if (color is { } given) notice.SetText(text, given);
        else notice.SetText(text);
    });

    /// <summary>Queues a notice with the icon and the count, or with the name when there is no icon.</summary>
    static void ShowGain(string name, int count, Sprite? icon)
    {
        if (!icon)
        {
            ShowInfo(string.Format(LocalizationHelper.GetLocalDict("_TRIGGER_GET"), name, count));
            return;
        }
        UILevelEffect.PlayAsync(UILevelEffect.EffectType.ImageInfo, notice =>
        {
            notice.SetImage(icon);
            notice.SetText($"×{count}");
        });
    }
}
