/*
 * Checks that Warming.Prepare does its work ahead of drawing: after it, showing a scene or a
 * copied template compiles no more shaders, and the pictures that are needed are decoded. The
 * shader tests take a count with CompiledSoFar, prepare, compare Shader.Compiled, then draw and
 * compare again. They use materials from Fresh, as a shader that was already compiled in this
 * process would not add to the count.
 */
using System;
using Engine;
using Engine.Scenes;
using Tests.engine.graphics;
using Tests.engine.templates;
using Xunit;

namespace Tests.engine.rendering;

public class WarmingTests
{
    [Fact]
    public void ANewSceneNeedsNoFurtherShaders()
    {
        using var stage = new Stage(4, 4);
        stage.Camera.ClearFlags = ClearFlags.Sky;
        RenderSettings.Sky = Fresh("Sky");
        RenderSettings.LightMaps = [Texture2D.White];
        var hidden = Stage.Mesh(Color.Red);
        hidden.SharedMaterial = Fresh("Mesh");
        // Points at the one light map, so the mesh needs the variant with LIGHTMAP_ON, although
        // its object is switched off below.
        hidden.LightMapIndex = 0;
        hidden.Object.SetActive(false);
        Stage.Sprite(Color.Red, 0, 0, 1, 1).SharedMaterial = Fresh("Sprite");

        var before = CompiledSoFar();
        var effect = Fresh("Effect");
        Warming.Prepare(SceneManager.ActiveScene, hidden.SharedMaterial, effect);
        // Sky, Mesh, Sprite and Effect. The mesh's material is passed directly and is also in the
        // scene, yet counts once.
        Assert.Equal(4, Shader.Compiled - before);
        hidden.Object.SetActive(true);
        stage.Game.Step();
        Graphics.Blit(Texture2D.White, null, effect);
        Assert.Equal(4, Shader.Compiled - before);
    }

    [Fact]
    public void ACopyOfAWarmedTemplateNeedsNoFurtherShaders()
    {
        using var stage = new Stage(4, 4);
        // Figure is the root, with parent -1; Sparks and Sign name it as their parent by its index
        // 0.
        var template = Packed.Template(Packed.Tree(
            Packed.Object("Figure", -1, Packed.Record<SkinnedRenderer>()),
            Packed.Object("Sparks", 0, Packed.Record<ParticleSystem>(), Packed.Record<ParticleRenderer>()),
            Packed.Object("Sign", 0, Packed.Record<SpriteRenderer>())));
        template.Get<SkinnedRenderer>()!.Mesh = SkinnedTriangle();
        template.GetBelow<SpriteRenderer>()!.Sprite = new(Texture2D.White, new(0, 0, 1, 1), default, 1);
        foreach (var renderer in template.GetAllBelow<Renderer>()) renderer.SharedMaterial = Fresh(renderer.Name);
        template.Transform.Find("Sign")!.Object.SetActive(false);

        var before = CompiledSoFar();
        Warming.Prepare(template);
        Assert.Equal(3, Shader.Compiled - before);
        SceneObject.Copy(template).Transform.Find("Sign")!.Object.SetActive(true);
        stage.Game.Step(5);
        Assert.Equal(3, Shader.Compiled - before);
        Assert.Empty(stage.Game.Log);

        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Warming.Prepare(template);
        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Pictures_that_no_camera_sees_at_first_wait_until_their_template_is_warmed()
    {
        using var stage = new Stage(4, 4);
        var both = Pixels.Undecoded(Pixels.Picture(1, Color.Red));
        var above = Pixels.Undecoded(Pixels.Picture(1, Color.Blue));
        // The camera sees y from -2 to 2. The first picture is on a sprite there and on one at
        // 100, the second only at 100, so only the first gets decoded.
        foreach (var (picture, y) in new[] { (both, 0), (both, 100), (above, 100) })
            Stage.Sprite(Color.White, 0, y, 1, 1).Sprite = new(picture, new(0, 0, 1, 1), default, 1);
        Warming.Prepare(SceneManager.ActiveScene);
        Assert.Equal((false, true), (both.IsMissing, above.IsMissing));

        var template = Packed.Template(Packed.Tree(Packed.Object("Place", -1, Packed.Record<SpriteRenderer>())));
        template.Get<SpriteRenderer>()!.Sprite = new(above, new(0, 0, 1, 1), default, 1);
        Warming.Prepare(template);
        Assert.False(above.IsMissing);
        // Takes the decoded picture away again; a template that was warmed before must still bring
        // it back.
        above.Evict();
        Warming.Prepare(template);
        Assert.False(above.IsMissing);
    }

    /// <summary>The number of compiled shaders, including those that the engine needs for every frame.</summary>
    static int CompiledSoFar()
    {
        // An empty object brings only what each frame needs, which is thereby compiled before the
        // count is read.
        Warming.Prepare(new SceneObject("Empty"));
        return Shader.Compiled;
    }

    /// <summary>A material whose shader was never drawn in this process.</summary>
    static Material Fresh(string name) => new(Pixels.ShaderOf($$"""
        shader "Test/{{name}}"
        _MainTex texture white
        keywords LIGHTMAP_ON
        pass 0 { fragment { return texture(_MainTex, uv); } }
        """));

    static Mesh SkinnedTriangle()
    {
        // There is one bone: all indices are 0 with a weight of 1, and its bind pose is the
        // identity.
        var mesh = new Mesh
        {
            Vertices = [Vector3.Zero, Vector3.Up, Vector3.Right],
            Bones = new Vector4[3],
            Weights = [new(1, 0, 0, 0), new(1, 0, 0, 0), new(1, 0, 0, 0)],
            BindPoses = [Matrix4x4.Identity],
        };
        mesh.SetTriangles([0, 1, 2]);
        return mesh;
    }
}
