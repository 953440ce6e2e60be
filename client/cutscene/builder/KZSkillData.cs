namespace KZ;

/// <summary>A skill of a character, as its screen lists it.</summary>
public sealed class KZSkillData
{
    public KZSkillData(SDBattleSkill row) => skillData = row;

    public KZSkillData(SDPassiveSkill row)
    {
        skillData = row;
        isPassive = true;
    }

    public bool isPassive { get; }

    /// <summary>The row, whose table depends on <see cref="isPassive"/>.</summary>
    public StaticDataBase skillData { get; }
}
