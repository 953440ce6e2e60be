namespace KZ;

[Awaits("KZBattleBuffContainer",
    "add the read-write property buffContainer, created for the holder on first read, and OnStartPlayerTurn and OnFinishPlayerTurn, " +
    "which call its OnPhaseEvent with EnterTurn and FinishTurn and no context")]
public sealed partial class KZCharacterRunData
{
    public KZGameBattleStandPos battleStandPos { get; set; }

    /// <summary>The slot that the character is moving to.</summary>
    public KZGameBattleStandPos waitSetBattleStandPos { get; set; }

    /// <summary>The slot before the last imprisonment.</summary>
    public KZGameBattleStandPos lastBattleStandPos { get; set; }

    /// <summary>The action points that are left in this round.</summary>
    public int iActionPoint { get; set; }

    /// <summary>The turns that the character still has to skip.</summary>
    public int iDelayActionCount { get; set; }

    /// <summary>Added to Spd at the start of each round.</summary>
    public float AdditionalSpeed { get; set; }

    /// <summary>The speed by which this round orders its turns.</summary>
    public float fCurSpeedDelta { get; private set; }

    /// <summary>The battle statistics: null before the first battle, and kept from then on.</summary>
    public KZBattleAnalysis? analysis { get; private set; }

    public void SetBattlePosition(int pos) => battleStandPos = (KZGameBattleStandPos)pos;

    public void SetWaitBattlePosition(KZGameBattleStandPos pos) => waitSetBattleStandPos = pos;

    public void SetWaitBattlePosition(int pos) => SetWaitBattlePosition((KZGameBattleStandPos)pos);

    public void DoSetWaitBattlePosition() => battleStandPos = waitSetBattleStandPos;

    public void ReSetWaitBattlePosition() => waitSetBattleStandPos = battleStandPos;

    /// <summary>0 spends one point, and a negative number adds points.</summary>
    public void UseActionPoint(int usePoint)
    {
        iActionPoint -= usePoint == 0 ? 1 : usePoint;
        KZBattleStatus.isActionPointChange = true;
    }

    public void UseDelayActionCount()
    {
        fCurSpeedDelta = 0;
        iDelayActionCount--;
    }

    public void OnResetRound()
    {
        fCurSpeedDelta = GetAttrTotalValue(KZCharacterAttrType.Spd) + AdditionalSpeed;
        iActionPoint = (int)GetAttrTotalValue(KZCharacterAttrType.ActionPoint);
        KZBattleStatus.isActionPointChange = true;
    }

    [Awaits("KZBattleBuffContainer", "first call the container's OnPhaseEvent (EnterBattle, no context)")]
    public void OnStartBattle() => CreateAnalysis();

    [Awaits("KZBattleBuffContainer", "first call the container's OnPhaseEvent (FinishBattle, no context), then its AfterBattleHandle")]
    public void OnFinishBattle() => ClearBlock();

    /// <summary>Does nothing when there is a record already.</summary>
    public void CreateAnalysis() => analysis ??= new()
    {
        InstID = instanceId,
        sdCharID = sdCharacter?.ID ?? 0,
        isLeft = holder && holder.isLeftSide,
        pos = battleStandPos,
        name = sCharacterName,
    };

    public void AddAnalysis(KZAnalysisType type, float value)
    {
        CreateAnalysis();
        analysis!.AddAnalysis(type, value);
    }
}
