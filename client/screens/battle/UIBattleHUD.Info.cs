using System;
using Engine;
using Engine.UI;

namespace KZ;

// The character whose portrait, values and skills are shown, and the panel with the details of any other.
public sealed partial class UIBattleHUD
{
    public Image HeadPic = null!;
    public Label HeadPicName = null!;
    public Label heartText = null!, pressureText = null!, blockHpText = null!;
    public SceneObject propertyPanel = null!;

    /// <summary>A list of <see cref="UICharacterAttrCell"/>.</summary>
    public UIBaseList attrList = null!;

    KZCharacterBase? _pShowInfoChar;

    [Message]
    public void OnClickCurTurnHead()
    {
        if (_pCurTurn) ShowDetails(Battle.GetRoundPlayer(_pCurTurn.instanceId));
    }

    /// <summary>Shows the party, beginning with the hero whose turn it is. Does nothing in other turns and while a skill is shown.</summary>
    [Message]
    public void OnClickCharacterInfo()
    {
        if (KZBattleStatus.isSkilling || KZBattleStatus.iBackingReelCount > 0 || !_pCurTurn || !_pCurTurn.isLeftSide) return;
        if (UIManager.OpenSingle(UITypes._UI_LEVEL_CHARACTER) is not UICharacter sheet) return;
        var party = KZDataModelMgr.getInstance.CharacterModel.matesList;
        // The party also has members that the scripts left out of this battle.
        if (KZBattleStatus.isLuaBattle) party = party.FindAll(static member => member.runtimeData.holder);
        sheet.Set(party, 0, _pCurTurn.runData);
    }

    void ShowDetails(KZCharacterBase? character)
    {
        if (_nSkillState == SkillState.Switch) ClearSkillState();
        if (!character) return;
        buffDetails.Object.SetActive(true);
        buffDetails.UpdateDetails(character);
    }

    void RefreshCharInfo(KZCharacterBase? character)
    {
        if (!character) return;
        RefreshCharSkills(character);
        if (character.runData.sdCharModel is not { } model) return;
        HeadPic.Sprite = ResourcesLoad.LoadObject(model.DialogueHeadPath, typeof(Sprite)) as Sprite;
        HeadPicName.Text = character.runData.sdCharacter?.Name ?? "";
        _pShowInfoChar = character;
        attrList.Object.SetActive(true);
        ShowValues(character.runData);
    }

    void ShowValues(KZCharacterRunData runData)
    {
        if (attrList.Object.Active) UpdateAttrList(runData);
        UpdateHealthValue(runData);
    }

    void UpdateAttrList(KZCharacterRunData runData) =>
        attrList.SetData(UICharacterAttrCell.DataOf(KZCharacterAttrShow.battleAttrArray, runData));

    void UpdateHealthValue(KZCharacterRunData runData)
    {
        heartText.Text = runData.HpText;
        pressureText.Text = $"{runData.iCurPressure} / {SDHelper.GetSDConfigValueString("PressureMaxValue")}";
        blockHpText.Text = $"{runData.blockHp}";
    }
}
