using System.Numerics;

namespace Modelling;

// The pens and ready-made parts with which a biped is described. Limbs are given for the left side and shown on both.
abstract partial class Biped
{
    /// <summary>Bends between the hips and the chest.</summary>
    protected Pen Trunk => On(Holds.Along((_size.Shoulder.Y - _size.Hip.Y) * 0.35f, Hips, Chest));

    /// <summary>Like <see cref="Trunk"/>; below the hips it follows the thighs, the more the lower it is.</summary>
    protected Pen Coat => On(Holds.Blend(
        Trunk.Hold,
        at => [(at.X > 0 ? _leftLeg.Upper : _rightLeg.Upper, 1)],
        at => 0.58f * Ease.Smooth((_size.Hip.Y + 0.06f - at.Y) / (LegLength * 0.5f)) * Ease.Smooth(float.Abs(at.X) / _size.Hip.X)));

    /// <summary>Like <see cref="Trunk"/>, with a hem that stays on the ground.</summary>
    protected Pen Robe
    {
        get
        {
            _hem ??= Bone("Hem", Root, default);
            return On(Holds.Blend(Holds.Only(_hem), Trunk.Hold, at => Ease.Smooth(at.Y / (_size.Hip.Y + 0.1f))));
        }
    }

    /// <summary>Positions are relative to the right hand's grip.</summary>
    protected Pen InHand => From(_grip);

    /// <summary>Positions are relative to the middle of the left hand.</summary>
    protected Pen Hand => From(_leftArm.End);

    /// <summary>Positions are relative to the ground below the left ankle.</summary>
    protected Pen Foot => From(_leftLeg.End).At(0, -Ankle, 0);

    /// <summary>Where the arm points while the figure is modelled.</summary>
    protected Vector3 AlongArm => Vector3.Normalize(_leftArm.End.Place);

    /// <summary>A pen for what is worn on the head, from a point relative to the skull's middle. It rolls off in death.</summary>
    protected Pen Hat(float up, float ahead)
    {
        var hat = Bone("Hat", Head, Skull.Middle + new Vector3(0, up, ahead));
        Drops(hat, 0.3f, -Skull.Middle.Y * 0.45f - Skull.Radius.Y * 2.2f, Pose.Angles(6, -40));
        return From(hat);
    }

    /// <summary>A pen for what is carried on the back, which comes off in death so that the figure lies flat.</summary>
    protected Pen Pack(Vector3 at)
    {
        var pack = Bone("Pack", Chest, at);
        Drops(pack, _size.Girth.X + 0.25f, -0.7f, Pose.Angles(-70, 20));
        return From(pack);
    }

    /// <summary>Rings from the shoulder at 0 to the hand at 1.</summary>
    protected Shape Arms(params (float Share, float Radius, int Color)[] rings) =>
        On(Holds.Along(_size.Arm * 0.14f, _leftArm.Upper, _leftArm.Lower)).Sides(10).Tube(_leftArm.Rings(rings)).Mirrored();

    /// <summary>Rings from the hip at 0 to the ankle at 1.</summary>
    protected Shape Legs(params (float Share, float Radius, int Color)[] rings) =>
        On(_leftLeg.Hold).Sides(8).Tube(_leftLeg.Rings(rings)).Mirrored();

    protected void Mittens(float radius, int color)
    {
        Hand.Egg(default, new Vector3(1, 1.15f, 1) * radius, color, axis: AlongArm).Mirrored();
        Hand.Ball(new Vector3(-0.2f, 0.1f, 0.85f) * radius, radius * 0.45f, color).Mirrored();
    }

    protected void Shoes(float width, float length, int color, int sole = Sole) =>
        Foot.At(0, 0, length * 0.4f).Sides(10).Turn(
            (0, 0, 0, sole), (0, width, length, sole), (0.02f, width * 1.05f, length * 1.04f, sole), (0.025f, width, length, color),
            (0.07f, width * 0.85f, length * 0.8f, color), (0.11f, 0, 0, color)).Mirrored();

