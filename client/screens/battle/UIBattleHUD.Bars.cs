using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using static KZ.UIBarStatusType;

namespace KZ;

// The bars over the characters.
public sealed partial class UIBattleHUD
{
    enum BarFade { None, CONST_HPBAR_SHOW, CONST_HPBAR_HIDE }

    /// <summary>The templates of the bars for characters that fill one place, and for those that fill two.</summary>
    public UIInternalBarInfo hpBarTemplate = null!, hpBarTemplate2 = null!;

    /// <summary>Switched on and off with the templates of the bars.</summary>
    public SceneObject arrowTemplate = null!;

    /// <summary>How many pixels a bar lies above its character's place.</summary>
    public float HpBarOffset = 50;

    public CanvasGroup hpBarGroup = null!;

    /// <summary>Seconds in which the bars fade in or out.</summary>
    public float hpBarDuration = 0.5f;

    /// <summary>By instance id.</summary>
    readonly Dictionary<int, UIInternalBarInfo> _mHpBarPlayerMap = [];

    /// <summary>Collects the ids of dying characters, whose bars are removed after the loop over the map.</summary>
    readonly List<int> _lShoudClear = [];

    /// <summary>The bars of dying characters. They hide themselves, and are destroyed when all bars are recreated.</summary>
    readonly List<UIInternalBarInfo> _droppedBars = [];

    BarFade _nHpBarOp;

    /// <summary>The middle of the canvas when the bars were last placed. It moves when the canvas is fitted to a new screen size.</summary>
    Vector3 _barsCenter;

    void AddHpBars()
    {
        ShowBarTemplates(true);
        foreach (var id in Battle.SelfRoundPlayerInstIDs) AddHpBar(id);
        foreach (var id in Battle.EnemyRoundPlayerInstIDs) AddHpBar(id);
        ShowBarTemplates(false);
        _nHpBarOp = BarFade.CONST_HPBAR_HIDE;
        hpBarGroup.Alpha = 0;
    }

    void ShowBarTemplates(bool isShown)
    {
        hpBarTemplate.Object.SetActive(isShown);
        hpBarTemplate2.Object.SetActive(isShown);
        arrowTemplate.SetActive(isShown);
    }

    void AddHpBar(int id)
    {
        var character = Battle.GetRoundPlayer(id);
        if (!character || _mHpBarPlayerMap.ContainsKey(id)) return;
        var template = character.runData.iBulk == 2 ? hpBarTemplate2 : hpBarTemplate;
        var made = EngineUtils.AddChild(template.Transform.Parent!.Object, template.Object);
        var bar = made.Get<UIInternalBarInfo>()!;
        bar.InitStatus(0, id, HpBarOffset);
        bar.SetBtnCallback(OnTapBar);
        bar.SetHoldPressedCallback(OnHoldBar);
        bar.Refused = TellWhyNot;
        bar.InitHp();
        bar.UpdateHpBarPos();
        bar.UpdateActionPoint();
        _mHpBarPlayerMap[id] = bar;
        UpdateBuffs(id);
    }

    void OnTapBar(int id)
    {
        if (_pCurTurn && _pCurTurn.entityType == KZEntityType.MainHero) OnSelectPlayer(id);
    }

    void OnHoldBar(int id) => ShowDetails(Battle.GetRoundPlayer(id));

    void ReCreateHpBars()
    {
        foreach (var bar in _mHpBarPlayerMap.Values.Concat(_droppedBars))
            if (bar) SceneObject.Destroy(bar.Object);
        _mHpBarPlayerMap.Clear();
        _droppedBars.Clear();
        AddHpBars();
        hpBarGroup.Alpha = 1;
        _nHpBarOp = BarFade.CONST_HPBAR_SHOW;
    }

    void OnHpBarOp(KZSysEventCtx? ctx)
    {
        const int Show = 1;
        const float Shortest = 0.01f;
        if (ctx is null) return;
        _nHpBarOp = ctx.intParam1 == Show ? BarFade.CONST_HPBAR_SHOW : BarFade.CONST_HPBAR_HIDE;
        if (float.TryParse(ctx.strParam1, out var seconds)) hpBarDuration = MathF.Max(seconds, Shortest);
    }

