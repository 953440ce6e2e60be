namespace KZ;

/// <summary>The occasions on which buffs run.</summary>
public enum KZBuffOppo
{
    None = 0,

    /// <summary>On a skill's source, when a hit has dealt damage.</summary>
    Attack = 1,

    /// <summary>On the target, before the damage of any skill, also of a helpful one.</summary>
    BeAttacked = 2,

    /// <summary>On the target, when a hit has changed its HP.</summary>
    BeDirectHurt = 3,

    Dead = 4,

    /// <summary>On the buff itself, when it has worn off and leaves its holder.</summary>
    BuffRemove = 5,
}
