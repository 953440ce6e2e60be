using Engine;

namespace KZ;

public sealed partial class KZGameBattleMgr
{
    public bool IsShowCharacterDetail => throw Skeleton.Todo;

    public void InitCharacterStatusEffect() => throw Skeleton.Todo;

    public void ReleaseCharacterStatusEffect() => throw Skeleton.Todo;

    public void SetCharacterStatusEffectEnable(bool enable) => throw Skeleton.Todo;

    public void SetCurTurnCharacter(KZCharacterBase? character) => throw Skeleton.Todo;

    public void SetCheckDetailCharacter(KZCharacterBase? character) => throw Skeleton.Todo;

    public void ClearSkillTargetStatus() => throw Skeleton.Todo;

    public void SetSkillTargetStatus(SDBattleSkill? skill, KZCharacterBase character) => throw Skeleton.Todo;

    public static void SetLayerRecursively(SceneObject? go, int layer) => throw Skeleton.Todo;
}
