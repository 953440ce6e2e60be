using static KZ.KZInterEventPartCtrlType;

namespace KZ;

/// <summary>One step of a frame: plays an effect trigger or requests a screen, and ends by time, by its effects or at once.</summary>
public sealed class KZInterEventFramePart
{
    /// <summary>The frame's <c>AffectType</c> that makes the hero the source of its effects; with any other it is the element.</summary>
    const int HeroAffectsElement = 1;

    SDInterEventPart _pSDPart = null!;

    /// <summary>Set while the part runs.</summary>
    KZInterEventFrame? _frame;

    KZGameCompositeEffect? _pComposite;

    public string PartID { get; private set; } = "";

    /// <summary>In seconds; 0 unless the part ends by time.</summary>
    public float PartDuration { get; private set; }

    public float PartElapsed { get; private set; }
    public float PartStartTime { get; set; }
    public bool IsPartDone { get; private set; }

    public KZInterEventFrameLifeCircleWay lifeCircleWay => (KZInterEventFrameLifeCircleWay)_pSDPart.ObjLifeCircle;
    public KZInterEventFuncType funcID => (KZInterEventFuncType)_pSDPart.FunID;
    public string ResID => _pSDPart.ResID;
    public int afterPartID => _pSDPart.AfterPartID;

    KZInterEventPartCtrlType CtrlType => (KZInterEventPartCtrlType)_pSDPart.PartDurationType;

    public void SetFrameObj(KZInterEventFrame? frame) => _frame = frame;

    public void SetIsPartDone(bool isDone) => IsPartDone = isDone;

    /// <summary>False without a row.</summary>
    public bool InitWithData(SDInterEventPart? part)
    {
        if (part is null) return false;
        _pSDPart = part;
        PartID = part.ID;
        PartElapsed = 0;
        PartDuration = CtrlType == _E_PART_CTRL_BY_TIME ? part.PartDuration / 1000f : 0;
        return true;
    }

    public void OnPartEnter()
    {
        Logger.LogLine("On Frame:{0} Part:{1} Enter", _frame!.FrameSD.ID, PartID);
        StartPart();
        if (CtrlType == _E_PART_CTRL_IMMEDIATE) SetIsPartDone(true);
    }

    public void StartPart()
    {
        switch (funcID)
        {
            case KZInterEventFuncType._E_FUNC_PLAY_EFFECT_TRIGGER:
                Logger.LogDetail("EventFuncType Effect Trigger{0}", ResID);
                _pComposite = KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(ResID, CreateContext(_frame!));
                break;
            case KZInterEventFuncType._E_FUNC_OPEN_UI:
                Logger.LogDetail("EventFuncType Push UI");
                UIManager.PushUI(UITypes._UI_NONE, isDirect: false);
                break;
        }
    }

    public void OnTickPart(float dt)
    {
        PartElapsed += dt;
        CheckDone();
    }

    public void CheckDone() => IsPartDone = CtrlType switch
    {
        _E_PART_CTRL_BY_TIME when PartDuration > 0 => PartDuration <= PartElapsed,
        _E_PART_CTRL_BY_EFFECT when _pComposite is not null => _pComposite.EffectsCount == 0,
        _E_PART_CTRL_BY_PERCENT when _pComposite is not null => HasReachedPercent(_pComposite),
        _E_PART_CTRL_IMMEDIATE => true,
        _ => EndWithoutRule(),
    };

    public void OnPartExit()
    {
        EndPart();
        Logger.LogLine("On Frame:{0} Part:{1} Exit", _frame!.FrameSD.ID, PartID);
    }

    /// <summary>Expires the part's live effects. Delayed ones with a length still play.</summary>
    public void EndPart() => _pComposite?.NotifyEffectDone();

    KZGameEffectParameter CreateContext(KZInterEventFrame frame)
    {
        KZBasicEntity? hero = KZEntityMgr.getInstance.GetHero();
        var element = frame.eventContext?.m_pTarget1;
        var heroIsSource = frame.FrameSD.AffectType == HeroAffectsElement;
        var source = heroIsSource ? hero : element;
        var holderType = (KZGameEffectHolderType)_pSDPart.HolderType;
        return new(source, holderType, source ? source.instanceId : 0) { target = heroIsSource ? element : hero };
    }

    /// <summary>Also true when the effects have ended before they got that far.</summary>
    bool HasReachedPercent(KZGameCompositeEffect effects) =>
        !effects.HasDely && (effects.EffectsCount == 0 || effects.GetMaxProgress() >= SDHelper.GetSDPercent(_pSDPart.PartDuration));

    bool EndWithoutRule()
    {
        var cells = $"PartDurationType {_pSDPart.PartDurationType}, PartDuration {_pSDPart.PartDuration}, FunID {_pSDPart.FunID}";
        Logger.LogErr($"{nameof(SDInterEventPart)} {PartID} is ended now, because nothing else would end it: {cells}");
        return true;
    }
}
