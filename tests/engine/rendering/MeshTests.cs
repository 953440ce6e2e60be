/*
 * Checks that meshes follow their bones, can be merged, and are refused when their parts don't fit
 * together. Flag and Skinned build a square of two halves on two bones, and the tests move the
 * bones and read off where red and green end up. One unit is one pixel, with x 0 in the middle of
 * the row. Faulty meshes are tried in two ways: built in code, where the fault is logged, and
 * loaded from packed bytes, where it is thrown.
 */
using System;
using System.Linq;
using Engine;
using Tests.engine.templates;
using Xunit;

namespace Tests.engine.rendering;

public class MeshTests
{
    /// <summary>A square around the origin, whose right half follows the second of two bones.</summary>
    static Mesh Flag() => new()
    {
        Vertices = [new(-1, -1, 0), new(-1, 1, 0), new(0, 1, 0), new(0, -1, 0), new(0, 1, 0), new(1, 1, 0), new(1, -1, 0), new(0, -1, 0)],
        Bones = [.. Enumerable.Repeat(new Vector4(0, 1, 0, 0), 4), .. Enumerable.Repeat(new Vector4(1, 0, 0, 0), 4)],
        Weights = [.. Enumerable.Repeat(new Vector4(1, 0, 0, 0), 8)],
        BindPoses = [Matrix4x4.Identity, Matrix4x4.TRS(new(-1, 0, 0), Quaternion.Identity, Vector3.One)],
    };

    /// <summary>
    /// The second bone sits one unit right of the first, which the second bind pose with its -1
    /// cancels. As built, the mesh is therefore not deformed. Callers get both bones to move them.
    /// </summary>
    static SkinnedRenderer Skinned(out Transform first, out Transform second)
    {
        var root = new SceneObject("Body");
        first = new SceneObject("First").Transform;
        second = new SceneObject("Second").Transform;
        first.SetParent(root.Transform);
        second.SetParent(first);
        second.LocalPosition = new(1, 0, 0);
        var renderer = root.Add<SkinnedRenderer>();
        var mesh = Flag();
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        // Vertices 4 to 7 are the right half. It shares none with the left, even along the middle,
        // so the halves can come apart.
        mesh.SetTriangles([7, 4, 5, 7, 5, 6], 1);
        renderer.Mesh = mesh;
        // The order counts: the bone numbers 0 and 1 in the mesh are places in this array.
        renderer.Bones = [first, second];
        renderer.SharedMaterials = [Stage.Plain(Color.Red), Stage.Plain(Color.Green)];
        return renderer;
    }

    [Fact]
    public void VerticesFollowTheirBones()
    {
        using var stage = new Stage(6, 2);
        var renderer = Skinned(out var first, out var second);
        // The stage has two rows of six pixels and the square looks the same in both, so one is
        // enough. Red, from -1 to 0, is the third pixel and green the fourth.
        string Row() => string.Join(" ", stage.Shown.Split(' ')[..6]);
        Assert.Equal("black black red green black black", Row());
        // One unit beyond its bind pose, so green moves one pixel to the right and leaves a gap.
        second.LocalPosition = new(2, 0, 0);
        Assert.Equal("black black red black green black", Row());
        // The bones are in view, although the renderer's own object is far away.
        renderer.Transform.LocalPosition = new(-1000, 0, 0);
        // -1000 and 999 put the first bone at -1, and the second follows as its child. Both
        // colours move one pixel to the left.
        first.LocalPosition = new(999, 0, 0);
        Assert.Equal("black red black green black black", Row());
        renderer.Transform.LocalPosition = first.LocalPosition = default;
        // A negative scale mirrors the mesh; its front stays the front.
        renderer.Transform.LocalScale = new(-1, 1, 1);
        // Mirrored at 0, red goes from -1..0 to 0..1, and green from 1..2 to -2..-1.
        Assert.Equal("black green black red black black", Row());
        var block = new PropertyBlock();
        // The block's colour goes before those of both materials.
        block.SetColor("_Color", Color.Blue);
        renderer.SetBlock(block);
        Assert.Equal("black blue black blue black black", Row());
    }

