using System;
using System.Text.Json.Serialization;

namespace KZ;

/// <summary>The party's purse.</summary>
public sealed class KZLocalBagCurrency : KZSerializable<KZLocalBagCurrency>
{
    /// <summary>Never negative. A file without this member is treated as unreadable, not as an empty purse.</summary>
    [JsonRequired] public long lCoin { get; set => field = Math.Max(value, 0); }

    public void AddCoin(long delta)
    {
        lCoin += Math.Min(delta, long.MaxValue - lCoin);
        Save();
    }

    protected override void OnInit(bool isLoadFromFile)
    {
        if (!isLoadFromFile) OnClear();
    }

    protected override void OnClear()
    {
        string text = SDHelper.GetSDConfigValueString("InitMoney");
        if (!long.TryParse(text, out long coins))
            Logger.LogErr($"InitMoney of SDConfig is '{text}' and no whole number: the purse starts empty");
        lCoin = coins;
    }
}
