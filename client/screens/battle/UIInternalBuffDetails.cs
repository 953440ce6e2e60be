using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using static KZ.KZSysEventType;

namespace KZ;

/// <summary>
/// Shows one character of a battle: its live model, attributes and buffs. The arrows switch to the next character of the same side. The AI
/// waits while the panel is open.
/// </summary>
public sealed partial class UIInternalBuffDetails : ScriptComponent
{
    const int Places = 4;

    /// <summary>The events after which the panel is refreshed. An item's buffs are added and removed later than its own event.</summary>
    static readonly KZSysEventType[] s_changes = [BATTLE_ITEM_USING, BATTLE_BUFF_ADD, BATTLE_BUFF_REMOVE, BATTLE_BUFF_UPDATE_LAYER];

    public RectTransform panelTransform = null!;

    /// <summary>Shows what the model's camera sees.</summary>
    public RawImage picture = null!;

    public Label name = null!;
    public UIBaseList attrList = null!, buffList = null!;
    public Button arrowLeftButton = null!, arrowRightButton = null!;

    /// <summary>Seen when the character has no buffs to show.</summary>
    public SceneObject emptyBuffObject = null!;

    KZCharacterBase? _curCharacter;

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>The buffs that are shown to the player.</summary>
    public static IEnumerable<KZBattleBuff> ShownBuffsOf(KZCharacterBase character)
    {
        const int Shown = 2;
        return character.buffContainer.GetExistBuffList().Where(static buff => !buff.bDirty && buff.sdBuff.BufIconType == Shown);
    }

    public void UpdateDetails(KZCharacterBase character)
    {
        const float FromMiddle = 355, Height = 55;
        if (_curCharacter) DestroyModel(_curCharacter.runData.sdCharModel!.ID);
        _curCharacter = character;
        var runData = character.runData;
        CreateModel(runData.sdCharModel!);
        name.Text = runData.sdCharacter!.Name;
        attrList.SetData(UICharacterAttrCell.DataOf(KZCharacterAttrShow.battleAttrArray, runData));
        object[] buffs = [.. ShownBuffsOf(character)];
        buffList.SetData(buffs);
        emptyBuffObject.SetActive(buffs.Length == 0);

        panelTransform.AnchoredPosition = new(character.isLeftSide ? FromMiddle : -FromMiddle, Height);
        var side = character.isLeftSide ? Battle.SelfRoundPlayers : Battle.EnemyRoundPlayers;
        arrowLeftButton.Interactable = arrowRightButton.Interactable = side.Count > 1;
        Battle.SetCurTurnCharacter(null);
        Battle.SetCheckDetailCharacter(character);
    }

    [Message]
    public void OnClickCloseButton()
    {
        Object.SetActive(false);
        Battle.SetCurTurnCharacter(Battle.curRound?.curPlayer);
        Battle.SetCheckDetailCharacter(null);
    }

    [Message]
    public void OnClickLeftArrow()
    {
        if (_curCharacter && _curCharacter.isLeftSide) OnChangeCharacterHigherPos();
        else OnChangeCharacterLowerPos();
    }

    [Message]
    public void OnClickRightArrow()
    {
        if (_curCharacter && _curCharacter.isLeftSide) OnChangeCharacterLowerPos();
        else OnChangeCharacterHigherPos();
    }

    public void OnChangeCharacterHigherPos() => ChangeCharacter(1);

    public void OnChangeCharacterLowerPos() => ChangeCharacter(Places - 1);

    protected override void CreateStep() => CreateModelView();

    protected override void EnableStep()
    {
        KZBattleStatus.isOpenedCharacterInfo = true;
        ShowModelView(true);
        KZSysEventMgr.RegEvent(BATTLE_RELEASE_SKILL, OnCloseDetail);
        foreach (var change in s_changes) KZSysEventMgr.RegEvent(change, OnUseItem);
    }

    protected override void DisableStep()
    {
        KZBattleStatus.isOpenedCharacterInfo = false;
        KZSysEventMgr.UnRegEvent(BATTLE_RELEASE_SKILL, OnCloseDetail);
        foreach (var change in s_changes) KZSysEventMgr.UnRegEvent(change, OnUseItem);
        ShowModelView(false);
        _loadingMap.Clear();
    }

    protected override void DestroyStep() => DestroyModelView();

    void OnCloseDetail(KZSysEventCtx? ctx) => OnClickCloseButton();

    void OnUseItem(KZSysEventCtx? ctx)
    {
        if (_curCharacter && ctx?.intParam1 == _curCharacter.instanceId) UpdateDetails(_curCharacter);
    }

    /// <summary>Shows the character on the next occupied place, which is the same character when its side has no other.</summary>
    void ChangeCharacter(int step)
    {
        if (!_curCharacter) return;
        var place = (int)_curCharacter.runData.battleStandPos;
        for (var i = 0; i < Places; i++)
        {
            place = (place + step) % Places;
            var next = Battle.GetRoundPlayer(place, _curCharacter.isLeftSide, isContainBulk: false);
            if (!next) continue;
            UpdateDetails(next);
            return;
        }
    }
}
