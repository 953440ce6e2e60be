/*
 * Builds the figure once, in its constructor: first a tree of bones, then the shapes that hang on
 * it. Bones and shapes share one model space, with the ground at height 0, the face towards
 * positive z and the left side at positive x. Each shape takes a Hold, which names the bones that
 * carry a point and their weights, so the bones must exist before Dress, Crown, Limbs and Light
 * run. These four add to one cloth surface that the constructor hands on, while the lantern's
 * paper gets a bright surface of its own.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The lantern keeper: a long coat, a hat that has seen rain, and a paper lantern on a staff.</summary>
sealed partial class Hero : Figure
{
    const int Coat = 0x35606B, CoatDark = 0x213F4C, Trim = 0xE3B45C, Hat = 0x2A4A57, HatDark = 0x1D3540, Skin = 0xF4C9A2, Cheek = 0xEFA286;
    const int Hair = 0xB9552E, Scarf = 0xD9583B, ScarfDark = 0xB03F2C, Boot = 0x5D3B2A, BootDark = 0x3E261C, Glove = 0x8A5A38, Wood = 0x7C5536, Eye = 0x2B1D1A;

    readonly Bone _root, _hips, _spine, _chest, _head, _hat, _hatMiddle, _hatTip, _eyes, _scarf, _scarfEnd, _staff, _lantern;
    readonly Bone[] _thigh = new Bone[2], _shin = new Bone[2], _foot = new Bone[2], _arm = new Bone[2], _forearm = new Bone[2], _hand = new Bone[2];

    public Hero()
    {
        _root = Bone("Root", null, 0, 0);
        _hips = Bone("Hips", _root, 0, 0.47f);
        _spine = Bone("Spine", _hips, 0, 0.58f);
        _chest = Bone("Chest", _spine, 0, 0.72f);
        _head = Bone("Head", _chest, 0, 0.93f, 0.01f);
        _eyes = Bone("Eyes", _head, 0, 1.09f, 0.17f);
        _hat = Bone("Hat", _head, 0, 1.2f, -0.02f);
        _hatMiddle = Bone("HatMiddle", _hat, 0, 1.38f, -0.04f);
        _hatTip = Bone("HatTip", _hatMiddle, 0, 1.52f, -0.1f);
        _scarf = Bone("Scarf", _chest, 0.08f, 0.9f, -0.11f);
        _scarfEnd = Bone("ScarfEnd", _scarf, 0.11f, 0.76f, -0.19f);
        // Index 0 is the left limb and 1 the right, and side mirrors x, so the thigh at 0.075
        // becomes -0.075. Dress and Limbs pick bones by the same order.
        for (var i = 0; i < 2; i++)
        {
            var (side, name) = i == 0 ? (1, "Left") : (-1, "Right");
            _thigh[i] = Bone(name + "Thigh", _hips, 0.075f * side, 0.44f);
            _shin[i] = Bone(name + "Shin", _thigh[i], 0.08f * side, 0.25f, 0.01f);
            _foot[i] = Bone(name + "Foot", _shin[i], 0.08f * side, 0.07f, -0.01f);
            _arm[i] = Bone(name + "Arm", _chest, 0.125f * side, 0.84f);
            _forearm[i] = Bone(name + "Forearm", _arm[i], 0.235f * side, 0.71f);
            _hand[i] = Bone(name + "Hand", _forearm[i], 0.33f * side, 0.59f);
        }
        // The staff hangs from the root and not from the right hand beside it. Turning the arm or
        // chest leaves it where it is, so a pose has to move it as well.
        _staff = Bone("Staff", _root, -0.34f, 0.62f, 0.2f);
        // Its z is the staff's 0.2 plus 0.22, where the crook drawn in Light ends. Move both bones
        // together, or the lamp leaves its crook.
        _lantern = Bone("Lantern", _staff, -0.34f, 1.45f, 0.42f);

        var cloth = Surface("Cloth");
        Dress(cloth);
        Crown(cloth);
        for (var i = 0; i < 2; i++) Limbs(cloth, i, i == 0 ? 1 : -1);
        Light(cloth, Surface("Paper", bright: true));
    }

    void Dress(Surface cloth)
    {
        var trunk = Along(0.06f, _hips, _spine, _chest);
        // The skirt of the coat follows the legs, the more the lower it is.
        Hold coat = at =>
        {
            // The legs' share grows from 0 at height 0.46 to 0.8 at 0.2, so the hips keep at least
            // 0.2 of every point.
            var low = Ease.Smooth((0.46f - at.Y) / 0.26f) * 0.8f;
            // Splits that share by x: from 0.13 outwards the left thigh has it all, from -0.13 the
            // right one. The three weights sum to 1, since both parts of low add up to low again.
            var left = Ease.Smooth(at.X / 0.26f + 0.5f);
            return at.Y > 0.46f ? trunk(at) : [(_hips, 1 - low), (_thigh[0], low * left), (_thigh[1], low * (1 - left))];
        };
        // The axis starts at the origin, so the first number of a ring is its height. The rings
        // begin inside at 0.43, run down the lining to the hem at 0.215, turn outwards and climb
        // to the neck, which gives the open skirt an inside.
        cloth.Turn(coat, default, Vector3.UnitY, 14,
            (0.43f, 0.1f, 0.09f, CoatDark), (0.32f, 0.19f, 0.17f, CoatDark), (0.215f, 0.235f, 0.215f, CoatDark), (0.215f, 0.245f, 0.225f, Trim), (0.25f, 0.24f, 0.22f, Trim),
            (0.25f, 0.235f, 0.215f, CoatDark), (0.34f, 0.205f, 0.185f, Coat), (0.46f, 0.155f, 0.14f, Coat), (0.54f, 0.14f, 0.125f, Coat), (0.66f, 0.15f, 0.13f, Coat),
            (0.78f, 0.148f, 0.125f, Coat), (0.86f, 0.115f, 0.1f, Coat), (0.92f, 0.06f, 0.06f, Coat));
        // Heights count from the belt's middle, so it spans 0.508 to 0.552. Its outer rings stand
        // clear of the coat's 0.14, and the inner ones at 0.135 sink into it and hide the edges.
        cloth.Turn(Along(0.06f, _hips, _spine), new(0, 0.53f, 0), Vector3.UnitY, 14, (-0.022f, 0.135f, 0.12f, BootDark), (-0.022f, 0.152f, 0.137f, Boot), (0.022f, 0.152f, 0.137f, Boot), (0.022f, 0.135f, 0.12f, BootDark));
        cloth.Ball(Only(_spine), new(0, 0.53f, 0.137f), new(0.026f, 0.026f, 0.012f), Trim, Trim, 4, 8);
        for (var i = 0; i < 3; i++) cloth.Ball(trunk, new(0, 0.62f + i * 0.075f, 0.13f), new(0.014f, 0.014f, 0.01f), Trim, Trim, 4, 6);
        // The scarf goes round the neck, and one end hangs over the left shoulder.
        cloth.Turn(Only(_chest), new(0, 0.9f, 0), new(0, 1, 0.12f), 14, (-0.045f, 0.09f, 0.085f, ScarfDark), (-0.03f, 0.135f, 0.13f, Scarf), (0.015f, 0.14f, 0.135f, Scarf), (0.045f, 0.1f, 0.1f, ScarfDark));
        // Two rings at one place with different colours keep a sharp edge between them, as here
        // where Scarf meets Trim. A last radius of 0 closes the tube.
        cloth.Tube(Along(0.05f, _scarf, _scarfEnd), 6, (new(0.07f, 0.91f, -0.1f), 0.035f, Scarf), (new(0.1f, 0.83f, -0.165f), 0.045f, Scarf), (new(0.11f, 0.74f, -0.2f), 0.05f, Scarf), (new(0.115f, 0.62f, -0.225f), 0.055f, Scarf), (new(0.115f, 0.62f, -0.225f), 0.055f, Trim), (new(0.12f, 0.59f, -0.23f), 0.055f, Trim), (new(0.12f, 0.585f, -0.23f), 0, ScarfDark));
    }

    void Crown(Surface cloth)
    {
        var head = Only(_head);
        cloth.Turn(Along(0.05f, _chest, _head), default, Vector3.UnitY, 10, (0.84f, 0.06f, 0.06f, Skin), (1, 0.07f, 0.07f, Skin));
        cloth.Ball(head, new(0, 1.09f, 0.01f), new(0.175f, 0.165f, 0.165f), Skin, Skin, 10, 16);
        cloth.Ball(head, new(0, 1.135f, -0.025f), new(0.188f, 0.15f, 0.172f), Hair, Hair, 8, 14);
        for (var side = -1; side <= 1; side += 2)
        {
            cloth.Ball(Only(_eyes), new(0.066f * side, 1.085f, 0.163f), new(0.02f, 0.033f, 0.014f), Eye, Eye, 6, 8);
            // The 0.007 is not multiplied by side, so the glints sit at 0.073 and -0.059, both
            // shifted the same way, as if one light struck both eyes.
            cloth.Ball(Only(_eyes), new(0.066f * side + 0.007f, 1.099f, 0.175f), new(0.007f, 0.009f, 0.005f), 0xFFFFFF, 0xFFFFFF, 4, 6);
            cloth.Ball(head, new(0.11f * side, 1.035f, 0.127f), new(0.03f, 0.018f, 0.015f), Cheek, Cheek, 4, 8);
            cloth.Tube(head, 6, (new(0.15f * side, 1.17f, 0.07f), 0.03f, Hair), (new(0.172f * side, 1.07f, 0.055f), 0.032f, Hair), (new(0.165f * side, 0.99f, 0.06f), 0, Hair));
        }
        cloth.Ball(head, new(0, 1.052f, 0.178f), new(0.016f, 0.013f, 0.014f), Cheek, Skin, 4, 6);
        var hat = Along(0.08f, _hat, _hatMiddle, _hatTip);
        // The axis leans back, which lifts the front of the brim by about 0.03. The rings run out
        // along the underside, round the edge and back in on top.
        cloth.Turn(hat, new(0, 1.19f, -0.015f), new(0, 1, -0.1f), 16, (0.01f, 0.14f, 0.14f, HatDark), (-0.015f, 0.31f, 0.3f, HatDark), (-0.005f, 0.318f, 0.308f, Hat), (0.02f, 0.2f, 0.195f, Hat), (0.03f, 0.185f, 0.18f, Hat));
        cloth.Tube(hat, 14, (new(0, 1.2f, -0.02f), 0.19f, Trim), (new(0, 1.245f, -0.023f), 0.178f, Trim), (new(0, 1.245f, -0.023f), 0.172f, Hat), (new(0, 1.32f, -0.03f), 0.135f, Hat),
            (new(0, 1.4f, -0.045f), 0.1f, Hat), (new(0, 1.48f, -0.08f), 0.065f, Hat), (new(0, 1.53f, -0.14f), 0.038f, Hat), (new(0, 1.53f, -0.2f), 0.018f, HatDark), (new(0, 1.52f, -0.215f), 0, HatDark));
    }

    void Limbs(Surface cloth, int i, int side)
    {
        // At height 0.2 the radius jumps from 0.054 to 0.066 without a step down the leg. That
        // makes the ledge where the boot begins.
        cloth.Tube(Along(0.04f, _thigh[i], _shin[i], _foot[i]), 8, (new(0.075f * side, 0.42f, 0), 0.06f, BootDark), (new(0.08f * side, 0.25f, 0.01f), 0.05f, BootDark), (new(0.08f * side, 0.2f, 0.005f), 0.054f, BootDark),
            (new(0.08f * side, 0.2f, 0.005f), 0.066f, Boot), (new(0.08f * side, 0.17f, 0.003f), 0.064f, Boot), (new(0.08f * side, 0.07f, -0.01f), 0.052f, Boot), (new(0.08f * side, 0.03f, -0.012f), 0.05f, Boot));
        cloth.Turn(Only(_foot[i]), new(0.083f * side, 0, 0.03f), Vector3.UnitY, 10, (0, 0, 0, BootDark), (0, 0.056f, 0.098f, BootDark), (0.022f, 0.06f, 0.102f, BootDark), (0.022f, 0.056f, 0.096f, Boot), (0.06f, 0.05f, 0.08f, Boot), (0.09f, 0.03f, 0.045f, Boot), (0.1f, 0, 0, Boot));
        var sleeve = Along(0.045f, _arm[i], _forearm[i], _hand[i]);
        // The last ring goes back up the sleeve, from 0.315 to 0.305, while it shrinks to 0. So
        // the cuff ends in a dark hollow and not in a flat lid.
        cloth.Tube(sleeve, 8, (new(0.085f * side, 0.855f, 0), 0.03f, Coat), (new(0.115f * side, 0.85f, 0), 0.058f, Coat), (new(0.17f * side, 0.79f, 0), 0.056f, Coat), (new(0.235f * side, 0.71f, 0), 0.054f, Coat),
            (new(0.3f * side, 0.628f, 0), 0.066f, Coat), (new(0.3f * side, 0.628f, 0), 0.07f, Trim), (new(0.315f * side, 0.609f, 0), 0.072f, Trim), (new(0.315f * side, 0.609f, 0), 0.05f, CoatDark), (new(0.305f * side, 0.62f, 0), 0, CoatDark));
        // The last vector follows the forearm, which runs from (0.235, 0.71) to (0.33, 0.59). If
        // those bones move, it has to change too.
        cloth.Ball(Only(_hand[i]), new(0.345f * side, 0.57f, 0), new(0.04f, 0.052f, 0.042f), Glove, Glove, 6, 8, new Vector3(0.63f * side, -0.78f, 0));
        cloth.Ball(Only(_hand[i]), new(0.325f * side, 0.565f, 0.04f), new(0.016f, 0.03f, 0.016f), Glove, Glove, 4, 6, new Vector3(0.3f * side, -0.7f, 0.6f));
    }

    void Light(Surface cloth, Surface paper)
    {
        // Only x and z come from the bone. The heights are written out, so the staff stands on the
        // ground whatever height its bone has.
        var (x, z) = (_staff.At.X, _staff.At.Z);
        cloth.Tube(Only(_staff), 6, (new(x, 0, z), 0, Wood), (new(x, 0.001f, z), 0.016f, Wood), (new(x, 0.7f, z), 0.019f, Wood), (new(x, 1.4f, z), 0.016f, Wood), (new(x, 1.5f, z + 0.03f), 0.015f, Wood),
            (new(x, 1.55f, z + 0.1f), 0.014f, Wood), (new(x, 1.53f, z + 0.18f), 0.012f, Wood), (new(x, 1.47f, z + 0.22f), 0.01f, Wood), (new(x, 1.44f, z + 0.21f), 0, Wood));
        var (lamp, hook) = (Only(_lantern), _lantern.At);
        cloth.Tube(lamp, 5, (hook, 0.004f, BootDark), (hook - new Vector3(0, 0.07f, 0), 0.004f, BootDark));
        cloth.Turn(lamp, hook - new Vector3(0, 0.08f, 0), Vector3.UnitY, 10, (-0.02f, 0.05f, 0.05f, BootDark), (0, 0.052f, 0.052f, BootDark), (0.015f, 0.02f, 0.02f, BootDark), (0.02f, 0, 0, BootDark));
        cloth.Turn(lamp, hook - new Vector3(0, 0.3f, 0), Vector3.UnitY, 10, (-0.02f, 0, 0, BootDark), (-0.015f, 0.04f, 0.04f, BootDark), (0, 0.052f, 0.052f, BootDark), (0.02f, 0.05f, 0.05f, BootDark));
        cloth.Tube(lamp, 5, (hook - new Vector3(0, 0.31f, 0), 0.006f, Scarf), (hook - new Vector3(0, 0.35f, 0), 0.014f, Scarf), (hook - new Vector3(0, 0.4f, 0), 0.01f, ScarfDark), (hook - new Vector3(0, 0.4f, 0), 0, ScarfDark));
        const int low = 0xF7A04B, middle = 0xFFEBB0, rib = 0xF9C377;
        // The paper spans 0.09 to 0.29 below the hook. The upper cap reaches down to 0.10 and the
        // lower one up to 0.28, so each overlaps it by 0.01 and no gap opens.
        paper.Turn(lamp, hook - new Vector3(0, 0.19f, 0), Vector3.UnitY, 12, (-0.1f, 0.05f, 0.05f, low), (-0.07f, 0.088f, 0.088f, rib), (-0.035f, 0.106f, 0.106f, middle), (0, 0.112f, 0.112f, middle), (0.035f, 0.106f, 0.106f, middle), (0.07f, 0.088f, 0.088f, rib), (0.1f, 0.05f, 0.05f, low));
    }
}
