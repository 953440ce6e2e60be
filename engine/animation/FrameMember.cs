namespace Engine;

/// <summary>One of the members whose values are in <see cref="ClipFrames"/>.</summary>
public sealed class FrameMember : ClipMember
{
    /// <summary>How many floats a value has: 3 for positions and scales, 4 for rotations.</summary>
    public int width = 3;

    private protected override bool Fits(AnimatedMember target) => target.Width == width;
}
