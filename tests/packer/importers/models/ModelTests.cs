/*
 * Packs small glTF models and checks what a game then shows of them, or what the packer reports. A
 * test builds its JSON with GltfText, puts it into a TemporaryContent below art/Resources, packs
 * that and opens a TestGame on the package. Resources.Load finds the model by its path without the
 * extension, SceneObject.Copy makes the instance to look at, and Step lets time pass. The files
 * must be in place before packing, and the package before the game. The tests of faults and
 * warnings end after packing.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.RegularExpressions;
using Engine;
using Packer;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

/// <summary>Models on their way from glTF files into the game.</summary>
public sealed class ModelTests
{
    /// <summary>
    /// A hand at the end of an arm, on the left of somebody who looks along +z. The arm rises by a quarter turn within a
    /// second. The three corners follow the shoulder, both to equal parts, and the arm.
    /// </summary>
    static string Arm
    {
        get
        {
            // Add returns the index by which the JSON names an accessor, so the numbers must be
            // added before With. One float literal makes a whole argument list float; integers
            // alone would be taken as int and written under the component type of bytes.
            var file = new GltfText();
            var places = file.Add("VEC3", 1f, 0, 0, 1, 3, 0, 3, 2, 0);
            var normals = file.Add("VEC3", 0f, 0, 1, 0, 0, 1, 0, 0, 1);
            // Four places in the skin's joints list for each corner. Where the weight below is 0,
            // the place has no effect.
            var joints = file.Add<byte>("VEC4", 0, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0);
            var weights = file.Add("VEC4", 1f, 0, 0, 0, 0.5f, 0.5f, 0, 0, 0, 1, 0, 0);
            // Stored column by column, so the last four numbers of a matrix hold its shift. They
            // undo where the joints rest: the shoulder at (1, 0, 0), the arm at (1, 0, 0) + (0, 2,
            // 0) = (1, 2, 0).
            var poses = file.Add("MAT4",
                1f, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -1, 0, 0, 1,
                1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -1, -2, 0, 1);
            var times = file.Add("SCALAR", 0f, 1);
            // Quaternions as x, y, z, w: no turn, then the sine and cosine of 45 degrees, which
            // make 90 degrees about z.
            var turns = file.Add("VEC4", 0f, 0, 0, 1, 0, 0, MathF.Sqrt(0.5f), MathF.Sqrt(0.5f));
            // Nodes, joints and materials are named by their place in these lists. The test of
            // damaged models searches this text by its exact spelling and counts its lines, so a
            // new layout changes what that test finds.
            return file.With($$"""
                "nodes": [
                  { "name": "Shoulder", "translation": [1, 0, 0], "children": [1] },
                  { "name": "Arm", "translation": [0, 2, 0], "children": [2] },
                  { "name": "Hand", "translation": [2, 0, 1], "rotation": [0, 0.70710678, 0, 0.70710678] },
                  { "name": "Skin", "mesh": 0, "skin": 0 }
                ],
                "skins": [{ "name": "Arms", "joints": [0, 1], "inverseBindMatrices": {{poses}} }],
                "materials": [
                  { "name": "Cloth", "pbrMetallicRoughness": { "baseColorFactor": [1, 0.2158605, 0, 1] } },
                  { "name": "Flame" }
                ],
                "meshes": [{ "name": "Sleeve", "primitives": [{
                  "material": 0,
                  "attributes": { "POSITION": {{places}}, "NORMAL": {{normals}}, "JOINTS_0": {{joints}}, "WEIGHTS_0": {{weights}} }
                }] }],
                "animations": [{
                  "name": "Wave",
                  "samplers": [{ "input": {{times}}, "output": {{turns}} }],
                  "channels": [{ "sampler": 0, "target": { "node": 1, "path": "rotation" } }]
                }]
                """);
        }
    }

    /// <summary>
    /// The game's x runs against the file's, while y and z stay. The hand rests at (1, 0, 0) + (0,
    /// 2, 0) + (2, 0, 1) = (3, 2, 1) in the file and so at (-3, 2, 1) here. Its own quarter turn
    /// about y takes +z to the file's +x, which is left in the game.
    /// </summary>
    [Fact]
    public void A_figure_keeps_its_facing_and_its_skin_follows_the_bones()
    {
        // Declared before the game and so disposed after it; the package outlasts the game that
        // reads it.
        using var content = new TemporaryContent { ["art/Resources/Arm.gltf"] = Arm };
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package });
        var arm = SceneObject.Copy(Resources.Load<SceneObject>("Arm")!);
        game.Step();
        var hand = arm.Transform.Find("Shoulder/Arm/Hand")!;

        AssertNear(new(-3, 2, 1), hand.Position);
        AssertNear(Vector3.Left, hand.Forward);
        AssertNear([new(-1, 0, 0), new(-1, 3, 0), new(-3, 2, 0)], Shown(arm));

        // One second takes the clip to its last key. For the middle corner, the shoulder keeps (1,
        // 3, 0), while the arm turns the offset (0, 1, 0) to (-1, 0, 0) and gives (0, 2, 0). Half
        // of each is (0.5, 2.5, 0), mirrored to (-0.5, 2.5, 0).
        game.Step(4, 0.25f);
        AssertNear(new(-1, 4, 1), hand.Position);
        AssertNear([new(-1, 0, 0), new(-0.5f, 2.5f, 0), new(-1, 4, 0)], Shown(arm));
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Notes_beside_a_model_say_what_its_format_lacks()
    {
        using var content = new TemporaryContent
        {
            ["art/Resources/Arm.gltf"] = Arm,
            ["art/Resources/Arm.gltf.txt"] = "scale = 0.5\nloops = Wave\nshaders = Flame: Engine/Unlit\n",
        };
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package });
        var arm = SceneObject.Copy(Resources.Load<SceneObject>("Arm")!);
        // The first step shows time 0, so five steps reach 1 s. Though the clip loops, at exactly
        // its length it still shows the last key: these are the corners of the raised arm, halved
        // by the scale.
        game.Step(5, 0.25f);

        AssertNear([new(-0.5f, 0, 0), new(-0.25f, 1.25f, 0), new(-0.5f, 2, 0)], Shown(arm));
        var wave = Resources.Load<AnimationClip>("Arm/Wave")!;
        Assert.Equal((true, true, 1), (wave.Loops, arm.Get<Animator>()!.GetState().Is("Wave"), wave.Length));
        Assert.Equal(["Engine/Lit", "Engine/Unlit"],
            new[] { "Cloth", "Flame" }.Select(name => Resources.Load<Material>("Arm/" + name)!.Shader.Name));
        // Colour factors in glTF are linear; 0.2158605 is 128 / 255 in sRGB.
        Assert.Equal("255,128,0,255", ((Color32)Resources.Load<Material>("Arm/Cloth")!.Color).Text());
    }

    /// <summary>
    /// The keys are 0 at 0 s and 4 at 1 s, looked at after 0.25 s. A line gives 4 * 0.25 = 1, a
    /// step holds 0, and a spline with flat slopes gives 4 * (3 * 0.0625 - 2 * 0.015625) = 0.625.
    /// </summary>
    [Theory]
    [InlineData("LINEAR", 1)]
    [InlineData("STEP", 0)]
    [InlineData("CUBICSPLINE", 0.625f)]
    public void Clips_go_from_key_to_key_as_their_file_says(string way, float quarterWay)
    {
        var file = new GltfText();
        // For the spline, two keys of three vectors need 18 numbers. Number 13, counted from 0, is
        // the y of vector 4, the second key's own value.
        var times = file.Add("SCALAR", 0f, 1);
        // Each key of a cubic spline has three values: the slope before it, its own value, and the slope after it.
        var places = way == "CUBICSPLINE" ? file.Add("VEC3", [.. new float[13], 4, .. new float[4]]) : file.Add("VEC3", 0f, 0, 0, 0, 4, 0);
        using var content = new TemporaryContent
        {
            ["art/Resources/Lift.gltf"] = file.With($$"""
                "nodes": [{ "name": "Floor" }],
                "animations": [{
                  "samplers": [{ "input": {{times}}, "output": {{places}}, "interpolation": "{{way}}" }],
                  "channels": [{ "sampler": 0, "target": { "node": 0, "path": "translation" } }]
                }]
                """),
        };
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package });
        var floor = SceneObject.Copy(Resources.Load<SceneObject>("Lift")!).Transform.Find("Floor")!;
        // The first step shows the clip at 0 s, the second at 0.25 s; the three further down bring
        // it to 1 s.
        game.Step(2, 0.25f);
        AssertNear(new(0, quarterWay, 0), floor.LocalPosition);
        game.Step(3, 0.25f);
        AssertNear(new(0, 4, 0), floor.LocalPosition);
    }

    /// <summary>A square that looks along +z, with a picture whose upper left corner is red. Its file has no normals.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_picture_stands_upright_on_the_side_that_is_seen(bool inside)
    {
        var file = new GltfText();
        // Seen from +z: lower right, upper right, upper left, lower left. Both triangles below
        // thus run anticlockwise, which makes this side the front in glTF.
        var places = file.Add("VEC3", 1f, -1, 0, 1, 1, 0, -1, 1, 0, -1, -1, 0);
        // In glTF, v grows downwards from the top of the picture, so the upper left corner has (0,
        // 0).
        var uv = file.Add("VEC2", 1f, 1, 1, 0, 0, 0, 0, 1);
        var corners = file.Add<ushort>("SCALAR", 0, 1, 2, 0, 2, 3);
        // Linear again: this tints white to 255,255,128 and leaves red and green as they are, for
        // they hold no blue.
        var colors = file.Add("VEC3", 1f, 1, 0.2158605f, 1, 1, 0.2158605f, 1, 1, 0.2158605f, 1, 1, 0.2158605f);
        var picture = Pixels.Picture(2, Color.White, Color.White, Color.Red, Color.Green).EncodePng();
        using var content = new TemporaryContent
        {
            ["art/Resources/Signs/Sign.gltf"] = file.With($$"""
                "extensionsUsed": ["KHR_materials_unlit"],
                "nodes": [{ "mesh": 0 }],
                "images": [{ "uri": "{{(inside ? "data:image/png;base64," + Convert.ToBase64String(picture) : "../Face.png")}}" }],
                "textures": [{ "source": 0 }],
                "materials": [{
                  "pbrMetallicRoughness": { "baseColorTexture": { "index": 0 } },
                  "extensions": { "KHR_materials_unlit": {} }
                }],
                "meshes": [{ "primitives": [{
                  "material": 0,
                  "indices": {{corners}},
                  "attributes": { "POSITION": {{places}}, "TEXCOORD_0": {{uv}}, "COLOR_0": {{colors}} }
                }] }]
                """),
        };
        // The path ../Face.png starts at the model's folder, Signs, and so leads here. It is used
        // only when the model does not carry the picture itself.
        content.Write("art/Resources/Face.png", picture);
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package, Display = Display.OffScreen, Width = 2, Height = 2 });
        Stage.Look(2);
        var sign = SceneObject.Copy(Resources.Load<SceneObject>("Signs/Sign")!);
        sign.Transform.LocalEulerAngles = new(0, 180, 0);
        game.Step();
        Assert.Equal("255,255,128,255 255,255,128,255 red green", Screen.Capture().Text());
        // These normals are worked out while importing, and lie in the mesh's own space, so the
        // sign's half turn does not show in them.
        Assert.All(sign.GetBelow<MeshRenderer>()!.Mesh!.Normals, normal => AssertNear(Vector3.Forward, normal));
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// A row replaces what its pattern finds in Arm. 36 is the byte size of three corners, 3 * 3 *
    /// 4, so with 35 the last number is cut short. A second bracket keeps the skins list open into
    /// the materials line, number 9 counted from 0, where the colon is then a fault. The last
    /// pattern changes nothing, which leaves only the notes to be wrong.
    /// </summary>
    [Theory]
    [InlineData("\"node\": 1", "\"node\": 8", "animations[0] Wave: there is no node 8")]
    [InlineData("\"joints\": \\[0, 1", "\"joints\": [0, 9", "skins[0] Arms: there is no node 9")]
    [InlineData("\"mesh\": 0", "\"mesh\": 7", "Node[3] Mesh: 7")]
    [InlineData("data:[^\"]*", "gone.bin", "gone.bin")]
    [InlineData("\"byteLength\":36", "\"byteLength\":35", "Accessor[0]")]
    [InlineData("\"skins\": \\[", "\"skins\": [[", "LineNumber: 9")]
    [InlineData("(?s).*", "", "empty")]
    [InlineData("\\z", "", "there is Wave")]
    public void A_damaged_model_is_told_with_its_file_and_part(string text, string damage, string reason)
    {
        using var content = new TemporaryContent { ["art/Resources/Arm.gltf"] = Regex.Replace(Arm, text, damage) };
        content["art/Resources/Arm.gltf.txt"] = "loops = Wawe";
        // The notes name a missing clip in all rows, yet one error is expected: a fault in the
        // model is told alone. The fault of the notes is told under the model's name too.
        var error = Assert.Single(Assert.Throws<PackException>(content.Pack).Errors);
        Assert.EndsWith("Arm.gltf", error.File);
        Assert.Contains(reason, error.Reason);
    }

    [Fact]
    public void What_the_game_cannot_show_is_told_once_for_each_material_mesh_and_clip()
    {
        var file = new GltfText();
        var places = file.Add("VEC3", 0f, 0, 0, 0, 1, 0, 1, 0, 0);
        var times = file.Add("SCALAR", 0f, 1);
        var picture = Pixels.Picture(1, Color.White).EncodePng();
        using var content = new TemporaryContent
        {
            ["art/Resources/Face.gltf"] = file.With($$"""
                "nodes": [{ "mesh": 0 }],
                "images": [{ "name": "Skin", "uri": "data:image/png;base64,{{Convert.ToBase64String(picture)}}" }, { "uri": "Hair.png" },
                  { "uri": "Clothes/Coat.png" }],
                "samplers": [{}, { "wrapT": 33071 }, { "wrapS": 33071, "wrapT": 33071 }],
                "textures": [
                  { "source": 0, "sampler": 0 }, { "source": 0, "sampler": 1 }, { "source": 0, "sampler": 2 }, { "source": 1, "sampler": 2 },
                  { "source": 2, "sampler": 0 }, { "source": 2, "sampler": 2 }
                ],
                "materials": [
                  { "name": "Fine", "pbrMetallicRoughness": { "baseColorTexture": { "index": 0 } } },
                  { "name": "Glass", "alphaMode": "BLEND", "doubleSided": true },
                  { "name": "Flame", "alphaMode": "BLEND" },
                  { "name": "Stripe", "pbrMetallicRoughness": { "baseColorTexture": { "index": 1 } } },
                  { "name": "Badge", "pbrMetallicRoughness": { "baseColorTexture": { "index": 2 } } },
                  { "name": "Hair", "pbrMetallicRoughness": { "baseColorTexture": { "index": 3 } } },
                  { "name": "Cloth", "pbrMetallicRoughness": { "baseColorTexture": { "index": 4 } } },
                  { "name": "Collar", "pbrMetallicRoughness": { "baseColorTexture": { "index": 5 } } }
                ],
                "meshes": [{ "name": "Mouth", "weights": [0.5], "primitives": [
                  { "material": 1, "attributes": { "POSITION": {{places}} }, "targets": [{ "POSITION": {{places}} }] }
                ] }],
                "animations": [{
                  "name": "Smile",
                  "samplers": [{ "input": {{times}}, "output": {{times}} }],
                  "channels": [{ "sampler": 0, "target": { "node": 0, "path": "weights" } }]
                }]
                """),
            ["art/Resources/Face.gltf.txt"] = "shaders = Flame: Engine/Particle",
            ["art/Resources/Arm.gltf"] = Arm,
            ["art/Resources/Clothes/pictures.txt"] = "wrap = Clamp",
        };
        content.Write("art/Resources/Hair.png", picture);
        content.Write("art/Resources/Clothes/Coat.png", picture);
        var warnings = new List<PackError>();
        Pack.Run(new PackOptions(content.Source, content.Package) { WithUpdate = true, Warn = warnings.Add });

        // Sorted by text, not in the file's order, where Glass comes before Badge. Flame is
        // missing because the notes give it a shader, and Collar because its sampler agrees with
        // the wrap noted beside Coat.png.
        string[] expected =
        [
            "clip Smile: not supported: shape weights",
            "material Badge: not supported: a second sampler for the picture Skin",
            "material Cloth: not supported: the sampler of Coat.png, whose wrap belongs into the notes beside that picture",
            "material Glass: not supported: alpha mode BLEND; two sides",
            "material Hair: not supported: the sampler of Hair.png, whose wrap belongs into the notes beside that picture",
            "material Stripe: not supported: a wrapT that differs from wrapS",
            "mesh Mouth: not supported: shape weights",
        ];
        Assert.Equal(expected, warnings.Select(warning => warning.Reason));
        Assert.All(warnings, warning => Assert.EndsWith("Face.gltf", warning.File));
    }

    /// <summary>The vertices of the figure's skinned mesh, moved by its bones as the graphics device does it.</summary>
    static Vector3[] Shown(SceneObject figure)
    {
        var renderer = figure.GetBelow<SkinnedRenderer>()!;
        var mesh = renderer.Mesh!;
        var bones = renderer.Bones;
        // Adds up two bones, which is enough for Arm; the share of a third would be missing from
        // the sum.
        return [.. mesh.Vertices.Select((v, i) =>
            Follow(mesh.Bones[i].x, mesh.Weights[i].x, v) + Follow(mesh.Bones[i].y, mesh.Weights[i].y, v))];

        // The bind pose takes the corner into the bone's space at rest, and ToWorld from there to
        // where the bone is now.
        Vector3 Follow(float bone, float weight, Vector3 v) =>
            (bones[(int)bone]!.ToWorld * mesh.BindPoses[(int)bone]).MultiplyPoint3x4(v) * weight;
    }

    static void AssertNear(Vector3[] expected, Vector3[] found)
    {
        // Zip ends with the shorter list, so a missing corner would go unseen without this check.
        Assert.Equal(expected.Length, found.Length);
        foreach (var (a, b) in expected.Zip(found)) AssertNear(a, b);
    }

    static void AssertNear(Vector3 expected, Vector3 found) =>
        Assert.True((expected - found).Length < 1e-4f, $"expected {expected}, found {found}");
}