    void UpdateHpBars()
    {
        if (KZBattleStatus.isHpChange && _pShowInfoChar) ShowValues(_pShowInfoChar.runData);
        FadeBars(Time.Delta);
        if (KZBattleStatus.isActionPointChange)
        {
            KZBattleStatus.isActionPointChange = false;
            foreach (var bar in _mHpBarPlayerMap.Values) bar.UpdateActionPoint();
        }
        if (KZBattleStatus.isHpChange || KZBattleStatus.isHasCharacterMoving || hpBarGroup.Transform.Position != _barsCenter)
        {
            _barsCenter = hpBarGroup.Transform.Position;
            KZBattleStatus.isHpChange = KZBattleStatus.isHasCharacterMoving = false;
            UpdateHpAndPlaces();
        }
        if (KZBattleStatus.isHpSliderChange && _nHpBarOp == BarFade.CONST_HPBAR_SHOW)
        {
            KZBattleStatus.isHpSliderChange = false;
            foreach (var bar in _mHpBarPlayerMap.Values) KZBattleStatus.isHpSliderChange |= bar.UpdateHpChange();
        }
    }

    /// <summary>The bars fade only during a skill and at both ends of a battle.</summary>
    void FadeBars(float delta)
    {
        var mayFade = KZBattleStatus.isSkilling || KZBattleStatus.isExitingBattle || KZBattleStatus.isEnteringBattle
            || (hpBarGroup.Alpha > 0 && HpBarOffset < 1);
        if (!mayFade) return;
        var step = delta / hpBarDuration;
        if (_nHpBarOp == BarFade.CONST_HPBAR_HIDE && hpBarGroup.Alpha > 0)
        {
            hpBarGroup.Alpha = MathF.Max(hpBarGroup.Alpha - step, 0);
            if (hpBarGroup.Alpha == 0) _nHpBarOp = BarFade.None;
        }
        if (_nHpBarOp == BarFade.CONST_HPBAR_SHOW && hpBarGroup.Alpha < 1) hpBarGroup.Alpha = MathF.Min(hpBarGroup.Alpha + step, 1);
        if (KZBattleStatus.isExitingBattle) _nHpBarOp = BarFade.CONST_HPBAR_HIDE;
    }

    void UpdateHpAndPlaces()
    {
        foreach (var (id, bar) in _mHpBarPlayerMap)
        {
            bar.UpdateHp();
            bar.UpdateHpBarPos();
            if (bar.IsShouldMove) _lShoudClear.Add(id);
        }
        foreach (var id in _lShoudClear)
        {
            _mHpBarPlayerMap.Remove(id, out var bar);
            _droppedBars.Add(bar!);
        }
        _lShoudClear.Clear();
    }

    void OnAddOneBuff(KZSysEventCtx? ctx) => OnBuffChange(ctx);
    void OnRemoveOneBuff(KZSysEventCtx? ctx) => OnBuffChange(ctx);
    void OnUpdateBuff(KZSysEventCtx? ctx) => OnBuffChange(ctx);

    void OnBuffChange(KZSysEventCtx? ctx)
    {
        if (ctx is not null) UpdateBuffs(ctx.intParam1);
    }

    /// <summary>Shows one icon for all buffs with the same id.</summary>
    void UpdateBuffs(int instanceId)
    {
        var character = Battle.GetRoundPlayer(instanceId);
        if (!character || !_mHpBarPlayerMap.TryGetValue(instanceId, out var bar)) return;
        var icons = UIInternalBuffDetails.ShownBuffsOf(character)
            .GroupBy(static buff => buff.sBuffId)
            .Select(static same => new UIBuffStatusObject
            {
                sBuffResId = same.First().sdBuff.BufIconID,
                sBufCnt = same.Sum(static buff => buff.iCurLayer),
            });
        bar.UpdateBuffList([.. icons]);
    }

    /// <summary>Does nothing when the character has no bar.</summary>
    void DoSetPlayerStatus(KZCharacterBase character, UIBarStatusType status)
    {
        if (character.isLeftSide)
        {
            status |= STATUS_SET_LEFT_SIDE;
            if (character == _pCurTurn) status |= STATUS_COVER_SELF;
        }
        if (_mHpBarPlayerMap.TryGetValue(character.instanceId, out var bar)) bar.SetStatus(status);
    }

    void ResetHpBars()
    {
        foreach (var bar in _mHpBarPlayerMap.Values) bar.ResetStatus();
        SetSkillInfo(null, false, null, SkillBlock.None);
        Battle.ClearSkillTargetStatus();
        Battle.SetCurTurnCharacter(null);
    }
}
