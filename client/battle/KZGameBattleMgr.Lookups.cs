using System.Collections.Generic;
using System.Linq;
using static KZ.KZGameBattleStandPos;

namespace KZ;

// Finds the characters in the battle.
public sealed partial class KZGameBattleMgr
{
    /// <summary>The player's side, on the left, in the order of joining. Only the manager changes it.</summary>
    public OrderedDictionary<int, KZCharacterBase> SelfRoundPlayers => _mSelfRoundPlayers;

    /// <summary>The enemy's side, on the right.</summary>
    /// <inheritdoc cref="SelfRoundPlayers"/>
    public OrderedDictionary<int, KZCharacterBase> EnemyRoundPlayers => _mEnemyRoundPlayers;

    public IReadOnlyList<int> SelfRoundPlayerInstIDs => _mSelfRoundPlayers.Keys;
    public IReadOnlyList<int> EnemyRoundPlayerInstIDs => _mEnemyRoundPlayers.Keys;

    /// <summary>A copy of the side as it is now, which the caller may change.</summary>
    public OrderedDictionary<int, KZCharacterBase> GetCopySelfRoundPlayers() => new(_mSelfRoundPlayers);

    /// <inheritdoc cref="GetCopySelfRoundPlayers"/>
    public OrderedDictionary<int, KZCharacterBase> GetCopyEnemyRoundPlayers() => new(_mEnemyRoundPlayers);

    /// <summary>For loops in which a buff may begin or end, because it can summon another character.</summary>
    KZCharacterBase[] CopyBothSides() => [.. _mSelfRoundPlayers.Values, .. _mEnemyRoundPlayers.Values];

    /// <summary>Also finds characters that <see cref="AddLinkerCharacter"/> has set aside, but not the dead that have left.</summary>
    public KZCharacterBase? GetRoundPlayer(int instanceId)
    {
        if (_mSelfRoundPlayers.TryGetValue(instanceId, out var hero)) return hero;
        if (_mEnemyRoundPlayers.TryGetValue(instanceId, out var enemy)) return enemy;
        return _mLinkerCharacters.GetValueOrDefault(instanceId);
    }

    /// <param name="isContainBulk">Whether a character of two slots is found on its second one too.</param>
    public KZCharacterBase? GetRoundPlayer(KZGameBattleStandPos slot, bool isLeft, bool isContainBulk)
    {
        foreach (var player in (isLeft ? _mSelfRoundPlayers : _mEnemyRoundPlayers).Values)
        {
            if (player.IsPaused || !KZGameBattleHelper.IsCharacterInBattlePos(slot, player)) continue;
            if (isContainBulk || player.runData.battleStandPos == slot) return player;
        }
        return null;
    }

    /// <inheritdoc cref="GetRoundPlayer(KZGameBattleStandPos, bool, bool)"/>
    public KZCharacterBase? GetRoundPlayer(int slot, bool isLeft, bool isContainBulk) =>
        GetRoundPlayer((KZGameBattleStandPos)slot, isLeft, isContainBulk);

    /// <summary>Whether another character has the same model, so that this one needs its own materials.</summary>
    public bool HasSameCharacterModel(KZCharacterBase character)
    {
        if (!_mCharModelIds.TryGetValue(character.instanceId, out int modelId)) return false;
        foreach (var (instanceId, other) in _mCharModelIds)
            if (instanceId != character.instanceId && other == modelId) return true;
        return false;
    }

    /// <summary>The fastest hero with action points left; without one the fastest. Null for an empty side.</summary>
    public KZCharacterBase? GetNextActionHero()
    {
        List<KZCharacterBase> bySpeed = [.. _mSelfRoundPlayers.Values];
        bySpeed.SortStable(KZGameBattleHelper.CompareBattleSpeed);
        var next = bySpeed.Find(static hero => hero.runData.iActionPoint > 0);
        return next ? next : bySpeed.FirstOrDefault();
    }
}
