using Reel.ActionClips;

namespace KZ;

/// <summary>
/// Announces buffs and changed targets before a skill's cutscene: plays the icon shows that the skill's context has queued, one after the
/// other. The context's list becomes null when all are done.
/// </summary>
public sealed class KZGameBattleSkillPreShow(KZBattleSkillContext context)
{
    const int PlayEffectTrigger = 1;

    readonly KZBattleSkillContext _pSkillCtx = context;

    /// <summary>The show that is playing.</summary>
    SDUIShow? _pLastSDShow;

    /// <summary>The character of that show.</summary>
    int _nLastInstID;

    float _fLastDelta;

    public bool IsAllShowDone => _pSkillCtx.buffIconShowIDs is null;

    /// <summary>Fades the HP bars out.</summary>
    public void OnEnterSkill() =>
        KZGameBattleMgr.getInstance.battleShowExpress.OnReelActorEvent(ActorEventType.BATTLE_HUD_HIDE, "", null, false);

    public void OnTickSkill(float dt) => _PlaySkillPreShow(dt);

    public void OnExitSkill() { }

    public void _PlaySkillPreShow(float dt)
    {
        if (_pLastSDShow is not null)
        {
            _fLastDelta += dt;
            if (CheckUIShowIsFinish(_pLastSDShow)) _pLastSDShow = null;
        }
        else if (_pSkillCtx.buffIconShowIDs is { Count: > 0 } waiting)
        {
            _nLastInstID = waiting[0];
            waiting.RemoveAt(0);
            string show = _pSkillCtx.buffIconShowMapIds![_nLastInstID];
            _pLastSDShow = SDUIShow.GetElement(show).OrLog(show);
            if (_pLastSDShow is not null) _StartPlayUIShow(_pLastSDShow);
        }
        else _pSkillCtx.buffIconShowIDs = null;
    }

    void _StartPlayUIShow(SDUIShow show)
    {
        if (show.Type != PlayEffectTrigger) return;
        var holder = KZGameBattleMgr.getInstance.GetRoundPlayer(_nLastInstID);
        var parameter = holder
            ? new KZGameEffectParameter(holder, KZGameEffectHolderType._E_EF_HOLDER_SOURCE, holder.instanceId)
            : null;
        KZGameEffectTriggerPlayer.getInstance.PlayEffectTrigger(show.ResPath, parameter);
        _fLastDelta = 0;
    }

    /// <summary>Ends a show after its duration. The finish type in its row isn't used.</summary>
    bool CheckUIShowIsFinish(SDUIShow show) => _fLastDelta > show.FinishDuration * 0.001f;
}
