using System;

namespace KZ;

/// <summary>Why a hero can't use a skill now.</summary>
[Flags]
public enum SkillBlock
{
    None = 0,

    /// <summary>The hero stands on none of the skill's own places.</summary>
    Stand = 2,

    /// <summary>Nobody stands on the places that the skill reaches.</summary>
    Target = 4,
}
