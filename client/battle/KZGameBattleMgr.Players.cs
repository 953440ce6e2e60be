using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel;
using static KZ.KZCharacterState;

namespace KZ;

// How characters join and leave the two sides.
public sealed partial class KZGameBattleMgr
{
    /// <summary>The coordinates at which dead characters, and those set aside, are parked out of the camera's view.</summary>
    public const int DeadOffset = 10000, PAUSED_OFFSET = -10010;

    public const string BATTLE_LAYER_LEFT = "BattleChar_Left", BATTLE_LAYER_RIGHT = "BattleChar_Left";

    const string BattleIdle = "Battle_Idle";

    // By instance id, in the order of joining. Random numbers are drawn in this order, so the course of a battle depends on it.
    readonly OrderedDictionary<int, KZCharacterBase> _mSelfRoundPlayers = [], _mEnemyRoundPlayers = [];

    /// <summary>In the order of their death.</summary>
    readonly List<KZCharacterBase> _lDeadCharacters = [];

    /// <summary>The characters that <see cref="AddLinkerCharacter"/> has set aside, by instance id.</summary>
    readonly Dictionary<int, KZCharacterBase> _mLinkerCharacters = [];

    /// <summary>The keys of the players' <see cref="SDCharacterModel"/> rows by instance id.</summary>
    readonly Dictionary<int, int> _mCharModelIds = [];

    /// <summary>The layer that each character had before the battle. Contains dead characters, too.</summary>
    readonly Dictionary<KZCharacterBase, int> _origLayers = [];

    /// <summary>The characters that have started this battle and not finished it yet, see <see cref="FinishPlayer"/>.</summary>
    readonly HashSet<KZCharacterRunData> _fighting = [];

    public void AddPlayer(KZCharacterBase character)
    {
        Logger.LogLineChannel(LoggerChannel.Battle, "Add player {0}", character.SDData.ID);
        Wake(character);
        if (character.entityType == KZEntityType.Monster)
        {
            _mEnemyRoundPlayers[character.instanceId] = character;
            character.Transform.LocalScale = new(-1, 1, 1);
        }
        else if (character.entityType == KZEntityType.MainHero) _mSelfRoundPlayers[character.instanceId] = character;

        _origLayers.TryAdd(character, character.Object.Layer);
        EngineUtils.SetLayer(character.Object, Layers.Find(BATTLE_LAYER_LEFT));
        if (character.runData.sdCharModel is { } model) _mCharModelIds[character.instanceId] = model.ID;
        AddPlayerPassiveSkill(character);
        // Keeps idle characters from breathing in step. This doesn't concern the rules, so it leaves the battle's random generator alone.
        if (character.GetState(StateType.E_IDLE) is KZCharacterIdleState idle)
            idle.SetFadeDelta((RandomHelper.RandomInt(1, 20) - 10) * 0.1f);
        character.runData.OnStartBattle();
        _fighting.Add(character.runData);

        character.blurHelper = EngineUtils.GetAddComponent(character, typeof(ScreenBlurHelper)) as ScreenBlurHelper;
        character.blurHelper!.applyTransform = character.prefabTrans;
        character.DoSetPixelDepth(isReset: false);
    }

    /// <summary>Gives the character its passive skills, in place of those from an earlier call.</summary>
    public void AddPlayerPassiveSkill(KZCharacterBase character)
    {
        foreach (var old in character.Procedures.OfType<KZGameBattleSkillPassive>().ToArray()) character.RemoveProcedure(old);
        foreach (string id in character.runData.passiveSkillList)
            if (SDPassiveSkill.GetElement(id).OrLog(id) is not null) character.AddProcedure(new KZGameBattleSkillPassive(id, character));
    }

    /// <summary>Takes a character that has died off its side.</summary>
    public void RemoveBattlePlayer(KZCharacterBase character)
    {
        if (character.isLeftSide) character.runData.SetBattlePosition(_mSelfRoundPlayers.Count - 1);
        RemoveFromSide(character);
        _mCharModelIds.Remove(character.instanceId);
        ListAnalysis(character.runData);
        FinishPlayer(character.runData);
        AddDeadCharacter(character);
    }

    /// <summary>Parks a dead character out of view; a boss stays where it lies. Ignores living characters.</summary>
    public void AddDeadCharacter(KZCharacterBase character)
    {
        if (!character.IsDeadState()) return;
        _lDeadCharacters.Add(character);
        character.IsActiveTick = false;
        ResetAnimations(character);
        ResetShaders(character);
        if (character.isBoss) character.RunStateAnim("Dead_Loop", 0.1f, doSetInput: true);
        else character.MoveTo(-DeadOffset, -DeadOffset, -DeadOffset);
    }

    /// <summary>Sets a character aside, so that look-ups by slot don't find it.</summary>
    /// <param name="moveAway">Also takes it off its side and out of view.</param>
    public void AddLinkerCharacter(KZCharacterBase character, bool moveAway)
    {
        _mLinkerCharacters[character.instanceId] = character;
        if (moveAway)
        {
            character.MoveTo(PAUSED_OFFSET, PAUSED_OFFSET, PAUSED_OFFSET);
            RemoveFromSide(character);
        }
        character.IsActiveTick = false;
        character.IsPaused = true;
    }

