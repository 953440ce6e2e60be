using System.Linq;
using Numbers = System.Numerics.Vector4;

namespace Engine;

/// <summary>A clip with the numbers that the things it moves have in a <see cref="Pose"/>.</summary>
sealed class PosedClip
{
    public PosedClip(AnimationClip clip)
    {
        Clip = clip;
        Members = [.. clip.Tracks, .. clip.Frames.SelectMany(f => f.members)];
        Targets = [.. Members.Select(_ => -1)];
        Angles = new Numbers[clip.Tracks.Length];
    }

    public AnimationClip Clip { get; }

    /// <summary>Those of the tracks, then those of the frames.</summary>
    public ClipMember[] Members { get; }

    /// <summary>-1 for what is missing.</summary>
    public int[] Targets { get; }

    /// <summary>
    /// For each track that turns something what its parts without a curve show, as it was at first: angles that are read
    /// back need not be those that were set.
    /// </summary>
    public Numbers[] Angles { get; }
}
