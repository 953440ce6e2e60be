using System.Collections.Generic;
using Engine;

namespace KZ;

public sealed partial class KZGameBattleMgr
{
    public KZLevelBattleAgent? BattleArenaRoot { get; set; }

    /// <summary>Keys 1 to 24, and 111 to 124 for the mirrored ones.</summary>
    public Dictionary<int, SceneObject> ShowingPosMap { get; } = [];

    public void AddBattlePosition(KZLevelBattleAgent marker) => throw Skeleton.Todo;

    public void ClearBattlePositionAgents() => throw Skeleton.Todo;

    public SceneObject? GetBattleStandPosAgent(KZGameBattleStandPos pos, bool isLeft) => GetBattleStandPosAgent((int)pos, isLeft);

    public SceneObject? GetBattleStandPosAgent(int pos, bool isLeft) => throw Skeleton.Todo;

    /// <summary>
    /// On null, the round's PlaceOf keeps the character where it stands.
    /// </summary>
    public SceneObject? GetBattleStandPosAgent(KZGameBattleStandPos pos, bool isLeft, int bulk) => throw Skeleton.Todo;

    public Vector3 GetBattleStandPosition(KZGameBattleStandPos pos, bool isLeft) => GetBattleStandPosition((int)pos, isLeft);

    public Vector3 GetBattleStandPosition(int pos, bool isLeft) => throw Skeleton.Todo;

    public SceneObject GetEnterBattleStandObejct() => throw Skeleton.Todo;

    public void InitShowingPos() => throw Skeleton.Todo;

    public float GetRotationTweak(KZGameBattleStandPos pos, bool isLeft) => throw Skeleton.Todo;

    /// <summary>
    /// CreateMoveAgent calls Init on the result at once, which reads moveChar, so the character
    /// must be set by then.
    /// </summary>
    public BattleRoundMoveAgent GetCachedMoveAgent(KZCharacterBase character, Vector3 destination, float duration, float speed, int moveType) =>
        throw Skeleton.Todo;

    /// <summary>
    /// Arrive takes the agent off the moving list first, because IsSideMoving dereferences moveChar
    /// of listed agents.
    /// </summary>
    public void OnDetachMoveAgent(BattleRoundMoveAgent agent) => throw Skeleton.Todo;
}
