using System.Collections.Generic;
using Engine;
using Reel;

namespace KZ;

// The camera goes to the side that acts.
public sealed partial class KZGameBattleShowExpress
{
    /// <summary>The bits of a queued turn: to the left side, and the short way from the middle.</summary>
    const int ToLeft = 1, FromMiddle = 2;

    /// <summary>Each becomes a bit mask of a turn.</summary>
    readonly List<int> _lCmds = [];

    /// <summary>Of the character that acted last; None before the first turn.</summary>
    KZEntityType _tlastType;

    Cutscene? _pLeftRoundTurnRot2, _pRightRoundTurnRot2, _pLeftRoundTurnRot4, _pRightRoundTurnRot4;
    bool _bIsTurning;

    /// <summary>Whether the camera is turning. The round waits for it.</summary>
    public bool IsCameraTurnning => _bIsTurning;

    /// <summary>Queues a turn when the other side begins to act.</summary>
    public void OnRoundTurn(KZCharacterBase? character)
    {
        if (!character || character.entityType == _tlastType) return;
        _lCmds.Add((character.isLeftSide ? ToLeft : 0) | (_tlastType == KZEntityType.None ? FromMiddle : 0));
        _tlastType = character.entityType;
    }

    /// <summary>Starts the next queued turn, once the opening show has ended.</summary>
    public void ExecShowCmd()
    {
        if (IsShowingOnFinished && _lCmds is [var next, ..])
        {
            _lCmds.RemoveAt(0);
            CreateRoundTurnCamera((next & ToLeft) != 0, (next & FromMiddle) != 0);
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
