/*
 * Keeps one stack per item id, in memory and in the record's file. Adds and removals look the
 * stack up by id, change it and save at once. Clearing empties only memory until the next save.
 */
using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>The party's bag.</summary>
public sealed class KZLocalBagItem : KZSerializable<KZLocalBagItem>
{
    /// <summary>By item id; null until the first item.</summary>
    public SortedDictionary<int, KZItem>? bagItemDic { get; set; }

    public void AddToBag(int itemId, KZItem.Type type, int count)
    {
        // An id already in the bag keeps its stored type, and the passed one is ignored.
        if (GetBagItemById(itemId) is { } item) item.iCount += count;
        else (bagItemDic ??= [])[itemId] = new(itemId, type, count, false);
        Save();
    }

    public void AddEquipToBag(int equipId, int count) => AddToBag(equipId, KZItem.Type.Equip, count);

    public void AddPropToBag(int propId, int count) => AddToBag(propId, KZItem.Type.Prop, count);

    public void RemoveFromBag(int itemId, int count)
    {
        // Removing 3 of 5 leaves 2; removing 5 or more drops the entry, so no empty stack stays
        // behind.
        if (GetBagItemById(itemId) is { } item && count < item.iCount) item.iCount -= count;
        else bagItemDic?.Remove(itemId);
        Save();
    }

    /// <summary>In the order of their ids. <see cref="KZItem.Type.EquipOrProp"/> gives all, runes too.</summary>
    public List<KZItem> GetBagItemsByType(KZItem.Type type) =>
        bagItemDic?.Values.Where(item => type == KZItem.Type.EquipOrProp || item.eType == type).ToList() ?? [];

    public KZItem? GetBagItemById(int itemId) => bagItemDic?.GetValueOrDefault(itemId);

    protected override void OnClear() => bagItemDic?.Clear();
}
