using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// Builds characters from table rows and party records, below the entity root. A missing row or model is logged, the result is null,
/// and nothing half-built stays behind. Each level has its own factory.
/// </summary>
public sealed partial class KZEntityFactory : SingletonPtr<KZEntityFactory>
{
    /// <summary>Adds the wanted kind of character to the holder object.</summary>
    public delegate KZCharacterBase CreateCharacterDelegate(SceneObject holder);

    /// <summary>Models that the scripts made in advance. The next characters get them, whatever their kind.</summary>
    readonly Queue<SceneObject?> _preCreateMonsterList = [];

    /// <summary>The number in the name of the next attached hero.</summary>
    int heroIdx = 1;

    /// <summary>At first the marked place of the scene in which the factory is made.</summary>
    public Vector3 m_vHeroSpawnPoint { get; set; }

    /// <summary>Null in a scene that isn't a level.</summary>
    static KZElementPointManager? LevelPoints => KZElementPointManager.instance;

    protected override void OnInit()
    {
        if (LevelPoints) m_vHeroSpawnPoint = LevelPoints.heroSpawnPosition;
    }

    public void AddPreCreateMonster(SceneObject? go) => _preCreateMonsterList.Enqueue(go);

    public void ClearPreCreateMonster()
    {
        while (_preCreateMonsterList.TryDequeue(out var model)) SceneObject.Destroy(model);
    }

    /// <param name="modelId">0 is the model of the character's row.</param>
    public KZCharacterBase? CreateCharacter(KZCharacterData data, CreateCharacterDelegate del, int modelId)
    {
        if (FindRows(data.iCharacterID, modelId) is not var (row, modelRow)) return null;
        var model = TakeModel(modelRow);
        if (!model) return null;

        var holder = KZEntityMgr.getInstance.CreateObject();
        try
        {
            PlaceModel(model, modelRow, holder);
            var character = del(holder);
            character.InitWithData(row, data.runtimeData);
            character.SetPrefabTrans(modelRow.ID, model.Transform);
            character.InitAvatar();
            return character;
        }
        catch
        {
            // A cell that should hold numbers and doesn't, for instance.
            SceneObject.DestroyNow(holder);
            throw;
        }
    }

    /// <summary>The hero that walks the level. It is animated by its controller.</summary>
    public KZCharacterBase? CreateMainHeroByConf()
    {
        if (KZDataModelMgr.getInstance.CharacterModel.GetMainHeroData() is not { } data)
        {
            Logger.LogErr("The party has no main hero: see SDMate");
            return null;
        }
        int modelId = SDHelper.GetSDConfigValueInt("InitHeroModel");
        if (CreateCharacter(data, Adding<KZCharacterHero>(usingDirectorApi: false), modelId) is not KZCharacterHero hero) return null;
        hero.Name = "Nessa-MainHero";
        hero.isMainHero = true;
        hero.isLevelHero = true;
        hero.Transform.Position = m_vHeroSpawnPoint;
        hero.Face(Vector3.Right);
        hero.DoSetPixelDepth(isReset: true);
        if (LevelPoints) hero.curFloor = LevelPoints.heroSpawnFloor;
        return hero;
    }

    public KZCharacterBase? CreateMateWithID(KZCharacterData data, bool usingDirectorAPI)
    {
        // A transformation in an earlier battle has changed the run data's row.
        int modelId = data.runtimeData.sdCharacter?.ModleID ?? 0;
        var mate = CreateCharacter(data, Adding<KZCharacterHero>(usingDirectorAPI), modelId);
        if (!mate) return null;
        mate.runData.SetBattlePosition(data.iPos);
        mate.Name = $"{mate.runData.sdCharacter!.ID}_{mate.instanceId}";
        mate.Face(Vector3.Left);
        return mate;
    }