    [Fact]
    public void TheQualityLimitsTheBonesOfAVertex()
    {
        using var stage = new Stage(4, 1);
        var renderer = Skinned(out _, out var second);
        second.LocalPosition = new(2, 0, 0);
        var mesh = renderer.Mesh!;
        // Two fifths stay, three fifths follow: the third weight alone pulls it half a pixel further.
        mesh.Bones = [.. mesh.Bones.Select(_ => new Vector4(0, 0, 1, 1))];
        // Each vertex has a quarter on each entry, so half its weight is on each bone. As the
        // second bone is one unit off its bind pose, the mesh moves half a unit when four weights
        // count.
        mesh.Weights = [.. mesh.Weights.Select(_ => new Vector4(0.25f, 0.25f, 0.25f, 0.25f))];
        var four = stage.Shown;
        // Only the first two entries count now, and both name the first bone. The mesh stands at
        // its full size in its first place, so the remaining weights of 0.25 must have been scaled
        // up to a sum of 1.
        Quality.SkinWeights = BlendWeights.Two;
        Assert.Equal("black red green black", stage.Shown);
        // The whole weight is on the last two entries, which name the second bone. The mesh moves
        // a full unit, which shows that they are read.
        mesh.Weights = [.. mesh.Weights.Select(_ => new Vector4(0, 0, 0.5f, 0.5f))];
        Quality.SkinWeights = BlendWeights.Four;
        Assert.Equal("black black red green", stage.Shown);
        Assert.NotEqual(four, stage.Shown);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void MergedMeshesKeepTheirPartsAsTheyWere(bool asOne)
    {
        using var stage = new Stage(6, 2);
        var renderer = Skinned(out var first, out var second);
        var part = renderer.Mesh!;
        part.UV = new Vector2[8];
        var third = new SceneObject("Third").Transform;
        var other = new Mesh { Vertices = [new(0, -1, 0), new(0, 1, 0), new(2, 1, 0)], BindPoses = [Matrix4x4.Identity] };
        other.Bones = new Vector4[3];
        other.Weights = [.. Enumerable.Repeat(new Vector4(1, 0, 0, 0), 3)];
        other.SetTriangles([0, 1, 2]);

        var merged = new Mesh();
        // The other mesh has no UVs, so its part brings three along. They must reach the merged
        // mesh without being written into the other one.
        merged.Merge([new(part), new(part, 1), new(other, 0, [default, default, new(1, 1)])], asOne);
        // The two parts of the same mesh share its two bones, which makes 3 with the other's one.
        // Vertices are taken whole for each part, even those its submesh doesn't use: 8 + 8 + 3.
        Assert.Equal((asOne ? 1 : 3, 3, 8, 8 + 8 + 3),
            (merged.SubmeshCount, merged.BoneCount, part.Vertices.Length, merged.Vertices.Length));
        Assert.Equal(new Vector2(1, 1), merged.UV[^1]);
        Assert.Empty(other.UV);

        third.LocalPosition = new(2, 0, 0);
        renderer.Mesh = merged;
        // The third mesh's bone 0 has become bone 2 of the merged one, so it follows this last
        // transform to x 2, the sixth pixel.
        renderer.Bones = [first, second, third];
        renderer.SharedMaterials = asOne
            ? [Stage.Plain(Color.Red)]
            : [Stage.Plain(Color.Red), Stage.Plain(Color.Green), Stage.Plain(Color.Blue)];
        Assert.Equal(asOne ? "black black red red black red" : "black black red green black blue",
            string.Join(" ", stage.Shown.Split(' ')[6..]));
    }

    /// <summary>
    /// Each row holds a name, the damage done to a good mesh, and a piece of the expected message.
    /// Bone 2 is refused although its weight is 0, since only 0 and 1 exist.
    /// </summary>
    public static TheoryData<string, Action<Mesh>, string> Faults => new()
    {
        { "triangle", m => m.SetTriangles([0, 1, 99]), "99" },
        { "negative triangle", m => m.SetTriangles([0, 1, -1]), "-1" },
        { "half a triangle", m => m.SetTriangles([0, 1]), "submeshes" },
        { "normals", m => m.Normals = new Vector3[3], "expected normals for 8 vertices, found 3" },
        { "bone", m => m.Bones = [.. Enumerable.Repeat(new Vector4(0, 0, 2, 0), 8)], "expected 2 bones" },
        { "bone that is no number", m => m.Bones = [.. Enumerable.Repeat(new Vector4(float.NaN, 0, 0, 0), 8)], "expected 2 bones" },
        { "weights", m => m.Weights = [], "weights" },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void AMeshThatDoesntFitTogetherIsRefused(string name, Action<Mesh> damage, string reason)
    {
        using var stage = new Stage(2, 1);
        var mesh = Flag();
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        // The damage itself must not throw. The parts are checked together later, so they can be
        // set one after another.
        damage(mesh);
        var renderer = Stage.Mesh(Color.Red);
        renderer.Mesh = mesh;
        mesh.Name = name;
        stage.Game.Step(2);
        Assert.Equal("black black", stage.Shown);
        // Exactly one error is expected, although the mesh stays in the scene while the game goes
        // on.
        Assert.Contains(reason, Assert.Single(stage.Game.Log, l => l.Kind == LogKind.Error).Text);
    }

    [Fact]
    public void PackedMeshesAreReadWholeOrNotAtAll()
    {
        using var stage = new Stage(2, 1);
        Assert.Equal((1, 3, 1), (Read(0, 1, 2).SubmeshCount, Read(0, 1, 2).Vertices.Length, Read(0, 1, 2).BoneCount));
        // Three vertices allow the numbers 0 to 2, so 3 is the first one too many.
        var fault = Assert.Throws<System.IO.InvalidDataException>(() => Read(0, 1, 3));
        Assert.Equal("expected triangles between 3 vertices, found number 3", fault.Message);

        static Mesh Read(params object?[] triangles)
        {
            var identity = Packed.List(new Vector4(1, 0, 0, 0), new Vector4(0, 1, 0, 0), new Vector4(0, 0, 1, 0), new Vector4(0, 0, 0, 1));
            // The one entry in "ends" closes a single submesh after three indices, and the four
            // vectors of "bindPoses" make up one matrix, hence one bone.
            var record = Packed.Record<Mesh>(
                ("vertices", Packed.List(new Vector3(0, 0, 0), new Vector3(0, 1, 0), new Vector3(1, 0, 0))),
                ("triangles", Packed.List(triangles)),
                ("ends", Packed.List(3)),
                ("bindPoses", identity));
            var mesh = new Mesh();
            ((IPackedAsset)mesh).Load(new("Test.asset", Packed.Bytes(new() { Records = { record } }), []));
            return mesh;
        }
    }
}
