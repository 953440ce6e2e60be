using Engine;

namespace KZ;

/// <summary>The records of the level that is being played, loaded together on first use. Every change saves its record.</summary>
public static class KZLocalData
{
    static Records? s_records;

    static KZLocalData() => Game.Ended += static () => s_records = null;

    public static KZLocalCharacterData characters => Loaded.Characters;
    public static KZLocalBagItem bagItem => Loaded.BagItem;
    public static KZLocalBodyEquip bodyEquip => Loaded.BodyEquip;
    public static KZLocalBagCurrency bagCurrency => Loaded.BagCurrency;
    public static KZLocalAltarComb altarComb => Loaded.AltarComb;

    static Records Loaded => s_records ??= new();

    /// <summary>Also forgets the party. Saves nothing: each file keeps its content until its record changes.</summary>
    public static void ClearAll()
    {
        characters.Clear();
        bagItem.Clear();
        bodyEquip.Clear();
        bagCurrency.Clear();
        altarComb.Clear();
        KZDataModelMgr.DestroyInstance();
    }

    sealed class Records
    {
        public readonly KZLocalCharacterData Characters = KZLocalCharacterData.Load("LevelCharData");
        public readonly KZLocalBagItem BagItem = KZLocalBagItem.Load("LevelBag");
        public readonly KZLocalBodyEquip BodyEquip = KZLocalBodyEquip.Load("LevelBodyEquip");
        public readonly KZLocalBagCurrency BagCurrency = KZLocalBagCurrency.Load("LevelBagCurrency");
        public readonly KZLocalAltarComb AltarComb = KZLocalAltarComb.Load("LevelAltarComb");
    }
}
