using System;
using Engine;
using Engine.UI;
using Scripting;

namespace KZ;

// Members that nothing calls.
public sealed partial class UIBattleHUD
{
    /// <summary>Seconds until the tip of a held button disappears: after a short touch, and after a longer one.</summary>
    public float TipClickDissTime = 0.2f, TipNormalDissTime = 0.5f;

    float _fTipShowTime;

    /// <summary>A simpler AI, which acts through the methods that handle the player's taps.</summary>
    public void SimpleAI(float dt)
    {
        if (!_pCurTurn || _fStateDuration < _fAIWaitTime) return;
        if (_nSimpleAIState == AiStep.Skill && !_pCurTurn.runData.IsHpDead)
        {
            _fStateDuration = 0;
            _nSimpleAIState = AiStep.Target;
            if (PickSkill(_pCurTurn) is { } skill) OnSelectSkill(skill, 0);
        }
        else if (_nSimpleAIState == AiStep.Target)
        {
            _fStateDuration = 0;
            _nSimpleAIState = AiStep.Done;
            var target = _pSDSkill is null ? null : PickTarget(_pCurTurn, _pSDSkill);
            if (target) OnSelectPlayer(target.instanceId);
        }
    }

    /// <summary>Shows the character's HP on the slider of a button: at least 1 % while the character lives.</summary>
    public void SetHpPercent(KZCharacterBase character, Button button)
    {
        const float Least = 0.01f;
        var isAlive = character.runData is not null && character.GetCurStateType < (int)KZCharacterState.StateType.E_DIEING;
        var slider = button.Transform.Find("health_bar_bg/Slider")!.Get<Slider>()!;
        slider.Value = isAlive ? MathF.Max(character.runData!.fHpPercent, Least) : 0;
    }

    /// <summary>Calls the function "OnClick" of an item of the bag.</summary>
    public void OnClickBagItem(LuaTable item)
    {
        using var click = item["OnClick"] as LuaFunction;
        click.SafeCall(item);
    }

    /// <summary>Shows a skill's description while its button is held, and for a moment after.</summary>
    public void OnLongTouchBtn(int index, int state)
    {
        const float ShortTouch = 0.2f;
        Logger.LogLine("LongTouch idx:{0}-> st:{1}", index, state);
        if (state == 1)
        {
            if (!_pCurTurn || !_pCurTurn.isLeftSide) return;
            SetSkillInfo(index < _lSkillList.Count ? _lSkillList[index] : _pSDSkill, true, _pCurTurn, SkillBlock.None);
            _fTipShowTime = Time.Now;
            return;
        }
        CancelLater(HideTip);
        CallLater(HideTip, Time.Now - _fTipShowTime > ShortTouch ? TipNormalDissTime : TipClickDissTime);
    }

    void HideTip() => SetSkillInfo(null, false, null, SkillBlock.None);
}