    public KZCharacterBase? CreateMonsterWithId(int mCharacterId, bool usingDirectorApi)
    {
        var data = new KZCharacterData(mCharacterId, pos: 0, Utils.GenerateNextID(), mainHero: false);
        if (!data.LoadFromVirginalSD()) return null;
        var monster = CreateCharacter(data, Adding<KZCharacterMonster>(usingDirectorApi), modelId: 0);
        if (!monster) return null;
        monster.RecreateSkillList();
        monster.Name = $"{monster.SDData.ID}";
        monster.Face(Vector3.Left);
        AddBuffs(monster, monster.SDData.BornBuffs);
        TryAddCharacterFog(monster.Object);
        return monster;
    }

    /// <summary>Lets the scripts put a mist at a new monster's feet.</summary>
    public static void TryAddCharacterFog(SceneObject monster)
    {
        if (!KZBattleStatus.isDebugBattle && KZGameBattleBooter.battleLuaObjCallbacks.TryGetValue("AddMonsterFog", out var addFog))
            addFog(monster);
    }

    /// <summary>Null when the settings name no level boss.</summary>
    public KZCharacterBase? CreateMonsterBoss()
    {
        int id = SDHelper.GetSDConfigValueInt("LevelBossID");
        var boss = id > 0 ? CreateMonsterWithId(id, usingDirectorApi: true) : null;
        if (!boss) return null;
        boss.Transform.LocalScale = new(-1, 1, 1);
        float turn = KZGameBattleMgr.getInstance.GetRotationTweak(KZGameBattleStandPos._E_POS_THIRD, isLeft: false);
        boss.Transform.LocalEulerAngles = new(0, turn, 0);
        KZEntityMgr.getInstance.SetLevelBoss(boss);
        return boss;
    }

    /// <summary>
    /// Makes a hero of an object that the scripts placed, and puts it into the party in place of the member that had its position.
    /// </summary>
    /// <param name="go">Its first child is the model.</param>
    /// <param name="attrs">As for <see cref="KZCharacterRunData.SyncAttrFromLua"/>.</param>
    public KZCharacterBase? AttachHero(
        SceneObject? go, int sdCharId, int dataInstID, string? uniqueID, int battlePos, float[]? attrs, bool isMain)
    {
        if (FindRows(sdCharId, modelId: 0) is not var (row, modelRow)) return null;
        if (!go || go.Transform.ChildCount == 0)
        {
            Logger.LogErr($"Character {sdCharId} can't be attached: its object is missing or has no model as its first child");
            return null;
        }

        var data = new KZCharacterData(sdCharId, battlePos, dataInstID, isMain);
        data.LoadFromVirginalSD();
        data.SyncAttrFromLua(attrs);
        data.runtimeData.uniqueID = uniqueID;
        _ReplaceExistData(data);

        var hero = go.Get<KZCharacterHero>();
        if (hero) Revive(hero);
        else hero = go.Add<KZCharacterHero>();
        hero.InitWithData(row, data.runtimeData);
        hero.RecreateSkillList();
        foreach (string id in AskScripts("GetTalent", hero)) hero.runData.AddTalent(id, id);
        ExecuteTalentTrigger(hero, containsSelfTrigger: true);
        AddBuffs(hero, row.BornBuffs);
        foreach (string id in AskScripts("GetEquipList", hero))
            if (SDEquip.GetElement(ConvertHelper.AToI(id)).OrLog(id) is { } equip) AddBuffs(hero, equip.EquipBuffID);

        hero.IsUsingDirectorApi = true;
        var model = go.Transform.GetChild(0);
        // After a transformation in an earlier battle, the first child can still be the other character's model.
        var own = model == hero.prefabTrans ? hero.GetReplacedModel(modelRow.ID) : null;
        hero.SetPrefabTrans(modelRow.ID, own ? own : model);
        hero.InitAvatar();
        if (own) hero.ShowNewestModel();
        hero.Name = $"{row.ID}_{heroIdx++}";
        hero.isMainHero = isMain;
        hero.isLevelHero = true;
        hero.DoSetPixelDepth(isReset: true);
        return hero;
    }

