using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

// The skill buttons and what is shown about the chosen skill.
public sealed partial class UIBattleHUD
{
    const int SKILL_BTN_COUNT = 4;

    static readonly Color s_usable = Color.White, s_unusable = new(0, 1, 1);

    public UIInternalSkillIconCell skillCell0 = null!, skillCell1 = null!, skillCell2 = null!, skillCell3 = null!;
    public Button btnSkill0 = null!, btnSkill1 = null!, btnSkill2 = null!, btnSkill3 = null!;
    public Button btnSwitch = null!;

    /// <summary>Highlights the button for changing places when the hero can't use any skill in this round.</summary>
    public SceneObject switchBtnCircle = null!;

    /// <summary>Has a <see cref="UIInternalSkillInfo"/>.</summary>
    public SceneObject m_uSkillInfo = null!;

    /// <summary>The frame around the chosen skill.</summary>
    public SceneObject m_uSkillSelect = null!;

    /// <summary>Seen while the player chooses a place to move to.</summary>
    public SceneObject switchTip = null!;

    /// <summary>Seen over the description of a skill that can't be used.</summary>
    public SceneObject skillInvalidTip = null!;

    /// <summary>Why the acting hero can't use a skill, by the skill's id. Empty while no hero acts.</summary>
    readonly Dictionary<string, SkillBlock> _mSkillsStates = [];

    /// <summary>The skills on the buttons.</summary>
    List<SDBattleSkill> _lSkillList = [];

    UIInternalSkillIconCell? _pPreSelSkillCell;
    UIInternalSkillInfo? _pSkillInfo;

    UIInternalSkillIconCell[] SkillCells => field ??= [skillCell0, skillCell1, skillCell2, skillCell3];
    Button[] SkillButtons => field ??= [btnSkill0, btnSkill1, btnSkill2, btnSkill3];

    void RefreshCharSkills(KZCharacterBase character)
    {
        _lSkillList = character.runData.skillDataList;
        _mSkillsStates.Clear();
        var isActing = character.entityType == KZEntityType.MainHero && character == _pCurTurn;
        for (var i = 0; i < SKILL_BTN_COUNT; i++) ShowSkill(i, character, isActing);

        AllowSwitch(character.isLeftSide && character == _pCurTurn);
        switchBtnCircle.SetActive(btnSwitch.Interactable && character.runData.roundValidSkillList.Count == 0);
        m_uSkillSelect.SetActive(false);
    }

    /// <summary>
    /// A skill that the acting hero can't use is dark, but can be tapped to see why. The skills of others look normal, but can't be tapped.
    /// </summary>
    void ShowSkill(int index, KZCharacterBase character, bool isActing)
    {
        var cell = SkillCells[index];
        var skill = index < _lSkillList.Count ? _lSkillList[index] : null;
        cell.noneSkillIcon.SetActive(skill is null);
        cell.skillIcon.Object.SetActive(skill is not null);
        cell.skillNameLight.Text = cell.skillNameDark.Text = skill?.SkillName ?? "";
        cell.selected.SetActive(false);

        var block = SkillBlock.None;
        if (skill is not null)
        {
            ShowIcon(cell.skillIcon, skill);
            if (isActing) block = BlockOf(skill, character);
        }
        if (block != SkillBlock.None)
            cell.invalidText.Text = LocalizationHelper.GetLocalDict(
                block.HasFlag(SkillBlock.Stand) ? "BATTLE_SKILL_STAND_INVALID" : "BATTLE_SKILL_TARGET_INVALID");
        cell.invalidObject.SetActive(block != SkillBlock.None);
        SetButtonDisableGreyStatus(cell, block == SkillBlock.None);
        SkillButtons[index].Interactable = isActing && skill is not null;
    }

    /// <summary>Keeps the old icon when the picture is missing.</summary>
    static void ShowIcon(Image icon, SDBattleSkill skill)
    {
        var path = $"BundleResources/UI/BattleIcon/SkillIcon/{skill.SkillIcon}";
        if (ResourcesLoad.LoadObject(path, typeof(Sprite)) is Sprite sprite) icon.Sprite = sprite;
    }

    SkillBlock BlockOf(SDBattleSkill skill, KZCharacterBase character)
    {
        var block = SkillBlock.None;
        if (!KZGameBattleHelper.IsSkillValidForStandpoint(skill, character)) block |= SkillBlock.Stand;
        if (!KZGameBattleHelper.IsSkillHasValidTarget(character, skill)) block |= SkillBlock.Target;
        _mSkillsStates.TryAdd(skill.ID, block);
        return block;
    }

    /// <summary>The icon's material shows it in grey where the colour has no red.</summary>
    static void SetButtonDisableGreyStatus(UIInternalSkillIconCell cell, bool isUsable)
    {
        cell.skillNameLight.Object.SetActive(isUsable);
        cell.skillNameDark.Object.SetActive(!isUsable);
        cell.skillIcon.Color = isUsable ? s_usable : s_unusable;
    }

    void DisableSkillButtons()
    {
        AllowSwitch(false);
        switchBtnCircle.SetActive(false);
        foreach (var button in SkillButtons) button.Interactable = false;
        foreach (var cell in SkillCells) SetButtonDisableGreyStatus(cell, isUsable: false);
    }

    /// <summary>The button's caption can be a <see cref="Selectable"/> too, which then looks disabled with it.</summary>
    void AllowSwitch(bool isAllowed)
    {
        foreach (var part in btnSwitch.GetAllBelow<Selectable>(inactive: true)) part.Interactable = isAllowed;
    }

    void MarkSkillCell(UIInternalSkillIconCell cell)
    {
        if (_pPreSelSkillCell) _pPreSelSkillCell.selected.SetActive(false);
        _pPreSelSkillCell = cell;
        cell.selected.SetActive(true);
        m_uSkillSelect.Transform.LocalPosition = cell.Transform.LocalPosition;
        m_uSkillSelect.SetActive(true);
    }

    void UnmarkSkillCell()
    {
        if (!_pPreSelSkillCell) return;
        _pPreSelSkillCell.selected.SetActive(false);
        m_uSkillSelect.SetActive(false);
    }

    /// <param name="st">False shows the attributes in place of a skill.</param>
    void SetSkillInfo(SDBattleSkill? skill, bool st, KZCharacterBase? character, SkillBlock skillStatus)
    {
        skillInvalidTip.SetActive(st && skillStatus != SkillBlock.None);
        m_uSkillInfo.SetActive(st);
        attrList.Object.SetActive(!st);
        if (!_pSkillInfo) _pSkillInfo = m_uSkillInfo.Get<UIInternalSkillInfo>();
        if (st && skill is not null && _pSkillInfo) _pSkillInfo.ShowSkillInfo(skill, character, skillStatus);
    }
}
