using System.Linq;
using Scripting;

namespace KZ;

// The items of the scripts' bag. A script item names its row by item.sdItemProps.ID.
public sealed partial class KZGameBattleMgr
{
    /// <summary>The picked item. It stays picked until another one is, or until it is cancelled.</summary>
    public LuaTable? selectLuaItem { get; private set; }

    /// <summary>Whether an item can be used now: only while a hero can act. Items cost no action point.</summary>
    /// <param name="character">Null throws the item into the air.</param>
    public bool IsTakingItem(KZCharacterBase? character) =>
        curRound is { IsTakingCommand: true } round && round.curPlayer!.isLeftSide && (!character || !character.IsDeadState());

    /// <summary>True when the item would do nothing for the character, because the checks of all its triggers fail.</summary>
    public static bool IsWasted(SDItemProps row, KZCharacterBase character)
    {
        string[] triggers = BattleCells.Ids(row.Trigger);
        var context = new KZBattleSkillContext { sItemId = row.ID };
        return triggers.Length > 0
            && !triggers.Any(id => KZBattleCheck.Check(SDBattleTrigger.GetElement(id)?.CheckID, null, character, context));
    }

    /// <summary>Picks an item and marks its possible targets. Null cancels.</summary>
    public void OnClickBagItem(LuaTable? item)
    {
        selectLuaItem = item;
        ClearSkillTargetStatus();
        if (item == null || RowOf(item) is not { } row) return;
        if (row.IsForSide(isLeft: true)) Mark(row.IsForGroup(), isLeft: true);
        else if (row.IsForSide(isLeft: false)) Mark(row.IsForGroup(), isLeft: false);
    }

    public void OnCancelSelectItem() => OnClickBagItem(null);

    /// <summary>Runs the item's triggers. At a moment that <see cref="IsTakingItem"/> refuses nothing happens.</summary>
    /// <param name="character">Null throws the item into the air.</param>
    public void ProcessUseItemTrigger(LuaTable item, KZCharacterBase? character)
    {
        if (!IsTakingItem(character) || RowOf(item) is not { } row) return;
        string[] triggers = BattleCells.Ids(row.Trigger);
        if (triggers.Length == 0) return;

        var context = new KZBattleSkillContext { sItemId = row.ID };
        foreach (string trigger in triggers)
        {
            KZBattleTrigger.ProcessTrigger(trigger, null, character, context, multiplier: 1);
            // An item can also kill other characters than its target.
            var players = SelfRoundPlayers.Values.Concat(EnemyRoundPlayers.Values);
            foreach (var dead in players.Where(static player => player.IsDeadState()).ToArray())
                KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_PLAYER_DEAD_BY_ITEM, new() { intParam1 = dead.instanceId });
        }
        curRound?.OnItemUsed();
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_ITEM_USING, new() { intParam1 = character ? character.instanceId : -1 });
    }

    /// <summary>Null, and logged, for an item without a row.</summary>
    internal static SDItemProps? RowOf(LuaTable item)
    {
        var held = item.Get<LuaTable>("item");
        var row = held == null ? null : held.Get<LuaTable>("sdItemProps");
        object? id = row == null ? null : row["ID"];
        return SDItemProps.GetElement(ConvertHelper.AToI(id)).OrLog(id);
    }

    void Mark(bool isGroup, bool isLeft)
    {
        if (isGroup) MarkGroup([1, s_ringWidths.Length], isLeft, isContainBulk: true);
        else foreach (var character in LivingOf(isLeft)) MarkOne(character);
    }
}