    /// <summary>The level's pet, which isn't an entity. Returns the model, not its holder.</summary>
    public SceneObject? CreateCrow()
    {
        int id = SDHelper.GetSDConfigValueInt("NessaPetModel");
        if (SDCharacterPetModel.GetElement(id).OrLog(id) is not { } row) return null;
        var scale = SDHelper.GetSDVector3(row.Scale);
        var template = CharacterModels.LoadTemplate(row.PrefabPath);
        if (!template) return null;

        var holder = KZEntityMgr.getInstance.CreateObject();
        holder.Name = "Nessa_Crow";
        var crow = EngineUtils.AddChild(holder, template, resetTransform: false);
        crow.Transform.Position = LevelPoints ? LevelPoints.heroSpawnPosition : m_vHeroSpawnPoint;
        crow.Transform.LocalScale = scale;
        return crow;
    }

    /// <summary>A further model for a character that changes into another. Null, and logged, when it can't be loaded.</summary>
    internal static Transform? AddModel(SDCharacterModel row, SceneObject holder)
    {
        var template = CharacterModels.LoadTemplate(row.PrefabPath);
        if (!template) return null;
        var model = SceneObject.Copy(template);
        PlaceModel(model, row, holder);
        TryAddCharacterFog(model);
        return model.Transform;
    }

    static CreateCharacterDelegate Adding<T>(bool usingDirectorApi) where T : KZCharacterBase, new() => holder =>
    {
        var character = holder.Add<T>();
        character.IsUsingDirectorApi = usingDirectorApi;
        return character;
    };

    static (SDCharacter Character, SDCharacterModel Model)? FindRows(int characterId, int modelId)
    {
        if (SDCharacter.GetElement(characterId).OrLog(characterId) is not { } row) return null;
        if (modelId == 0) modelId = row.ModleID;
        return SDCharacterModel.GetElement(modelId).OrLog(modelId) is { } modelRow ? (row, modelRow) : null;
    }

    /// <summary>The oldest model of the pool that still exists, else a copy of the row's template.</summary>
    SceneObject? TakeModel(SDCharacterModel row)
    {
        while (_preCreateMonsterList.TryDequeue(out var pooled))
            if (pooled) return pooled;
        var template = CharacterModels.LoadTemplate(row.PrefabPath);
        return template ? SceneObject.Copy(template) : null;
    }

    static void PlaceModel(SceneObject model, SDCharacterModel row, SceneObject holder)
    {
        model.Transform.SetParent(holder.Transform, keepWorld: false);
        if (ConvertHelper.AToFloatArray(row.Scale) is [var x, var y, var z]) model.Transform.LocalScale = new(x, y, z);
        model.Transform.LocalPosition = Vector3.Zero;
        model.Transform.LocalRotation = Quaternion.Identity;
        model.Name = Utils.PureFileName(row.PrefabPath);
    }

    /// <summary>The ids that a function of the scripts returns for a hero; empty when it isn't registered.</summary>
    static IEnumerable<string> AskScripts(string function, KZCharacterBase hero) =>
        KZGameBattleBooter.battleLuaStringFuncs.TryGetValue(function, out var ask)
            ? RowLookup.Ids(ask(hero.runData.uniqueID ?? "") ?? "")
            : [];

    /// <summary>Adds those of the listed buffs that the character doesn't have yet.</summary>
    static void AddBuffs(KZCharacterBase character, string buffIds)
    {
        var buffs = character.buffContainer;
        foreach (var buff in RowLookup.Listed(buffIds, SDBattleBuff.GetElement))
            if (buffs.GetExistBuffByID(buff.ID) is null) buffs.AddBuff(buff, 1, null);
    }

    /// <summary>A hero that was attached for an earlier battle may have died in it; now the scripts' HP decides.</summary>
    static void Revive(KZCharacterHero hero)
    {
        hero.IsActiveTick = true;
        hero.ForceSetState(KZCharacterState.StateType.E_IDLE);
        hero.SetStateDirty();
    }

    static void _ReplaceExistData(KZCharacterData data)
    {
        var party = KZDataModelMgr.getInstance.CharacterModel.matesList;
        party.RemoveAll(member => member.iPos == data.iPos);
        party.Add(data);
    }
}
