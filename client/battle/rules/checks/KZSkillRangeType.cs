namespace KZ;

/// <summary>Which characters a skill, passive skill or domain applies to, seen from the character that has it.</summary>
public enum KZSkillRangeType
{
    Any = 0,
    Enemy = 1,
    Friend = 2,
    Self = 3,
    FriendWithoutSelf = 4,
}
