/*
 * Casts rays at single colliders and at rows of them, and checks what is hit, how far away and
 * with which normal. New creates an object with one component, and Hit reduces a cast to the name
 * of the collider or null. The casts need no game step after a collider is created, moved or
 * changed; only the mesh test runs frames, to let a body fall.
 */
using System;
using Engine;
using Xunit;

namespace Tests.engine.physics;

public class RayTests
{
    static T New<T>(string name, Vector3 position, Vector3 turned = default) where T : Component, new()
    {
        var o = new SceneObject(name);
        o.Transform.Position = position;
        o.Transform.EulerAngles = turned;
        return o.Add<T>();
    }

    [Fact]
    public void The_nearest_counts_whatever_the_order_of_creation()
    {
        using var game = new TestGame();
        New<BoxCollider>("far", new(0, 0, 9));
        var zone = New<BoxCollider>("zone", new(0, 0, 3));
        zone.IsTrigger = true;
        New<BoxCollider>("near", new(0, 0, 6)).Object.Layer = 4;
        // The ray starts inside this box and does not hit it.
        New<BoxCollider>("around", default).Size = Vector3.One * 2;
        New<BoxCollider>("off", new(0, 0, 2)).Enabled = false;
        var ray = new Ray(default, Vector3.Forward);

        Assert.Equal("zone", Hit(ray));
        Assert.Equal("near", Hit(ray, triggers: TriggerRule.Ignore));
        Assert.Equal("far", Hit(ray, layers: ~(1 << 4), triggers: TriggerRule.Ignore));
        // The zone's front is at 3 - 0.5 = 2.5, just out of reach.
        Assert.Null(Hit(ray, distance: 2.4f));
        zone.Transform.Position = new(5, 0, 0);
        Assert.Equal("near", Hit(ray));
    }

    /// <summary>Each shape with the height and the normal where a ray from above hits it, 0.4 to the right of its middle.</summary>
    public static readonly TheoryData<string, Func<Collider>, float, Vector3> Shapes = new()
    {
        { "box", () => New<BoxCollider>("", default), 0.5f, Vector3.Up },
        { "turned box", () => New<BoxCollider>("", default, new(0, 0, 45)), MathF.Sqrt(0.5f) - 0.4f, new Vector3(1, 1, 0).Normalized },
        { "sphere", () => Sized(New<SphereCollider>("", default), new(2, 1, 1)), MathF.Sqrt(0.84f), new(0.4f, MathF.Sqrt(0.84f), 0) },
        { "capsule", () => Sized(New<CapsuleCollider>("", default), new(1, 2, 1)), 1.8f, new(0.8f, 0.6f, 0) },
        { "lying capsule", () => New<CapsuleCollider>("", new(-0.4f, 0, 0), new(0, 0, 90)), MathF.Sqrt(0.16f), new(0.6f, 0.8f, 0) },
    };

    [Fact]
    public void A_mesh_is_hit_on_its_triangles_and_touched_at_its_box()
    {
        using var game = new TestGame();
        var collider = New<MeshCollider>("mesh", new(10, 0, 0), new(0, 90, 0));
        collider.Transform.LocalScale = new(-2, 2, 2);
        // A mesh collider without a mesh is not hit.
        Assert.Null(Hit(new(new(10.5f, 9, 0), Vector3.Down)));
        // A roof over the square from -1 to 1, open at both ends and without a floor.
        collider.Mesh = new Mesh { Vertices = [new(-1, 0, -1), new(-1, 0, 1), new(0, 1, 1), new(0, 1, -1), new(1, 0, 1), new(1, 0, -1)] };
        collider.Mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        collider.Mesh.SetTriangles([3, 2, 4, 3, 4, 5], 1);

        // In the scene the ridge runs along x at height 2 and falls to 0 at z = ±2, which gives
        // 1.5 at z = 0.5. The negative scale mirrors the triangles, yet the normal must still
        // point outwards.
        Assert.True(Physics.RayCast(new(new(11, 9, 0.5f), Vector3.Down), out var hit));
        Assert.True(
            (hit.Point - new Vector3(11, 1.5f, 0.5f)).Length < 1e-3f && (hit.Normal - new Vector3(0, 1, 1).Normalized).Length < 1e-3f,
            $"{hit}");
        // From below the ray meets the triangles from behind, which does not count.
        Assert.Null(Hit(new(new(11, -9, 0.5f), Vector3.Up)));
        // The ray ends at z = -0.5, inside the mesh's box but before the roof, which it would meet
        // at -0.1.
        Assert.Null(Hit(new(new(11, 1.9f, -9), Vector3.Forward), distance: 8.5f));

        var body = New<BoxCollider>("body", new(11, 4, 1.5f)).Object.Add<Body>();
        // The roof is only 0.5 high at z = 1.5, but bodies rest on the mesh's box: 2 + 0.5.
        game.Step(60);
        Assert.Equal(2.5f, body.Transform.Position.y, 0.01f);
    }

    [Theory, MemberData(nameof(Shapes))]
    public void Shapes_are_hit_on_their_surface(string shape, Func<Collider> make, float height, Vector3 normal)
    {
        using var game = new TestGame();
        // Created here and not in the table, because the game has to exist first.
        var collider = make();
        Assert.True(Physics.RayCast(new(new(0.4f, 100, 0), Vector3.Down), out var hit), shape);
        Assert.Same(collider, hit.Collider);
        // The sphere takes the largest scale as its radius, √(1 - 0.4²) = √0.84. The capsule's
        // upper cap is centred at 1.5 and adds √(0.25 - 0.16) = 0.3.
        Assert.Equal(100 - height, hit.Distance, 1e-3f);
        Assert.True((hit.Normal - normal).Length < 1e-3f && (hit.Point - new Vector3(0.4f, height, 0)).Length < 1e-3f, $"{hit}");
    }

    static Collider Sized(Collider collider, Vector3 scale)
    {
        collider.Transform.LocalScale = scale;
        return collider;
    }

    static string? Hit(Ray ray, float distance = 100, int layers = -1, TriggerRule triggers = TriggerRule.Hit) =>
        Physics.RayCast(ray, out var hit, distance, layers, triggers) ? hit.Collider.Name : null;
}
