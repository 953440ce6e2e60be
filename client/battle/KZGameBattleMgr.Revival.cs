using System.Linq;

namespace KZ;

// The second chance after a lost battle.
public sealed partial class KZGameBattleMgr
{
    /// <summary>
    /// Revives the heroes with full HP, and the fight goes on with a new round. False, with nothing changed, while a skill runs or
    /// characters return from one: the caller can try again.
    /// </summary>
    public bool ReliveHeros()
    {
        if (KZBattleStatus.isSkilling || KZBattleStatus.iBackingReelCount > 0) return false;
        EndOneRound(isDispatch: false);
        int slot = 0;
        foreach (var survivor in _mSelfRoundPlayers.Values.ToArray()) Stand(survivor);

        var dead = _lDeadCharacters.Where(static character => character && character.isLeftSide).ToArray();
        _lDeadCharacters.Clear();
        foreach (var hero in dead.Where(static hero => hero.spawnerID == 0)) Revive(hero);
        foreach (var member in KZDataModelMgr.getInstance.CharacterModel.matesList)
        {
            // Compares character ids, because an attached hero may have another record than the member of the party.
            if (_mSelfRoundPlayers.Values.Concat(dead).Any(hero => hero.spawnerID == 0 && hero.SDData.ID == member.iCharacterID)) continue;
            if (slot + member.runtimeData.iBulk > SlotsOfSide) continue;
            var hero = CreateMate(member);
            if (hero) Revive(hero);
        }
        foreach (var summoned in dead.Where(static hero => hero.spawnerID != 0)) Revive(summoned);

        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_RELIVE_HEROS);
        _isBattleOver = false;
        return true;

        void Stand(KZCharacterBase hero)
        {
            PlaceOnSlot(hero, slot);
            Face(hero);
            slot += hero.runData.iBulk;
        }

        // A hero for whom no slots are left stays dead.
        void Revive(KZCharacterBase hero)
        {
            var runData = hero.runData;
            if (slot + runData.iBulk > SlotsOfSide) return;
            // A cutscene that is still showing the hero's death would set the state E_DEAD when it ends.
            battleShowExpress.StopStatus(hero);
            Stand(hero);
            runData.AddHp(runData.iMaxHp - runData.iCurHp);
            AddPlayer(hero);
        }
    }
}
