using System.Collections.Generic;
using Engine;
using Reel;

namespace KZ;

// Turns the camera to the side that acts.
public sealed partial class KZGameBattleShowExpress
{
    /// <summary>The queued camera turns, to the left side or to the right one. They start at the other side, or in the middle.</summary>
    readonly List<(bool IsToLeft, bool IsFromMiddle)> _lCmds = [];

    /// <summary>The type of the character that acted last; None before the first turn.</summary>
    KZEntityType _tlastType;

    Cutscene? _pLeftRoundTurnRot2, _pRightRoundTurnRot2, _pLeftRoundTurnRot4, _pRightRoundTurnRot4;
    bool _bIsTurning;

    /// <summary>Whether the camera is turning. The round waits for it.</summary>
    public bool IsCameraTurnning => _bIsTurning;

    /// <summary>Queues a turn when the other side begins to act.</summary>
    public void OnRoundTurn(KZCharacterBase? character)
    {
        if (!character || character.entityType == _tlastType) return;
        _lCmds.Add((IsToLeft: character.isLeftSide, IsFromMiddle: _tlastType == KZEntityType.None));
        _tlastType = character.entityType;
    }

    /// <summary>Starts the next queued turn, once the opening show has ended.</summary>
    public void ExecShowCmd()
    {
        if (IsShowingOnFinished && _lCmds is [var next, ..])
        {
            _lCmds.RemoveAt(0);
            CreateRoundTurnCamera(next.IsToLeft, next.IsFromMiddle);
        }
        if (_bIsTurning) KZBattleStatus.isHasCharacterMoving = true;
    }

    /// <summary>Turns the camera away from the side that acted last.</summary>
    public void DoReturnCamera() => CreateRoundTurnCamera(_tlastType != KZEntityType.MainHero, true);

    void CreateRoundTurnCamera(bool isLeft, bool isDegree2)
    {
        Prepare(ref _pLeftRoundTurnRot2, "BattleReelLeftTurn2");
        Prepare(ref _pLeftRoundTurnRot4, "BattleReelLeftTurn4");
        Prepare(ref _pRightRoundTurnRot2, "BattleReelRightTurn2");
        Prepare(ref _pRightRoundTurnRot4, "BattleReelRightTurn4");

        var turn = (isLeft, isDegree2) switch
        {
            (true, true) => _pLeftRoundTurnRot2,
            (true, false) => _pLeftRoundTurnRot4,
            (false, true) => _pRightRoundTurnRot2,
            (false, false) => _pRightRoundTurnRot4,
        };
        if (turn) turn.Rewind();
        _bIsTurning = true;
        StagedReel.Play(turn, "default", WrapMode.Once, out _, () =>
        {
            _bIsTurning = false;
            if (KZBattleStatus.isExitingBattle) CreateBattleShowReels(false);
        });
    }

    static void Prepare(ref Cutscene? turn, string key)
    {
        if (!turn) turn = StagedReel.Create(SDHelper.GetSDConfigValueString(key), null, key);
    }
}
