namespace KZ;

/// <summary>Shows the icons that the resolved skill has queued, one after the other, before the skill itself.</summary>
public sealed class KZGameBattleSkillPreShow(KZBattleSkillContext context)
{
    public bool IsAllShowDone => context.buffIconShowIDs is null;

    public void OnEnterSkill() => throw Skeleton.Todo;

    public void _PlaySkillPreShow(float dt) => throw Skeleton.Todo;
}
