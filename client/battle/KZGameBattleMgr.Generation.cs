using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using static KZ.KZCharacterState;

namespace KZ;

// Chooses the characters with which a battle begins.
public sealed partial class KZGameBattleMgr
{
    const int DebugWave = 101, MostFailedPicks = 10;

    /// <summary>The monsters of each pack, in the order of their serial numbers. Kept for the whole run.</summary>
    Dictionary<string, SDChapterMonster[]>? _mCachedPacks;

    void GeneratePlayers()
    {
        GenerateSelfPlayers();
        pChapterBattleTrig ??= SDChapterBattle.GetElement(DefaultBattle);
        if (pChapterBattleTrig is null) GenerateWaveDebugMonsters();
        else GenerateTriggerMonsters(pChapterBattleTrig);
        KZEntityFactory.getInstance.ClearPreCreateMonster();
    }

    void GenerateSelfPlayers()
    {
        foreach (var member in KZDataModelMgr.getInstance.CharacterModel.matesList)
        {
            var hero = FindOrCreateHero(member);
            if (!hero) continue;
            if (hero.GetState(StateType.E_IDLE) is { } idle)
            {
                idle.UsingStateAnim = BattleIdle;
                idle.StateAnimWay = 1;
            }
            PlaceOnSlot(hero, (int)hero.runData.battleStandPos);
            Face(hero);
            if (hero.runData.IsHpDead) AddDeadCharacter(hero);
            else AddPlayer(hero);
        }
        PackSelfPlayers();
    }

    /// <summary>
    /// Returns the character for a member of the party. In a battle that the scripts have started, this is the hero that they attached;
    /// null if they haven't. In a level, the hero that walks there fights itself, and the others are created.
    /// </summary>
    static KZCharacterBase? FindOrCreateHero(KZCharacterData member)
    {
        var walking = KZEntityMgr.getInstance.GetHero();
        bool isWalking = walking && walking.runData == member.runtimeData;
        if (!KZBattleStatus.isOldBattle || (member.isMainHero && !KZBattleStatus.isDebugBattle))
        {
            var attached = KZGameAttachedCharacterMgr.getInstance.GetCharacterByBattlePos(member.iPos);
            if (attached || KZBattleStatus.isLuaBattle) return attached;
        }
        if (!isWalking) return CreateMate(member);
        walking!.runData.SetBattlePosition(member.iPos);
        walking.RecreateSkillList();
        return walking;
    }

    /// <summary>Closes the gaps between the heroes, from the front.</summary>
    void PackSelfPlayers()
    {
        int slot = 0;
        foreach (var hero in _mSelfRoundPlayers.Values.OrderBy(static hero => hero.runData.battleStandPos))
        {
            if ((int)hero.runData.battleStandPos != slot)
            {
                var place = hero.Transform.Position;
                PlaceOnSlot(hero, slot);
                // The scripts may have placed their main hero for their own scene.
                if (KZBattleStatus.isLuaBattle && hero == KZEntityMgr.getInstance.GetHero()) hero.MoveTo(place.x, place.y, place.z);
            }
            slot += hero.runData.iBulk;
        }
    }

    void GenerateTriggerMonsters(SDChapterBattle battle)
    {
        int slot = 0;
        if (battle.ShapeNum <= 0)
        {
            if (!Packs.TryGetValue(battle.MonsterID, out var pack))
                throw new InvalidOperationException($"{nameof(SDChapterMonster)} has no pack {battle.MonsterID}");
            foreach (var entry in pack)
            {
                if (entry.CharactID == 0) continue;
                if (slot + BulkOf(entry.CharactID) > SlotsOfSide) return;
                slot += GenerateMonster(entry.CharactID, slot);
            }
            return;
        }

        RndWeightGenerator picker = new(sharedRandom);
        int failures = 0;
        while (slot < Math.Min(battle.ShapeNum, SlotsOfSide))
        {
            int id = RndMonsterInList(battle.MonsterID, picker);
            int bulk = id > 0 && slot + BulkOf(id) <= SlotsOfSide ? GenerateMonster(id, slot) : 0;
            slot += bulk;
            if (bulk > 0 || ++failures <= MostFailedPicks) continue;
            Logger.LogErr("RndMonsterInList error");
            return;
        }
    }

    /// <summary>
    /// Picks a random character id from a pack. Returns -1 for an empty pack; 0 for an unknown one, for which no random number is drawn.
    /// </summary>
    public int RndMonsterInList(string packId, RndWeightGenerator picker)
    {
        if (!Packs.TryGetValue(packId, out var pack)) return 0;
        picker.Reset();
        foreach (var entry in pack) picker.AppendWeight(entry.CharactID, Math.Max(entry.Weight, 0));
        return picker.RandomResult();
    }

    Dictionary<string, SDChapterMonster[]> Packs => _mCachedPacks ??= InitMonsterPack();

    static Dictionary<string, SDChapterMonster[]> InitMonsterPack() =>
        (SDChapterMonster.GetIntEleMap()?.Values.Cast<SDChapterMonster>() ?? [])
            .GroupBy(static entry => entry.MonsterID)
            .ToDictionary(static pack => pack.Key, static pack => pack.OrderBy(static entry => entry.SN).ToArray());

    static int BulkOf(int characterId) => SDCharacter.GetElement(characterId) is { } row ? KZCharacterRunData.BulkOf(row) : 1;

    /// <summary>Returns how many slots the monster takes; 0 when it can't be made.</summary>
    int GenerateMonster(int characterId, int slot)
    {
        var boss = KZEntityMgr.getInstance.GetLevelBoss();
        var monster = boss && boss.SDData.ID == characterId ? boss : KZEntityFactory.getInstance.CreateMonsterWithId(characterId, true);
        if (!monster) return 0;
        PlaceMonster(monster, slot);
        AddPlayer(monster);
        monster.CreateAIAgent();
        Face(monster);
        return monster.runData.iBulk;
    }

    /// <summary>Puts a monster on its slot. A level boss that fills more than one slot stays where it is.</summary>
    void PlaceMonster(KZCharacterBase monster, int slot)
    {
        var place = monster.Transform.Position;
        PlaceOnSlot(monster, slot);
        bool stays = monster.runData.iBulk > 1 && !KZBattleStatus.isDebugBattle && monster == KZEntityMgr.getInstance.GetLevelBoss();
        if (stays) monster.MoveTo(place.x, place.y, place.z);
    }

    /// <summary>For developers, whose tables may name no battle at all.</summary>
    void GenerateWaveDebugMonsters()
    {
        if (SDMonsterWave.GetElement(DebugWave).OrLog(DebugWave) is not { } wave) return;
        int slot = 0;
        foreach (int id in ConvertHelper.AToIntArray(wave.MonsterIds) ?? [])
        {
            if (slot + BulkOf(id) > SlotsOfSide) return;
            var monster = KZEntityFactory.getInstance.CreateMonsterWithId(id, true);
            if (!monster) continue;
            PlaceMonster(monster, slot);
            Face(monster);
            AddPlayer(monster);
            slot += monster.runData.iBulk;
        }
    }
}
