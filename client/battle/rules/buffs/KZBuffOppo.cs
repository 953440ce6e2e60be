namespace KZ;

/// <summary>The occasions on which a buff can execute.</summary>
public enum KZBuffOppo
{
    None = 0,
    Attack = 1,
    BeAttacked = 2,
    BeDirectHurt = 3,
    Dead = 4,
    BuffRemove = 5,
}
