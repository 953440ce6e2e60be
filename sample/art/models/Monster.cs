/*
 * Builds the monster's bones and then its skin, all in the constructor. Trunk, Face, Growth, Limbs
 * and Lure add shapes to one skin surface in model space, each held by bones that must exist by
 * then, and the ball of light goes on a bright surface of its own. Some shapes are recoloured
 * after they are added: the code notes how many places the surface has, adds the shapes and paints
 * from that index on. The order of adding and painting therefore decides which parts take a tint.
 */
using System;
using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>The mire toad: it has carried the marsh on its back for so long that things grow there, and lures wanderers with a light of its own.</summary>
sealed partial class Monster : Figure
{
    const int Back = 0x5E7B3F, BackDark = 0x3C5535, Belly = 0xD6CF93, Mouth = 0x5A2B33, Tooth = 0xF6F0DA, Eyeball = 0xF4C84B, Pupil = 0x241B1F;
    const int Claw = 0xE8DDB5, Moss = 0x86A247, Cap = 0xC9573B, Stem = 0xEBDDBE, Reed = 0x6F8F45, Cattail = 0x75482F, Glow = 0xD9FFE3, GlowRim = 0x63DDA6;

    readonly Bone _root, _hips, _body, _head, _lids, _throat, _growth, _light;
    readonly Bone[] _stalk = new Bone[3];
    readonly Bone[] _thigh = new Bone[2], _shin = new Bone[2], _foot = new Bone[2], _arm = new Bone[2], _forearm = new Bone[2], _hand = new Bone[2];

    public Monster()
    {
        _root = Bone("Root", null, 0, 0);
        _hips = Bone("Hips", _root, 0, 0.3f);
        _body = Bone("Body", _hips, 0, 0.46f);
        _head = Bone("Head", _body, 0, 0.68f, 0.04f);
        // One bone serves both lids. It shares height 0.93 and depth 0.13 with the centres of the
        // eyes in Face, so a turn about x slides both shells round the eyeballs. Keep these
        // numbers equal.
        _lids = Bone("Lids", _head, 0, 0.93f, 0.13f);
        _throat = Bone("Throat", _body, 0, 0.55f, 0.24f);
        _growth = Bone("Growth", _body, 0, 0.72f, -0.24f);
        _stalk[0] = Bone("Stalk", _head, 0, 0.93f, 0.06f);
        _stalk[1] = Bone("StalkMiddle", _stalk[0], 0, 1.16f, 0.07f);
        _stalk[2] = Bone("StalkEnd", _stalk[1], 0, 1.28f, 0.22f);
        _light = Bone("Light", _stalk[2], 0, 1.25f, 0.38f);
        // The left side has index 0 and positive x. Stand, Swing and Fall choose their signs by
        // the same rule.
        for (var i = 0; i < 2; i++)
        {
            var (side, name) = i == 0 ? (1, "Left") : (-1, "Right");
            _thigh[i] = Bone(name + "Thigh", _hips, 0.2f * side, 0.27f, 0.02f);
            _shin[i] = Bone(name + "Shin", _thigh[i], 0.27f * side, 0.18f, 0.1f);
            _foot[i] = Bone(name + "Foot", _shin[i], 0.25f * side, 0.06f, 0.02f);
            _arm[i] = Bone(name + "Arm", _body, 0.33f * side, 0.62f, 0.03f);
            _forearm[i] = Bone(name + "Forearm", _arm[i], 0.5f * side, 0.42f, 0.06f);
            _hand[i] = Bone(name + "Hand", _forearm[i], 0.56f * side, 0.2f, 0.13f);
        }
        var skin = Surface("Skin");
        Trunk(skin);
        Face(skin);
        Growth(skin);
        for (var i = 0; i < 2; i++) Limbs(skin, i, i == 0 ? 1 : -1);
        Lure(skin, Surface("Glow", bright: true));
    }

