using System.Linq;
using Engine;

namespace KZ;

// Characters that change into others.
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
        int growth = row.Shape - runData.iBulk;
        bool isImprisoned = runData.battleStandPos == KZGameBattleStandPos._E_POS_INVALID;
        int slotBehind = isImprisoned ? SlotCount : (int)runData.battleStandPos + runData.iBulk;
        var behind = StandingFrom(slotBehind, isLeft, out int end);
        if (growth > 0 && (growth > RoomOf(isLeft) || end + growth > SlotCount || !CanMove(isLeft))) return;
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
        // A skill's cutscene lets the new model appear.
        if (!KZBattleStatus.isSkilling) target.ShowNewestModel();
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_SUMMON);

        if (growth != 0 && !isImprisoned)
        {
            if (Battle.curRound is { } round) MakeRoom(round);
            // Nobody walks before the first round.
            else if (KZGameBattleRound.IsFighting(target)) Battle.PlaceOnSlot(target, (int)runData.battleStandPos);
        }
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_BUFF_UPDATE_LAYER, new() { intParam1 = target.instanceId });

        void MakeRoom(KZGameBattleRound round)
        {
            var makingRoom = !CanMove(isLeft) ? [] : growth > 0 ? behind : behind.Take(1);
            // It stands in the middle of its slots.
            round.DoOffsetMoving(target, 0);
            foreach (var character in makingRoom) round.DoOffsetMoving(character, growth);
        }
    }
}
