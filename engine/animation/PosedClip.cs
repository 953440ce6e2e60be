using System.Linq;
using Numbers = System.Numerics.Vector4;

namespace Engine;

/// <summary>A clip bound to a <see cref="Pose"/>: for each of its members, the index of the pose's target.</summary>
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

    /// <summary>The clip's tracks, then the members of its frames.</summary>
    public ClipMember[] Members { get; }

    /// <summary>The target index of each member; -1 if it is missing.</summary>
    public int[] Targets { get; }

    /// <summary>
    /// For each rotation track, the original values, used for the parts without a curve. They are cached because Euler angles
    /// that are read back need not be those that were set.
    /// </summary>
    public Numbers[] Angles { get; }
}
