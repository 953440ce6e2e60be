using System.Collections.Generic;

namespace KZ;

public sealed partial class KZGameBattleMgr
{
    /// <summary>Where dead and linked characters are parked.</summary>
    public const int DeadOffset = 10000, PAUSED_OFFSET = -10010;

    /// <summary>The render layer of everybody in battle.</summary>
    public const string BATTLE_LAYER_LEFT = "BattleChar_Left", BATTLE_LAYER_RIGHT = "BattleChar_Left";

    /// <summary>The player's side by instance id, in the order of joining. Only the manager changes it.</summary>
    public OrderedDictionary<int, KZCharacterBase> SelfRoundPlayers { get; } = [];

    /// <summary>The enemy side.</summary>
    public OrderedDictionary<int, KZCharacterBase> EnemyRoundPlayers { get; } = [];

    public List<int> SelfRoundPlayerInstIDs { get; } = [];
    public List<int> EnemyRoundPlayerInstIDs { get; } = [];

    public void GeneratePlayers() => throw Skeleton.Todo;

    public void AddPlayer(KZCharacterBase character) => throw Skeleton.Todo;

    public void AddPlayerPassiveSkill(KZCharacterBase character) => throw Skeleton.Todo;

    public void RemoveBattlePlayer(KZCharacterBase character) => throw Skeleton.Todo;

    public void AddDeadCharacter(KZCharacterBase character) => throw Skeleton.Todo;

    public KZCharacterBase? SpawnBattlePlayer(KZCharacterBase spawner, int characterId, KZGameBattleStandPos pos, bool playSpawnReel) =>
        throw Skeleton.Todo;

    public void PlaySpawnReel(KZCharacterBase character) => throw Skeleton.Todo;

    public void AddLinkerCharacter(KZCharacterBase character, bool moveAway) => throw Skeleton.Todo;

    /// <summary>Null when nobody in the battle has the id.</summary>
    public KZCharacterBase? GetRoundPlayer(int instanceId) => throw Skeleton.Todo;

    public KZCharacterBase? GetRoundPlayer(KZGameBattleStandPos pos, bool isLeft, bool isContainBulk) =>
        GetRoundPlayer((int)pos, isLeft, isContainBulk);

    /// <param name="isContainBulk">Also finds a big character by its second slot.</param>
    public KZCharacterBase? GetRoundPlayer(int pos, bool isLeft, bool isContainBulk) => throw Skeleton.Todo;

    /// <summary>The side at the moment of the call, for the caller to change.</summary>
    public OrderedDictionary<int, KZCharacterBase> GetCopySelfRoundPlayers() => throw Skeleton.Todo;

    /// <inheritdoc cref="GetCopySelfRoundPlayers"/>
    public OrderedDictionary<int, KZCharacterBase> GetCopyEnemyRoundPlayers() => throw Skeleton.Todo;

    public void DoCopyRoundPlayers() => throw Skeleton.Todo;

    public bool HasSameCharacterModel(KZCharacterBase character) => false /* Skeleton.Todo */;

    public KZCharacterBase? GetNextActionHero() => throw Skeleton.Todo;

    /// <summary>Draws once. 0 for an unknown pack, -1 when nothing could be drawn.</summary>
    public int RndMonsterInList(string packId, RndWeightGenerator picker) => throw Skeleton.Todo;
}
