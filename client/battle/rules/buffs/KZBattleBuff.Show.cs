using Engine;
using Reel;

namespace KZ;

// How a buff shows: a tip's effect, a looped section of the holder's status cutscene, and an icon in the HUD.
public sealed partial class KZBattleBuff
{
    /// <summary>In ticks of the delayed events.</summary>
    const int IconAddDelay = 5;

    /// <summary>The looped section; null when the buff has none or doesn't show.</summary>
    Section? _reelSection;

    /// <summary>When the looped section ends.</summary>
    float _fEffectTime;

    /// <summary>The id of the tip that shows the buff; 0 without one.</summary>
    int _effectShow;

    /// <summary>Whether the effects have been shown. They aren't shown a second time in the same battle.</summary>
    bool _isLoadShowEffect;

    static KZGameBattleShowExpress Stage => KZGameBattleMgr.getInstance.battleShowExpress;

    void _OnUsingItem(KZSysEventCtx? ctx) => _HandleShowEffect();

    void _HandleShowEffect()
    {
        if (_isLoadShowEffect || bDirty) return;
        _isLoadShowEffect = true;
        if (!SDHelper.GetSDIsZeroString(sdBuff.BufEffectID)) _effectShow = BattleTip.Fire(sdBuff.BufEffectID, Holder);
        if (SDHelper.GetSDIsZeroString(sdBuff.BufEffectStatus)) return;
        var status = Stage.CreateCharacterStatus(Holder);
        if (status) _reelSection = status.GetSectionByName(sdBuff.BufEffectStatus);
    }

    void _HandleLoopEffect()
    {
        if (_reelSection is null || KZBattleStatus.isSkilling || KZBattleStatus.iBackingReelCount > 0) return;
        // The loop would break off the hero's exit, and the end of the battle depends on that.
        if (KZBattleStatus.isExitingBattle) return;
        var status = Stage.TryPlayStatusSection(Holder, _reelSection, WrapMode.Loop, ref _fEffectTime, null, false);
        if (status) Holder.PlayChildStatusReel(_reelSection.name, status.playbackSpeed, WrapMode.Loop);
    }

    void _HandleHideEffect()
    {
        if (_reelSection is not null)
        {
            Stage.TryStopSection(Holder, _reelSection, WrapMode.Loop);
            Holder.StopChildStatusReel();
            Holder.SetStateDirty();
            _reelSection = null;
        }
        if (_effectShow == 0) return;
        Stage.CancelTip(Holder.instanceId, _effectShow);
        _effectShow = 0;
    }

    /// <summary>Notifies the HUD of a new buff, with a short delay, so that the skill that gave it is already being shown.</summary>
    void _HandleAddIcon() => KZSysEventMgr.PushEventDelay(KZSysEventType.BATTLE_BUFF_ADD, IconEvent(), IconAddDelay);

    void _HandleRemoveIcon() => KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_BUFF_REMOVE, IconEvent());

    void _HandleUpdateLayer() => KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_BUFF_UPDATE_LAYER, IconEvent());

    KZSysEventCtx IconEvent() => new() { intParam1 = iHolderId, strParam1 = sBuffId };
}
