using static KZ.UIBarStatusType;

namespace KZ;

// Follows the round from turn to turn.
public sealed partial class UIBattleHUD
{
    /// <summary>The character whose turn is shown; null before the first one.</summary>
    KZCharacterBase? _pCurTurn;

    /// <summary>The round of that turn.</summary>
    KZGameBattleRound? _pCurRound;

    /// <summary>The <see cref="KZGameBattleRound.roundActionIndex"/> of that turn. Each round restarts the count.</summary>
    int _nCurActiveIdx;

    /// <summary>Whether the HUD shows the round's present turn. A tap can come before the HUD's step in the frame after a turn has begun.</summary>
    bool IsShown(KZGameBattleRound round) =>
        round.curPlayer == _pCurTurn && round == _pCurRound && round.roundActionIndex == _nCurActiveIdx;

    void CheckNewRoundPlayer()
    {
        if (Battle.curRound is not { } round) return;
        var player = round.curPlayer;
        if (!player || IsShown(round)) return;
        if (round.curRoundState is not (RoundState.Action or RoundState.OmitShow)) return;

        var previous = _pCurTurn;
        _pSkillCtx = new();
        if (previous) DoSetPlayerStatus(previous, STATUS_HIDETURN);
        _nSkillState = SkillState.Skill;
        _pCurTurn = player;
        _nHpBarOp = BarFade.CONST_HPBAR_SHOW;
        hpBarGroup.Alpha = 1;
        _pCurRound = round;
        _nCurActiveIdx = round.roundActionIndex;
        ResetHpBars();
        RefreshCharInfo(player.isLeftSide ? player : Battle.GetNextActionHero());
        DoSetPlayerStatus(player, STATUS_SELFTURN);
        Battle.SetCurTurnCharacter(player);
        _fStateDuration = 0;
        _bIsSkillReleased = _bIsDoSwitch = false;
        _nSimpleAIState = AiStep.Skill;
        _iSelectSkillIdx = -1;
        _pSDSkill = null;
        if (round.curRoundState == RoundState.OmitShow) DisableSkillButtons();
    }
}
