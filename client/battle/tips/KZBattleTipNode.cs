namespace KZ;

/// <summary>One tip over a character: a number, "Miss", or the name of a buff.</summary>
public sealed class KZBattleTipNode
{
    /// <summary>The <see cref="TipType"/> of tips that can start while a skill is running.</summary>
    internal const int DuringSkill = 1;

    int _nHintInstId;
    bool _bIsStart;

    /// <summary>The key of its <see cref="SDTipEvent"/> row.</summary>
    public string EventTipID { get; set; } = "";

    /// <summary>The row's PlayType; -1 when that isn't a number.</summary>
    public int TipType { get; set; }

    public string EffectTrigID { get; private set; } = "";

    /// <summary>Null once the tip has started.</summary>
    public KZGameEffectParameter? EffectPara { get; set; }

    /// <summary>Lower values play first.</summary>
    public int EffectPriority { get; private set; }

    /// <summary>The time, as <see cref="AppHelper.time"/>, at which the tip started.</summary>
    public float EffectStart { get; private set; }

    /// <summary>The seconds for which the character's next tip has to wait.</summary>
    public float ProtectedTime { get; private set; }

    /// <summary>The id by which the tip's effect can be found.</summary>
    public int TipSharedHintInstID => _nHintInstId;

    /// <summary>Reads the row.</summary>
    public void InitNode()
    {
        _nHintInstId = Utils.GenerateNextID();
        if (SDTipEvent.GetElement(EventTipID).OrLog(EventTipID) is not { } row) return;
        ProtectedTime = SDHelper.GetSDSeconds(row.ProtectDuration);
        EffectPriority = row.Priority;
        EffectTrigID = row.EffectTriggerID;
    }

    /// <summary>Does nothing when the tip has started already.</summary>
    public void PlayEffectNode()
    {
        if (_bIsStart) return;
        _bIsStart = true;
        EffectStart = AppHelper.time;
        KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(EffectTrigID, EffectPara).InstID = _nHintInstId;
        EffectPara = null;
    }

    public bool IsExpired => _bIsStart && AppHelper.time >= EffectStart + ProtectedTime;
}
