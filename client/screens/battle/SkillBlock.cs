using System;

namespace KZ;

/// <summary>Why a hero can't use a skill now.</summary>
[Flags]
public enum SkillBlock
{
    None = 0,

    /// <summary>The hero doesn't stand on a place from which the skill can be used.</summary>
    Stand = 2,

    /// <summary>No valid target stands on the places that the skill reaches.</summary>
    Target = 4,
}
