using Reel;

namespace KZ;

/// <summary>Sets up cutscenes from rows of the design tables, so that a new skill needs no template of its own.</summary>
public static partial class KZReelBuilder
{
    /// <summary>For the performance of a skill, an <see cref="SDBattleReel"/>. Null when it has none or when its rows are faulty.</summary>
    public static KZSkillReelData? BuildCsharpSkillReelData(string battleReelId) => null;

    /// <summary>For an <see cref="SDReelBuild"/>. Null when its rows are faulty.</summary>
    public static KZSkillReelData? BuildCsharpReelData(string reelBuildId) => null;

    /// <summary>Sets up a new copy of the template. Bind only the actors after it that the template leaves open.</summary>
    public static void BuildReel(Cutscene cutscene, KZSkillReelData data) { }
}
