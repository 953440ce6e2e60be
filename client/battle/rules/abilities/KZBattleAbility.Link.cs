using System.Linq;
using Engine;

namespace KZ;

// The ability Link, which turns a character into another one.
public static partial class KZBattleAbility
{
    /// <summary>
    /// Gives the character another row, with its attributes, skills and model. Nothing happens when the side has no room for the new shape.
    /// </summary>
    static void DoLink(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        int id = BattleCells.Int(param);
        if (SDCharacter.GetElement(id).OrLog(id) is not { } row) return;
        if (SDCharacterModel.GetElement(row.ModleID).OrLog(row.ModleID) is not { } modelRow) return;
        var runData = target.runData;
        bool isLeft = target.isLeftSide;
        int growth = KZCharacterRunData.BulkOf(row) - runData.iBulk;
        bool isImprisoned = runData.battleStandPos == KZGameBattleStandPos._E_POS_INVALID;
        int slotBehind = isImprisoned ? SlotCount : (int)runData.battleStandPos + runData.iBulk;
        var behind = StandingFrom(slotBehind, isLeft, out int end);
        bool hasRoom = growth <= RoomOf(isLeft) && end + growth <= SlotCount;
        if (growth > 0 && (!hasRoom || !CanMove(isLeft))) return;
        var model = target.GetPrefabtransByModelID(modelRow.ID);
        if (!model) model = KZEntityFactory.AddModel(modelRow, target.Object);
        if (!model) return;

        if (target.instanceId == context.iSourceId) context.selfShapedCharacter = 1;
        else context.AddTargetShapedCharacters(target.instanceId);
        runData.ReplaceVirginalAttr(row);
        target.ChangeAI(row);
        target.RecreateSkillList();
        Battle.AddPlayerPassiveSkill(target);
        model.LocalScale = Vector3.Zero;
        target.SetPrefabTrans(modelRow.ID, model);
        // During a skill, the skill's cutscene decides when the new model appears.
        if (!KZBattleStatus.isSkilling) target.ShowNewestModel();
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_SUMMON);

        if (growth != 0 && !isImprisoned)
        {
            if (Battle.curRound is { } round) MakeRoom(round);
            // Characters don't walk before the first round.
            else if (KZGameBattleRound.IsFighting(target)) Battle.PlaceOnSlot(target, (int)runData.battleStandPos);
        }
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_BUFF_UPDATE_LAYER, new() { intParam1 = target.instanceId });

        void MakeRoom(KZGameBattleRound round)
        {
            // Tested first, because the side is moving from the next line on.
            bool canMove = CanMove(isLeft);
            round.DoOffsetMoving(target, 0);
            if (!canMove) return;
            // After a character has shrunk, only the next one moves up.
            foreach (var character in growth > 0 ? behind : behind.Take(1)) round.DoOffsetMoving(character, growth);
        }
    }
}
