namespace KZ;

public enum KZSkillRangeType
{
    Any = 0,
    Enemy = 1,
    Friend = 2,
    Self = 3,
    FriendWithoutSelf = 4,
}