    void Trunk(Surface skin)
    {
        var trunk = Along(0.1f, _hips, _body, _head);
        // At the front, between heights 0.4 and 0.68, the throat takes 0.6 of the weight and the
        // trunk's own weights shrink to 0.4 of what they were, which keeps their sum. So the skin
        // swells when Breathe scales the throat, and the rest stays with the trunk.
        Hold soft = at => at.Z < 0.15f || at.Y > 0.68f || at.Y < 0.4f ? trunk(at)
            : [.. trunk(at).Select(hold => (hold.Bone, hold.Weight * 0.4f)), (_throat, 0.6f)];
        // Marks where the trunk's places begin, for the two calls of Paint below. The lumps of
        // moss are added after the painting and keep their plain colour.
        var first = skin.Places.Count;
        skin.Turn(soft, default, Vector3.UnitY, 20, (0.1f, 0, 0, Back), (0.11f, 0.2f, 0.18f, Back), (0.17f, 0.33f, 0.3f, Back), (0.28f, 0.405f, 0.37f, Back), (0.4f, 0.42f, 0.385f, Back),
            (0.52f, 0.4f, 0.36f, Back), (0.64f, 0.365f, 0.325f, Back), (0.76f, 0.33f, 0.285f, Back), (0.86f, 0.26f, 0.225f, Back), (0.92f, 0.15f, 0.13f, Back), (0.935f, 0, 0, Back));
        // The tint starts at a z of about 0.09 and reaches its full 0.75 at about -0.36, so the
        // back darkens towards the rear.
        skin.Paint(first, BackDark, at => Ease.Smooth(0.2f - at.Z * 2.2f) * 0.75f);
        // Along the middle the belly colour starts at a z of 0.17 and is full at about 0.28.
        // Further out it starts later, at 0.23 for an x of 0.2, which narrows the patch towards
        // the sides.
        skin.Paint(first, Belly, at => at.Y < 0.7f ? Ease.Smooth((at.Z - 0.17f - MathF.Abs(at.X) * 0.3f) * 9) : 0);
        foreach (var (x, y, z, size) in new[] { (0.25f, 0.74f, -0.14f, 0.045f), (0.33f, 0.58f, -0.16f, 0.055f), (-0.3f, 0.68f, -0.12f, 0.05f), (-0.36f, 0.48f, -0.16f, 0.06f), (-0.22f, 0.82f, -0.06f, 0.035f), (0.36f, 0.4f, -0.16f, 0.045f), (0.2f, 0.5f, -0.3f, 0.05f), (-0.2f, 0.42f, -0.33f, 0.055f) })
            skin.Ball(trunk, new(x, y, z), new(size, size, size), Moss, Moss, 5, 7);
    }

