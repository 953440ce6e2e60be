using Scripting;

namespace KZ;

public sealed partial class KZGameBattleMgr
{
    /// <summary>The bag item that was picked for use.</summary>
    public LuaTable? selectLuaItem { get; private set; }

    public void OnClickBagItem(LuaTable? item) => throw Skeleton.Todo;

    public void OnCancelSelectItem() => throw Skeleton.Todo;

    /// <param name="character">Null throws the item into the air.</param>
    public void ProcessUseItemTrigger(LuaTable item, KZCharacterBase? character) => throw Skeleton.Todo;
}
