/*
 * Opens a trade view on an offer that is drawn at the first visit and then kept in a static
 * dictionary under the element's id. Closing the view completes the step with the trade's next
 * event, while a purchase does so with the goods' own. The end of the game clears both the offers
 * and the weighted packs.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>Offers goods. Each is drawn from a pack, and an element keeps its offer until the journey ends.</summary>
public sealed class KZLevelTrade : KZLevelEventBase
{
    const int iCargoNum = 6;

    /// <summary>The offers by the id of their element.</summary>
    static readonly Dictionary<long, List<KZCargoInfo>> _showCargoDic = [];

    static readonly WeightedPacks<SDLevelCargoPack> s_packs = new(static row => row.CargoPackID, static row => row.Weight);

    SDLevelTrade _trade = null!;

    static KZLevelTrade() => Game.Ended += static () =>
    {
        ClearAllCargoInfo();
        s_packs.Clear();
    };

    public static void ClearAllCargoInfo() => _showCargoDic.Clear();

    internal static List<KZCargoInfo> DrawOffer(SDLevelTrade trade)
    {
        string[] columns =
            [trade.cargoPackID1, trade.cargoPackID2, trade.cargoPackID3, trade.cargoPackID4, trade.cargoPackID5, trade.cargoPackID6];
        // The clamp keeps the range inside the six columns: a ShowNum of 8 gives all six packs,
        // and -1 gives none.
        string[] packs = columns[..Math.Clamp(trade.ShowNum, 0, iCargoNum)];

        // Read before drawing, so that the log names the position in the random sequence at which
        // this offer began.
        long before = KZElementRandom.mtRandom.Draws;
        var goods = s_packs.Draw(SDLevelCargoPack.GetIntEleMap(), packs);
        if (goods.Count > 0 && Log.Passes(LogKind.Log))
            Logger.LogLine($"Draw {before}: goods {string.Join(' ', packs)} give {string.Join(' ', goods.Select(static row => row.SN))}");
        return [.. goods.Select(static row => new KZCargoInfo(row))];
    }

    protected override void OnInit()
    {
        // Must be set before the offer is fetched, since a first visit draws from it.
        _trade = Need(SDLevelTrade.GetElement(sNextID));
        OpenView<UITrade>(UITypes._UI_LEVELEVENT_TRADE).Set(_trade.TradeText, GetShowCargoPackList(), OnClose, OnBuy);
    }

    void OnClose() => DoNext(_trade.NextType, _trade.NextID, _trade.PreEffect);

    /// <summary>Ends the trade only when something follows from the purchase.</summary>
    void OnBuy(SDLevelCargoPack cargo)
    {
        if (cargo.NextType > 0 && !SDHelper.GetSDIsZeroString(cargo.NextID)) DoNext(cargo.NextType, cargo.NextID, cargo.PreEffect);
    }

    List<KZCargoInfo> GetShowCargoPackList()
    {
        // Steps without an element have the id 0 and so share one offer.
        if (!_showCargoDic.TryGetValue(lElementID, out var offer)) _showCargoDic[lElementID] = offer = DrawOffer(_trade);
        return offer;
    }
}
