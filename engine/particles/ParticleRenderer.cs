using System;

namespace Engine;

/// <summary>Shows the particles of the <see cref="ParticleSystem"/> on its object as pictures that face the camera.</summary>
public sealed class ParticleRenderer : StreamedRenderer
{
    /// <summary>
    /// Aligns particles with their velocity and stretches them back by this many seconds of travel; with 0 they stay upright.
    /// </summary>
    [Saved] public float Stretch { get; set; }

    /// <summary>Into how many frames the picture is divided. They are shown once in a life, row by row from the upper left.</summary>
    [Saved] public int Columns { get; set; } = 1;

    [Saved] public int Rows { get; set; } = 1;

    public override Bounds Bounds
    {
        get
        {
            var system = Owner.Get<ParticleSystem>();
            if (!system || system.Count == 0) return new(Transform.Position, default);
            var particles = system.Particles;
            var min = particles[0].position;
            var max = particles[0].position;
            var reach = 0f;
            foreach (ref readonly var p in particles)
            {
                (min, max) = (Vector3.Min(min, p.position), Vector3.Max(max, p.position));
                reach = MathF.Max(reach, system.SizeOf(p) + Stretch * (Stretch == 0 ? 0 : system.VelocityOf(p).Length));
            }
            var bounds = Bounds.MinMax(min, max);
            bounds.extents += new Vector3(reach, reach, reach);
            return system.InWorld ? bounds : Scenery.Transform(bounds, Transform.ToWorld);
        }
    }

    private protected override void Stream(in Viewpoint from)
    {
        var system = Owner.Get<ParticleSystem>();
        if (!system || system.Count == 0) return;
        var particles = system.Particles;
        var room = StreamedQuads.Add(particles.Length);
        var place = system.InWorld ? Matrix4x4.Identity : Transform.ToWorld;
        var scale = ParticleSystem.ScaleOf(place);
        Vector3 right = from.Right, up = from.Up;
        for (var i = 0; i < particles.Length; i++)
        {
            ref readonly var p = ref particles[i];
            var half = system.SizeOf(p) * scale / 2;
            Vector3 middle = place.MultiplyPoint3x4(p.position), across = right * half, along = up * half;
            if (Stretch != 0) Lengthen(place.MultiplyVector(system.VelocityOf(p)), half, from, ref middle, ref across, ref along);
            else Turn(system.RotationOf(p), ref across, ref along);
            var part = FrameAt(p.Share);
            StreamedQuads.Fill(room.Slice(i * 4, 4),
                middle - across - along, middle - across + along, middle + across + along, middle + across - along,
                part.Min, part.Max, system.ColorOf(p));
        }
    }

    private protected override Material Default => DefaultMaterials.Particle;

    static void Turn(float degrees, ref Vector3 across, ref Vector3 along)
    {
        if (degrees == 0) return;
        var (sine, cosine) = MathF.SinCos(degrees * Maths.Radians);
        (across, along) = (across * cosine - along * sine, along * cosine + across * sine);
    }

    /// <summary>
    /// Stretches a quad backwards; its head stays at the particle. One that flies straight at the camera isn't stretched.
    /// </summary>
    void Lengthen(Vector3 velocity, float half, in Viewpoint from, ref Vector3 middle, ref Vector3 across, ref Vector3 along)
    {
        var side = Vector3.Cross(velocity, from.Orthographic ? from.Ahead : middle - from.Position).Normalized;
        if (side == Vector3.Zero) return;
        var tail = velocity * (Stretch / 2);
        middle -= tail;
        across = side * half;
        along = tail + velocity.Normalized * half;
    }

    Rect FrameAt(float share)
    {
        int columns = Math.Max(Columns, 1), rows = Math.Max(Rows, 1), last = columns * rows - 1;
        if (last == 0) return new(0, 0, 1, 1);
        var frame = Math.Clamp((int)(share * (last + 1)), 0, last);
        float width = 1f / columns, height = 1f / rows;
        return new(frame % columns * width, 1 - (frame / columns + 1) * height, width, height);
    }
}
