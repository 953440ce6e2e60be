/*
 * Merges the settings of several profiles into one set for PostLayer. PostVolume.Gather calls
 * Clear first, then Add for each profile, so a later override replaces an earlier one.
 */
namespace Engine;

/// <summary>The merged settings of all volumes.</summary>
sealed class PostLook
{
    static readonly PostLook s_plain = new();

    public readonly Bloom Bloom = new();
    public readonly ChromaticAberration Aberration = new();
    public readonly ColorGrading Grading = new();
    public readonly DepthOfField Focus = new();
    public readonly MotionBlur Motion = new();
    public readonly Vignette Vignette = new();

    readonly PostSetting[] _all;

    public PostLook() => _all = [Bloom, Aberration, Grading, Focus, Motion, Vignette];

    public void Clear()
    {
        // Pairs by index, which works because every instance builds _all in the same order; true
        // copies values whose overrides flag is unset.
        for (var i = 0; i < _all.Length; i++) _all[i].Take(s_plain._all[i], true);
    }

    public void Add(PostProfile profile)
    {
        foreach (var setting in profile.Settings)
        {
            if (setting is not { active: true }) continue;
            foreach (var mine in _all)
                if (mine.GetType() == setting.GetType()) mine.Take(setting, false);
        }
    }
}
