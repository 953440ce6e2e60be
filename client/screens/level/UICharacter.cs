using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// The party, one member at a time: values, skills, domains and equipment, and the bag that all share. During a battle equipment and bag
/// can't be used.
/// </summary>
public sealed partial class UICharacter : IUIBase
{
    const int InfoSubpage = 0, DomainSubpage = 1, BagSubpage = 2;

    /// <summary>Removes the red from images of disabled toggles.</summary>
    static readonly Color s_disabledTint = new(0, 1, 1, 1);

    static readonly Color s_disabledText = new(0.5f, 0.5f, 0.5f);

    public Label characterNameText = null!, hpText = null!, currencyText = null!;
    public Image characterPicture = null!;
    public Slider hpSlider = null!;

    /// <summary>A list of <see cref="UICharacterAttrCell"/>.</summary>
    public UIBaseList attrList = null!;

    /// <summary>A list of <see cref="UICharacterSkillCell"/>.</summary>
    public UIBaseList skillList = null!;

    /// <summary>The members' heads. The parent of each is hidden while there is no such member, and a toggle on or above it selects the member.</summary>
    public Image[] characterImageArray = [];

    public Toggle[] subpageToggleArray = [];
    public SceneObject[] subpageObjectArray = [];

    List<KZCharacterData> _characterList = [];
    int _curCharacterIndex;
    bool _inBattle;

    /// <summary>The label colour of a subpage's toggle that can be used.</summary>
    Color _initDomainToggleTextColor = Color.White;

    KZCharacterData Current => _characterList[_curCharacterIndex];

    /// <param name="subType">The index of the subpage to show.</param>
    /// <param name="battleRunData">In a battle, the data of the hero whose turn it is; else null.</param>
    public void Set(List<KZCharacterData> characterList, int subType, KZCharacterRunData? battleRunData)
    {
        _characterList = characterList;
        InitCharacterUI(battleRunData);
        UpdateView();
        InitSubpageUI(subType);
    }

    public void InitCharacterUI(KZCharacterRunData? battleRunData)
    {
        _inBattle = battleRunData is not null;
        var turn = _characterList.FindIndex(member => member.iCharacterID == battleRunData?.sdCharacter?.ID);
        if (turn >= 0) _curCharacterIndex = turn;

        for (var i = 0; i < characterImageArray.Length; i++)
        {
            var head = characterImageArray[i];
            var isMember = i < _characterList.Count;
            head.Transform.Parent!.Object.SetActive(isMember);
            if (!isMember) continue;
            ShowPicture(head, _characterList[i].runtimeData.sdCharModel?.HeadPath);
            if (i == _curCharacterIndex) HeadToggle(i).SetSilently(true);
        }
        _initDomainToggleTextColor = LabelOf(subpageToggleArray[InfoSubpage]).Color;
    }

    public void InitSubpageUI(int subType)
    {
        if (_inBattle) SetUsable(subpageToggleArray[BagSubpage], false);
        var toggle = subpageToggleArray[subpageToggleArray[subType].Interactable ? subType : InfoSubpage];
        // A toggle that is on already reports nothing.
        toggle.SetSilently(true);
        OnSubpageToggleValueChanged(System.Array.IndexOf(subpageToggleArray, toggle));
    }

    [Message]
    public void OnCharacterToggleValueChanged(int index)
    {
        if (!HeadToggle(index).Value) return;
        _curCharacterIndex = System.Math.Min(index, _characterList.Count - 1);
        UpdateView();
        OnClickDomainPage(0);
    }

    [Message]
    public void OnSubpageToggleValueChanged(int index)
    {
        if (!subpageToggleArray[index].Value) return;
        for (var i = 0; i < subpageObjectArray.Length; i++) subpageObjectArray[i].SetActive(i == index);
        if (index == DomainSubpage && !_UIDomainPage) OnClickDomainPage(0);
    }

    [Message] public void OnClickCloseButton() => CloseMe();

    public override void OnShow()
    {
        base.OnShow();
        KZBattleStatus.isOpenedCharacterInfo = true;
    }

    public override void OnHide()
    {
        base.OnHide();
        KZBattleStatus.isOpenedCharacterInfo = false;
        // When the game ends, the tables may be destroyed before the screen.
        if (StaticDataManager.Instance) WwiseHelper.SetState(SDSoundState.GetElement("Layout_Close"));
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_characterList.Count == 0) return;
        var runData = Current.runtimeData;
        characterNameText.Text = runData.sdCharacter?.Name ?? "";
        ShowPicture(characterPicture, runData.sdCharModel?.PicturePath);
        hpText.Text = runData.HpText;
        hpSlider.Value = runData.fHpPercent;
        ShowEquipment(runData);
        ShowDomainPages(runData);
        attrList.SetData(UICharacterAttrCell.DataOf(KZCharacterAttrShow.levelAttrArray, runData));
        ShowSkills(runData);
        ShowBag();
    }

    static void ShowPicture(Image image, string? path)
    {
        image.Sprite = ResourcesLoad.LoadObject(path, typeof(Sprite)) as Sprite;
        image.TakeNativeSize();
    }

    static Label LabelOf(Toggle toggle) => toggle.GetBelow<Label>(inactive: true)!;

    /// <summary>A member only gets its own active skills in its first battle. Until then its row tells which those will be.</summary>
    void ShowSkills(KZCharacterRunData runData)
    {
        List<object?> skills = [];
        IEnumerable<SDBattleSkill> actives = runData.skillDataList;
        if (runData.skillDataList.Count == 0) actives = RowLookup.Listed(runData.sdCharacter?.Skills ?? "", SDBattleSkill.GetElement);
        foreach (var skill in actives) skills.Add(new KZSkillData(skill));
        foreach (var id in runData.passiveSkillList)
            if (SDPassiveSkill.GetElement(id).OrLog(id) is { } passive) skills.Add(new KZSkillData(passive));
        skillList.datas = [.. skills];
    }

    Toggle HeadToggle(int index) => characterImageArray[index].GetAbove<Toggle>(inactive: true)!;

    void SetUsable(Toggle toggle, bool isUsable)
    {
        toggle.Interactable = isUsable;
        toggle.Target!.Color = isUsable ? Color.White : s_disabledTint;
        LabelOf(toggle).Color = isUsable ? _initDomainToggleTextColor : s_disabledText;
    }
}
