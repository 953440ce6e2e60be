using Numbers = System.Numerics.Vector4;

namespace Engine;

/// <summary>
/// A member with a curve for each part of its value. A part without a curve stays as it is. Rotations are written in degrees
/// about x, y and z; with a curve for w, all four are those of the quaternion.
/// </summary>
public sealed class ClipTrack : ClipMember
{
    public Curve? x, y, z, w;

    /// <summary>For a member that shows a sprite, in order of time.</summary>
    public SpriteKey[] sprites = [];

    private protected override bool Fits(AnimatedMember target) => target.Kind == SavedKind.Reference == sprites.Length > 0;

    internal float LastKey
    {
        get
        {
            var last = sprites.Length > 0 ? sprites[^1].time : 0;
            foreach (var curve in new[] { x, y, z, w })
                if (curve is { Count: > 0 }) last = System.MathF.Max(last, curve[curve.Count - 1].time);
            return last;
        }
    }

    internal Numbers At(float time, Numbers still) => new(
        x?.Evaluate(time) ?? still.X,
        y?.Evaluate(time) ?? still.Y,
        z?.Evaluate(time) ?? still.Z,
        w?.Evaluate(time) ?? still.W);

    /// <summary>The sprite of the last key up to that time; before the first key, the first key's.</summary>
    internal Sprite? SpriteAt(float time)
    {
        var at = 0;
        while (at < sprites.Length - 1 && sprites[at + 1].time <= time) at++;
        return sprites[at].sprite;
    }
}
