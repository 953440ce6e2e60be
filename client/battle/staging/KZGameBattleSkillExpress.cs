using System;
using Engine;
using Reel;
using Reel.ActionClips;

namespace KZ;

/// <summary>Shows one skill, whose outcome is already decided, as a cutscene.</summary>
public sealed class KZGameBattleSkillExpress
{
    public enum ExpressType { _PRE_SKILL_TYPE = 0, _SKILL_TYPE = 1 }

    public KZGameBattleSkillExpress(string sExprID, KZBattleSkillContext context) => throw Skeleton.Todo;

    public bool IsEnterred { get; private set; }
    public KZGameBattleSkill? bindSkill { get; set; }

    /// <summary>False while icons are shown before the skill.</summary>
    public bool IsPreShowDone => throw Skeleton.Todo;

    public bool IsSkillReelFinish => throw Skeleton.Todo;
    public bool isRoundStateOK => throw Skeleton.Todo;

    /// <summary>No icon show runs, the reel has ended, and nobody moves.</summary>
    public bool IsExprFinished => IsPreShowDone && IsSkillReelFinish && isRoundStateOK;

    public void OnEnterSkill() => throw Skeleton.Todo;

    public void OnTickSkill(float dt) => throw Skeleton.Todo;

    public void OnExitSkill() => throw Skeleton.Todo;

    public void OnReelEvent(ActorEventType type, string? param, KZCharacterBase holder, bool isSrc) => throw Skeleton.Todo;

    public Cutscene PlayReel(Cutscene cutscene, string section, Action? extraAction) => throw Skeleton.Todo;

    public SceneObject? GetShowingPosObject(KZCharacterBase holder, int preferred) => throw Skeleton.Todo;
}