    protected void Belt(Pen pen, float y, Vector2 radius, float height, int color) =>
        pen.Turn(
            (y - height / 2, radius.X * 0.9f, radius.Y * 0.9f, Shaded(color)), (y - height / 2, radius.X, radius.Y, color),
            (y + height / 2, radius.X, radius.Y, color), (y + height / 2, radius.X * 0.85f, radius.Y * 0.85f, Shaded(color)));

    /// <summary>A knot at a pen's origin, with two ends that flutter.</summary>
    protected void Knot(Pen pen, float size, int color)
    {
        var outwards = Vector3.Normalize(pen.Origin with { Y = 0 });
        var end = (outwards * 0.6f - Vector3.UnitY * 5) * size;
        var ends = Loose("Knot", pen, 2, -Vector3.UnitY * size / 2, end / 2, end);
        pen.Sides(8).Ball(default, size, Shaded(color, 0.15f), color);
        foreach (var spread in (float[])[-1, 1])
            ends.Leaf(default, end + Vector3.UnitZ * spread * size, size * 0.9f, outwards, color, color);
    }

    /// <summary>A ring of leaves that hang outwards, each from one circle to another: a tier of reeds, a collar of feathers.</summary>
    protected static void Fringe(Pen pen, int count, (float Y, float Radius) top, (float Y, float Radius) bottom, int color, int tip)
    {
        var width = bottom.Radius * 3.6f / count;
        foreach (var way in Pen.Round(count, top.Y * 7))
        {
            var uneven = 0.1f * (top.Y - bottom.Y) * float.Sin(way.X * 9 + way.Z * 23);
            var end = way * bottom.Radius + Vector3.UnitY * (bottom.Y + uneven);
            pen.Leaf(way * top.Radius + Vector3.UnitY * top.Y, end, width, way, color, tip);
        }
    }

    /// <summary>A hood around a skull that is all shadow.</summary>
    protected void Hood(int color, int rim, int shadow)
    {
        // The upper edge juts out over the face.
        Face.Sides(18)
            .TurnAlong(Vector3.UnitZ, (-1.25f, 0, color), (-1, 0.75f, color), (-0.4f, 1.2f, color), (0.25f, 1.26f, color),
                (0.72f, 1.12f, rim), (0.8f, 1.02f, rim), (0.68f, 0.94f, Shaded(color, 0.6f)), (0.3f, 0.9f, shadow))
            .Warp(at => at + Vector3.UnitZ * 0.3f * float.Max(at.Y, 0) * float.Max(at.Z, 0))
            .Warp(at => at * Skull.Radius with { Z = Skull.Radius.X });
        Face.Bright.Sides(14).Egg(default, Skull.Radius, shadow);
    }

    /// <summary>A bow's string between two tips that far above and below the grip, and the arrow that shows while it is drawn.</summary>
    protected void Bowstring(float tips, int feathers)
    {
        _nock = Bone("Nock", _grip, _grip.At - Vector3.UnitZ * _prop.Butt);
        _arrow = Bone("Arrow", _nock, _nock.At);
        var cord = Holds.Blend(Holds.Only(_nock), InHand.Hold, at => float.Abs(at.Y - _nock.At.Y) / tips);
        On(cord).At(_nock.At).Tube(Ivory, (0, -tips, 0, 0.006f), (0, 0, 0, 0.006f), (0, tips, 0, 0.006f));
        var arrow = From(_arrow).At(0, 0.04f, 0);
        var length = _size.Arm * 1.2f;
        arrow.Tube(Ivory, (0, 0, 0, 0.01f), (0, 0, length, 0.01f));
        arrow.Leaf(new(0, 0, length - 0.02f), new(0, 0, length + 0.12f), 0.035f, Vector3.UnitX, White, White);
        arrow.Leaf(new(0, 0, 0.14f), default, 0.035f, Vector3.UnitX, feathers, feathers);
    }
}