    void Face(Surface skin)
    {
        // Thirteen points from -6 to 6 make the lip. The middle lies at height 0.705 and the
        // corners at 0.655, where the radius of 0 closes the tube. The factors 0.352 and 0.312 are
        // slightly larger than the trunk at that height, so the lip lies on the skin and is not
        // buried in it.
        var head = Only(_head);
        // A wide mouth with drooping corners follows the curve of the face.
        var lip = Enumerable.Range(-6, 13).Select(i =>
        {
            var angle = i * 0.165f;
            var y = 0.705f - 0.05f * MathF.Pow(MathF.Abs(i) / 6f, 2.2f);
            return (new Vector3(MathF.Sin(angle) * 0.352f, y, MathF.Cos(angle) * 0.312f), MathF.Abs(i) == 6 ? 0 : 0.017f, Mouth);
        }).ToArray();
        skin.Tube(head, 6, lip);
        for (var side = -1; side <= 1; side += 2)
        {
            skin.Turn(head, new(0.13f * side, 0.7f, 0.3f), new(0.05f * side, 1, 0.25f), 6, (-0.01f, 0.025f, 0.018f, Tooth), (0.065f, 0, 0, Tooth));
            skin.Ball(head, new(0.035f * side, 0.795f, 0.262f), new(0.012f, 0.009f, 0.012f), BackDark, BackDark, 4, 6);
            // The balls for the eye are layered from back to front. The pupil reaches 0.128 ahead
            // of the centre and the eyeball only 0.12, so a thin cap of it shows. A larger eyeball
            // would swallow it.
            var eye = new Vector3(0.175f * side, 0.93f, 0.13f);
            skin.Ball(head, eye - new Vector3(0, 0.025f, 0.05f), new(0.135f, 0.12f, 0.13f), Back, Back, 7, 12);
            skin.Ball(head, eye, new(0.11f, 0.11f, 0.12f), Eyeball, Eyeball, 8, 12);
            skin.Ball(head, eye + new Vector3(0.012f * side, 0.008f, 0.098f), new(0.05f, 0.034f, 0.03f), Pupil, Pupil, 6, 10);
            skin.Ball(head, eye + new Vector3(0.03f * side, 0.028f, 0.116f), new(0.013f, 0.012f, 0.01f), 0xFFFFFF, 0xFFFFFF, 4, 6);
            // Half a shell over each eye. Turned forwards it is closed.
            skin.Turn(Only(_lids), eye, new(0, 1, -0.55f), 12, (0, 0.132f, 0.146f, BackDark), (0.045f, 0.126f, 0.139f, Back), (0.095f, 0.096f, 0.106f, Back), (0.125f, 0.05f, 0.055f, Back), (0.134f, 0, 0, Back));
        }
    }

    /// <summary>What grows on its back.</summary>
    void Growth(Surface skin)
    {
        var growth = Only(_growth);
        foreach (var (x, y, z, size) in new[] { (0.13f, 0.83f, -0.2f, 1f), (0.22f, 0.74f, -0.23f, 0.7f), (-0.02f, 0.8f, -0.26f, 0.55f) })
        {
            // The direction leans away from the middle of the body, so the mushrooms fan out.
            Vector3 at = new(x, y, z), up = Vector3.Normalize(new(x, 0.9f, z));
            // The foot of the stem starts 0.05 below the skin point whatever the size, so small
            // mushrooms are rooted as deep as large ones.
            skin.Turn(growth, at, up, 7, (-0.05f, 0.03f * size, 0.03f * size, Stem), (0.1f * size, 0.022f * size, 0.022f * size, Stem));
            // The cap's underside starts at the top of the stem and drops towards the rim, from
            // 0.1 to 0.085 at full size, before the rings turn up over the top.
            skin.Turn(growth, at, up, 10, (0.1f * size, 0, 0, Stem), (0.085f * size, 0.085f * size, 0.085f * size, Stem), (0.095f * size, 0.095f * size, 0.095f * size, Cap), (0.14f * size, 0.07f * size, 0.07f * size, Cap), (0.165f * size, 0, 0, Cap));
        }
        foreach (var (x, z, height) in new[] { (-0.14f, -0.24f, 0.46f), (-0.2f, -0.18f, 0.34f), (-0.08f, -0.28f, 0.3f) })
        {
            // This vector is not normalised: its length sets the height of the reed, and the rings
            // below are fractions of it. For a height of 0.46 the cattail sits between about 1.05
            // and 1.18, and the tip ends near 1.25.
            Vector3 at = new(x, 0.72f, z), up = new(x * 0.35f, height, z * 0.4f);
            skin.Tube(growth, 5, (at, 0.013f, Reed), (at + up, 0.008f, Reed), (at + up * 1.15f, 0, Reed));
            skin.Tube(growth, 7, (at + up * 0.72f, 0, Cattail), (at + up * 0.74f, 0.024f, Cattail), (at + up * 0.96f, 0.024f, Cattail), (at + up, 0, Cattail));
        }
    }

