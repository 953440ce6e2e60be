/*
 * Checks that combining several skinned parts into one renderer gives the same picture as the
 * separate parts. The test draws the parts on a bent rig and keeps the picture, combines them onto
 * a second skeleton, hides the rig, bends the skeleton in the same way and compares. The helpers
 * build skeletons, strips of squares and two-colored textures, so that a wrong bone, submesh or
 * texture place changes the picture.
 */
using System.Linq;
using Engine;
using KZ;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Xunit;

namespace Tests;

public class CombinedMeshTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_combined_mesh_looks_like_its_parts_in_a_bent_pose(bool combine)
    {
        using var stage = new Stage(16, 16);
        // The first part has a bone that the skeleton lacks, and the other two share a mesh of two submeshes.
        var rig = Skeleton("Tail", "Arm", "Leg");
        var shared = Strips(2);
        SkinnedRenderer[] parts =
        [
            Part(Strips(1), rig, "Tail", Color.White),
            Part(shared, rig, "Arm", Color.Red, Color.Green),
            Part(shared, rig, "Leg", Color.Blue, Color.Yellow),
        ];
        Bend(rig);
        string expected = stage.Shown;
        // Six values fit black and the five colors of the parts. The check guards against a pose
        // in which a part is hidden and its loss would go unnoticed.
        Assert.Equal(6, expected.Split(' ').Distinct().Count());
        Vector2[] uv = [.. shared.UV];

        // The bones come in another order than in the rig and Tail is missing, so bones have to be
        // matched by name and not by index.
        var skeleton = Skeleton("Leg", "Arm");
        var merged = skeleton.Add<SkinnedRenderer>();
        KZEntityCombineSkinnedMgr.getInstance.CombineObject(skeleton, parts, combine);
        // The parts must disappear first, or they would hide mistakes of the merged mesh.
        rig.SetActive(false);
        Bend(skeleton);
        Assert.Equal(expected, stage.Shown);
        // Combining leaves one material. Otherwise each submesh keeps its own: 1 + 2 + 2 = 5.
        Assert.Equal(combine ? 1 : 5, merged.SharedMaterials.Length);
        // Two parts use this mesh, so moving its coordinates into an atlas must happen on a copy.
        Assert.Equal(uv, shared.UV);
        Assert.Contains("Tail", Assert.Single(stage.Game.Log, line => line.Kind == LogKind.Error).Text);
    }

    static SceneObject Skeleton(params string[] bones)
    {
        var root = new SceneObject("Skeleton");
        foreach (string bone in bones) new SceneObject(bone).Transform.Parent = root.Transform;
        return root;
    }

    static void Bend(SceneObject skeleton)
    {
        // The arm's strip covers x from -6 to -2 and y from 3 to 5, clear of the white square at
        // the origin. The leg is also turned, so that rotation is tested as well as position.
        skeleton.Transform.Find("Arm")!.LocalPosition = new(-6, 3, 0);
        var leg = skeleton.Transform.Find("Leg")!;
        leg.LocalPosition = new(0, -7, 0);
        leg.LocalEulerAngles = new(0, 0, 90);
    }

    /// <summary>Squares of two units in a row, each a submesh, all following one bone.</summary>
    static Mesh Strips(int count)
    {
        Vector2[] corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        var mesh = new Mesh
        {
            Vertices = [.. from square in Enumerable.Range(0, count) from c in corners select new Vector3(2 * (square + c.x), 2 * c.y, 0)],
            UV = [.. from square in Enumerable.Range(0, count) from c in corners select c],
            BindPoses = [Matrix4x4.Identity],
            Bones = new Vector4[4 * count],
            Weights = [.. Enumerable.Repeat(new Vector4(1, 0, 0, 0), 4 * count)],
        };
        // Each square has four corners of its own, so the second one uses 4, 5, 6 and 4, 6, 7. All
        // bone indices are 0, the single bone of the part.
        int[] triangles = [0, 1, 2, 0, 2, 3];
        for (int square = 0; square < count; square++) mesh.SetTriangles([.. triangles.Select(corner => corner + 4 * square)], square);
        return mesh;
    }

    static SkinnedRenderer Part(Mesh mesh, SceneObject rig, string bone, params Color[] colors)
    {
        var part = EngineUtils.AddChild(rig, null).Add<SkinnedRenderer>();
        part.Mesh = mesh;
        part.Bones = [rig.Transform.Find(bone)];
        part.SharedMaterials = [.. colors.Select(color => new Material(Shader.Find("Engine/Unlit")) { MainTexture = Painted(color) })];
        return part;
    }

    /// <summary>The left half is black, so that a wrong place in the atlas shows.</summary>
    static Texture2D Painted(Color32 color) => Pixels.Picture(2, Color.Black, color, Color.Black, color);
}
