using Engine;
using Engine.UI;
using static KZ.KZSysEventType;

namespace KZ;

/// <summary>
/// The screen through which battles are played. In each tick it reads the current round and the flags of <see cref="KZBattleStatus"/>. It
/// turns the player's taps into commands for the round, and chooses the commands of enemies itself.
/// </summary>
public sealed partial class UIBattleHUD : IUIBase
{
    public Label roundNumber = null!;
    public SceneObject skillPanel = null!, bagPanel = null!;

    /// <summary>Not used: always hidden.</summary>
    public Button btnSkip = null!;

    /// <summary>Asks whether the fight is to be called off.</summary>
    public SceneObject systemPanel = null!;

    public UIInternalBuffDetails buffDetails = null!;

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>The events that the HUD listens to while it is shown, in the order of their registration.</summary>
    (KZSysEventType Event, KZSysEventMgr.KZEventDelegate Handler)[] Listeners =>
    [
        (BATTLE_START, OnBattleStart),
        (BATTLE_NEW_ROUND, OnNewRound),
        (BATTLE_PASS_ROUND, OnPassRound),
        (BATTLE_OVER_WIN, OnBattleEndWin),
        (BATTLE_OVER_LOSE, OnBattleEndLose),
        (BATTLE_BUFF_ADD, OnAddOneBuff),
        (BATTLE_BUFF_REMOVE, OnRemoveOneBuff),
        (BATTLE_BUFF_UPDATE_LAYER, OnUpdateBuff),
        (BATTLE_HUD_OP, OnHpBarOp),
        (BATTLE_RELIVE_HEROS, OnRelivePlayers),
        (BATTLE_SUMMON, OnSummonPlayers),
    ];

    public void UpdateRound() => roundNumber.Text = $"{KZBattleStatus.curRound}";

    public override void OnShow()
    {
        base.OnShow();
        DisableSkillButtons();
        foreach (var (type, handler) in Listeners) KZSysEventMgr.RegEvent(type, handler);
        m_uSkillInfo.SetActive(false);
    }

    public override void OnTick(float dt)
    {
        base.OnTick(dt);
        UpdateOP();
    }

    public override void OnHide()
    {
        base.OnHide();
        foreach (var (type, handler) in Listeners) KZSysEventMgr.UnRegEvent(type, handler);
        if (bagPanel.Active) CloseBag();
    }

    protected override void OnPreInit()
    {
        base.OnPreInit();
        InitBag();
        btnSkip.Object.SetActive(false);
        RefreshCharInfo(Battle.GetNextActionHero());
        foreach (var cell in SkillCells) cell.actived.SetActive(false);
    }

    protected override void OnInit()
    {
        base.OnInit();
        AddHpBars();
        UpdateRound();
        StartBag();
    }

    void UpdateOP()
    {
        CheckNewRoundPlayer();
        AIOperation(Time.Delta);
        UpdateHpBars();
        UpdateBagPanelClosing();
        TryExit();
        TryRevive();
    }

    void OnBattleStart(KZSysEventCtx? ctx) => AddHpBars();
    void OnNewRound(KZSysEventCtx? ctx) { }
    void OnRelivePlayers(KZSysEventCtx? ctx) => ReCreateHpBars();
    void OnSummonPlayers(KZSysEventCtx? ctx) => ReCreateHpBars();
}