    void Limbs(Surface skin, int i, int side)
    {
        // Taken before the leg, so the moss at the end can reach the whole limb. The tint begins
        // at height 0.5 and is full at about 0.67, so it shows on the shoulder and leaves the leg
        // bare.
        var first = skin.Places.Count;
        skin.Tube(Along(0.05f, _thigh[i], _shin[i], _foot[i]), 9, (new(0.14f * side, 0.3f, 0), 0.1f, Back), (new(0.22f * side, 0.26f, 0.04f), 0.13f, Back), (new(0.28f * side, 0.17f, 0.09f), 0.1f, Back), (new(0.255f * side, 0.06f, 0.03f), 0.07f, BackDark), (new(0.25f * side, 0.02f, 0.03f), 0.05f, BackDark));
        Paw(skin, Only(_foot[i]), new(0.25f * side, 0.03f, 0.06f), new(0.25f * side, 0, 1), 0.085f, 0.11f);
        skin.Tube(Along(0.06f, _arm[i], _forearm[i], _hand[i]), 9, (new(0.24f * side, 0.66f, 0.02f), 0.05f, Back), (new(0.33f * side, 0.62f, 0.03f), 0.1f, Back), (new(0.42f * side, 0.52f, 0.045f), 0.085f, Back), (new(0.5f * side, 0.42f, 0.06f), 0.075f, Back), (new(0.54f * side, 0.3f, 0.1f), 0.09f, Back), (new(0.56f * side, 0.2f, 0.13f), 0.075f, BackDark), (new(0.565f * side, 0.15f, 0.14f), 0.05f, BackDark));
        Paw(skin, Only(_hand[i]), new(0.565f * side, 0.15f, 0.16f), new(0.12f * side, -0.75f, 0.6f), 0.08f, 0.1f);
        skin.Paint(first, Moss, at => Ease.Smooth((at.Y - 0.5f) * 6) * 0.35f);
    }

    /// <summary>Three toes with claws.</summary>
    static void Paw(Surface skin, Hold hold, Vector3 at, Vector3 way, float width, float length)
    {
        // The way needs a part along the ground: straight up or down, the cross product would be
        // zero and across could not be normalised. Both calls in Limbs meet this.
        way = Vector3.Normalize(way);
        var across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way with { Y = 0 }));
        skin.Ball(hold, at, new(width, length * 0.75f, width * 0.5f), BackDark, BackDark, 6, 9, way);
        for (var toe = -1; toe <= 1; toe++)
        {
            // Since across is at right angles to way, the outer toes spread by about 29 degrees to
            // either side.
            var direction = Vector3.Normalize(way + across * toe * 0.55f);
            var start = at + across * toe * width * 0.5f;
            // Skin and claw meet in two rings at 1.25 of the length, which keeps their colours
            // apart. For a foot with a length of 0.11 the claw runs from 0.1375 to 0.176.
            skin.Tube(hold, 6, (start, 0.03f, BackDark), (start + direction * length, 0.032f, BackDark), (start + direction * length * 1.25f, 0.018f, BackDark), (start + direction * length * 1.25f, 0.018f, Claw), (start + direction * length * 1.6f, 0, Claw));
        }
    }

    void Lure(Surface skin, Surface glow)
    {
        // The tube ends exactly at the light's bone, so the stalk stays joined to it when Dangle
        // bends both.
        skin.Tube(Along(0.06f, [.. _stalk, _light]), 6, (new(0, 0.9f, 0.05f), 0.035f, Back), (new(0, 1.04f, 0.05f), 0.022f, Back), (new(0, 1.16f, 0.07f), 0.018f, Back), (new(0, 1.245f, 0.13f), 0.016f, BackDark), (new(0, 1.28f, 0.22f), 0.014f, BackDark), (new(0, 1.285f, 0.31f), 0.012f, BackDark), (new(0, 1.25f, 0.38f), 0.012f, BackDark));
        // The ball's centre hangs 0.06 below its bone, so it swings like a pendulum when the bone
        // turns. Its top at 1.275 covers the end of the stalk at 1.25.
        glow.Ball(Only(_light), new(0, 1.19f, 0.4f), new(0.075f, 0.085f, 0.075f), Glow, GlowRim, 8, 12);
    }
}
