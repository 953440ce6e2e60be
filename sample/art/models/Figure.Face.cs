using System.Linq;
using System.Numerics;

namespace Modelling;

// The cast's faces. Places on the skull are degrees to the left of its front and above it; sizes are shares of its width.
abstract partial class Figure
{
    Bone? _eyes, _mouth;

    /// <summary>Positions are relative to the middle of the skull.</summary>
    protected Pen Face => On(Head).At(Skull.Middle);

    float Unit => Skull.Radius.X;

    /// <summary>A pen like <see cref="Face"/> whose shapes close to a line at a height when the figure blinks.</summary>
    protected Pen Blinking(float up)
    {
        _eyes ??= Bone("Eyes", Head, Skull.Middle + Skull.On(0, up));
        return On(_eyes).At(Skull.Middle);
    }

    /// <summary>Bends what trails from the head to its right, so that it isn't foreshortened when the head turns to the camera.</summary>
    protected Vector3 Backwards(Vector3 at) =>
        at with { X = at.X + 0.5f * float.Min(at.Z + Skull.Radius.Z * 0.4f, 0) * float.Clamp(at.Y / Unit + 0.3f, 0, 1) };

    /// <summary>A flat oval that lies on the skull.</summary>
    protected Shape Spot(Pen pen, float left, float up, float width, float height, int color, float lift = 0) =>
        pen.Egg(Skull.On(left, up, lift * Unit), new Vector3(width, 0.07f, height) * Unit, color, axis: Skull.Normal(left, up));

    /// <summary>Dots with a glint.</summary>
    protected void Eyes(float left, float up, float size = 1, int color = Ink, float height = 1.55f)
    {
        var eyes = Blinking(up).Bright;
        Spot(eyes.Sides(10), left, up, 0.125f * size, 0.125f * height * size, color).Mirrored();
        foreach (var side in (float[])[left, -left])
            Spot(eyes.Sides(6), side - 2 * size, up + 3 * height * size, 0.048f * size, 0.055f * size, White, lift: 0.025f);
    }

    /// <summary>Glowing eyes that slant towards the nose.</summary>
    protected void Slits(float left, float up, float width, float height, float lift = 0) =>
        Spot(Blinking(up).Bright.Sides(10), left, up, width, height, PaleCold, lift)
            .Paint(Cold, at => (Skull.On(left, up).Y - at.Y) / (height * Unit) + 0.4f)
            .Warp(at => at + Vector3.UnitY * (at.X - Skull.On(left, up).X) * 0.45f)
            .Mirrored();

    protected void Cheeks(float left, float up, int color = Cheek) =>
        Spot(Face.Sides(8), left, up, 0.19f, 0.12f, color, -0.035f).Mirrored();

    /// <summary>A line on the skull through some places, pointed at both ends.</summary>
    protected Shape Line(Pen pen, int color, float thickness, params (float Left, float Up)[] places) =>
        pen.Sides(4).Tube([.. places.Select((place, i) =>
            (Skull.On(place.Left, place.Up), thickness * Unit * (i == 0 || i == places.Length - 1 ? 0.3f : 1), color))]);

    protected void Smile(float up, float width)
    {
        Line(Face, Gullet, 0.022f, (-width, up + 3), (-width / 2, up), (width / 2, up), (width, up + 3));
        Mouth(up - 2, 0.15f, 0.15f);
    }

    /// <summary>An open mouth, which shows only while the figure gapes.</summary>
    protected void Mouth(float up, float width, float height, int color = Gullet, float lift = 0)
    {
        _mouth = Bone("Mouth", Head, Skull.Middle + Skull.On(0, up, (lift - 0.03f) * Unit));
        Spot(On(_mouth).At(Skull.Middle).Bright.Sides(10), 0, up, width, height, color, lift);
    }

    void PoseFace(Pose pose, Stance stance)
    {
        if (_eyes is not null) pose.Scale(_eyes, new(1, 1 - 0.86f * stance.Squint, 1));
        if (_mouth is not null) pose.Scale(_mouth, new(float.Clamp(stance.Gape, 0.02f, 1)));
        foreach (var light in Lights) pose.Scale(light.Bone, new(float.Sqrt(float.Max(1 + stance.Flare, 0.001f))));
    }
}
