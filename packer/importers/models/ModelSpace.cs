using System;
using Engine;
using Numbers = System.Numerics;

namespace Packer;

/// <summary>
/// From the space of glTF into the game's, where x points the other way. So figures keep looking along +z, and their left
/// hands come to lie at -x.
/// </summary>
readonly struct ModelSpace(float scale)
{
    public Vector3 Place(Numbers.Vector3 v) => new(-v.X * scale, v.Y * scale, v.Z * scale);

    public static Vector3 Direction(Numbers.Vector3 v) => new(-v.X, v.Y, v.Z);

    public static Quaternion Rotation(Numbers.Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    /// <summary>The columns of a matrix, mirrored on both sides.</summary>
    public Vector4[] Columns(Numbers.Matrix4x4 m)
    {
        var place = Place(new(m.M41, m.M42, m.M43));
        return
        [
            new(m.M11, -m.M12, -m.M13, 0),
            new(-m.M21, m.M22, m.M23, 0),
            new(-m.M31, m.M32, m.M33, 0),
            new(place.x, place.y, place.z, 1),
        ];
    }

    /// <summary>From glTF's linear colours to the game's, which are sRGB.</summary>
    public static Color Color(Numbers.Vector4 c)
    {
        return new(Encode(c.X), Encode(c.Y), Encode(c.Z), c.W);

        static float Encode(float light) => light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
    }
}