    /// <summary>Creates a character on the spawner's side. Null, and logged, when that fails.</summary>
    public KZCharacterBase? SpawnBattlePlayer(KZCharacterBase spawner, int characterId, KZGameBattleStandPos slot, bool playSpawnReel)
    {
        KZCharacterBase? spawned;
        // The first buffs of a new character can summon another one.
        var outerSide = curRound?.JoinedSide;
        curRound?.JoinedSide = spawner.isLeftSide;
        try
        {
            spawned = spawner.isLeftSide
                ? CreateMate(characterId, (int)slot)
                : KZEntityFactory.getInstance.CreateMonsterWithId(characterId, true);
            if (!spawned) return null;
            PlaceOnSlot(spawned, (int)slot);
            AddPlayer(spawned);
        }
        finally { curRound?.JoinedSide = outerSide; }
        if (!spawned.isLeftSide) spawned.CreateAIAgent();
        Face(spawned);
        spawned.spawnerID = spawner.instanceId;
        if (playSpawnReel) PlaySpawnReel(spawned);
        return spawned;
    }

    public void PlaySpawnReel(KZCharacterBase character)
    {
        string? name = KZCharacterHelper.GetCharacterModelByCID(character.runData.sdCharacter!.ID)?.SpawnEnter;
        if (SDHelper.GetSDIsZeroString(name)) return;
        var cutscene = battleShowExpress.CreateCharacterStatus(character);
        if (!cutscene || cutscene.GetSectionByName(name) is not { } section) return;
        float endTime = 0;
        battleShowExpress.TryPlayStatusSection(
            character, section, WrapMode.Once, ref endTime, static () => Logger.LogLine("Status Spawn Is Done"), force: true);
        // Shows the start of the cutscene in this frame already. A sample at the time 0 would do nothing.
        if (cutscene.isActive) cutscene.Sample(Math.Max(cutscene.currentTime, float.Epsilon));
    }

    /// <summary>Brings a dead character back to life if it has HP again.</summary>
    internal static void Wake(KZCharacterBase character)
    {
        bool isAwake = character.IsActiveTick && !character.IsDeadState();
        if (isAwake || character.runData.IsHpDead) return;
        character.IsActiveTick = true;
        character.ForceSetState(StateType.E_IDLE);
        character.SetStateDirty();
        ResetShaders(character);
    }

    /// <summary>Takes back what the ability AniChange has replaced, on all models that the character has carried.</summary>
    static void ResetAnimations(KZCharacterBase character)
    {
        if (character.ChangedAnims.Count == 0) return;
        foreach (var clips in character.GetAllBelow<KZPlayableGraphBindingComponent>(inactive: true))
            foreach (var type in character.ChangedAnims.Keys) clips.RemoveAliasName(type.ToString());
        character.ChangedAnims.Clear();
        // Entering the state again starts its usual animation.
        character.SetStateDirty();
    }

    static void ResetShaders(KZCharacterBase character)
    {
        var finder = character.GetShaderFinderComponent();
        if (finder) finder.ResetShaders();
    }

    /// <summary>Heroes look to the right, their enemies to the left.</summary>
    static void Face(KZCharacterBase character) => character.Face(character.isLeftSide ? Vector3.Right : Vector3.Left);

    static KZCharacterBase? CreateMate(int characterId, int slot)
    {
        KZCharacterData data = new(characterId, slot, Utils.GenerateNextID(), mainHero: true);
        return data.LoadFromVirginalSD() ? CreateMate(data) : null;
    }

    /// <summary>Creates a hero that the scripts haven't attached, with the skills of its row.</summary>
    static KZCharacterBase? CreateMate(KZCharacterData data)
    {
        var mate = KZEntityFactory.getInstance.CreateMateWithID(data, usingDirectorAPI: true);
        if (mate) mate.RecreateSkillList();
        return mate;
    }

    /// <summary>Gives the character the slot and puts it there.</summary>
    internal void PlaceOnSlot(KZCharacterBase character, int slot)
    {
        character.runData.SetBattlePosition(slot);
        character.runData.ReSetWaitBattlePosition();
        var place = GetBattleStandPosition((KZGameBattleStandPos)slot, character.isLeftSide, character.runData.iBulk);
        character.MoveTo(place.x, place.y, place.z);
    }

    void RemoveFromSide(KZCharacterBase character)
    {
        if (character.isLeftSide) _mSelfRoundPlayers.Remove(character.instanceId);
        else _mEnemyRoundPlayers.Remove(character.instanceId);
    }

    /// <summary>
    /// Gives each hero a slot for the next battle, from the front: first the living in their order, then the imprisoned, then the dead.
    /// Summoned heroes are left out.
    /// </summary>
    void LineUpHeroes()
    {
        var alive = _mSelfRoundPlayers.Values.OrderBy(static hero => SlotOf(hero) < 0).ThenBy(SlotOf);
        var dead = _lDeadCharacters.Where(static one => one.isLeftSide).OrderBy(SlotOf);
        int next = 0;
        foreach (var hero in alive.Concat(dead))
        {
            if (hero.spawnerID != 0) continue;
            hero.runData.SetBattlePosition(next);
            next += hero.runData.iBulk;
        }

        static int SlotOf(KZCharacterBase hero) => (int)hero.runData.battleStandPos;
    }

    /// <summary>Empties both sides. Characters that outlive the battle get their layers and animations back.</summary>
    void DismissPlayers()
    {
        LineUpHeroes();
        foreach (var runData in _fighting.ToArray()) FinishPlayer(runData);
        foreach (var linked in _mLinkerCharacters.Values)
        {
            if (!linked) continue;
            linked.IsActiveTick = true;
            linked.IsPaused = false;
        }
        foreach (var (character, layer) in _origLayers)
        {
            if (!character) continue;
            EngineUtils.SetLayer(character.Object, layer);
            character.GetState(StateType.E_IDLE)!.StateAnimWay = 0;
            ResetAnimations(character);
        }
        _mSelfRoundPlayers.Clear();
        _mEnemyRoundPlayers.Clear();
        _lDeadCharacters.Clear();
        _mLinkerCharacters.Clear();
        _mCharModelIds.Clear();
        _origLayers.Clear();
    }
}
