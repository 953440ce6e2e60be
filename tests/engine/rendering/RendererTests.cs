/*
 * Checks what renderers draw with, such as shared and own materials, submeshes, property blocks,
 * sorting, lines and soft particles, and how a renderer that can't be drawn is handled. Each test
 * builds a Stage of a few pixels, changes something and compares colours. Every read of
 * Stage.Shown renders another frame, so a change shows at the next read, and the checks for
 * messages logged once rely on reading it twice.
 */
using System;
using Engine;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.rendering;

public class RendererTests
{
    [Fact]
    public void OnlyReadingMaterialsMakesThemTheRenderersOwn()
    {
        using var stage = new Stage(2, 1);
        var left = Stage.Mesh(Color.Red);
        var right = Stage.Mesh(Color.Red);
        var shared = Stage.Plain(Color.Green);
        left.Transform.LocalPosition = new(-0.5f, 0, 0);
        right.Transform.LocalPosition = new(0.5f, 0, 0);
        left.SharedMaterial = shared;
        right.SharedMaterial = shared;
        Assert.Same(shared, left.SharedMaterials[0]);
        // Writes only to the array that was handed out; the renderer must keep its material, as
        // the blue left pixel shows.
        left.SharedMaterials[0] = null;
        shared.Color = Color.Blue;
        Assert.Equal("blue blue", stage.Shown);

        // Reading Material gives left a copy of its own, so right stays with the shared blue.
        left.Material!.Color = Color.Red;
        Assert.Equal("red blue", stage.Shown);
        Assert.Same(left.Material, left.Materials[0]);
        Assert.Same(left.Material, left.SharedMaterial);
        Assert.Equal(shared.Name, left.Material.Name);

        // A copy begins with the same material, but changes to it don't reach the original.
        var copy = SceneObject.Copy(left);
        copy.Transform.LocalPosition = new(0.5f, 0, -1);
        Assert.Equal("red red", stage.Shown);
        copy.Material!.Color = Color.White;
        Assert.Equal("red white", stage.Shown);
    }

    [Fact]
    public void FurtherMaterialsDrawTheLastSubmeshAgain()
    {
        using var stage = new Stage(2, 1);
        var mesh = new Mesh { Vertices = [new(-1, -1, 0), new(-1, 1, 0), new(0, 1, 0), new(0, -1, 0), new(1, 1, 0), new(1, -1, 0)] };
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        // Submesh 0 covers the left pixel and this one the right. With a single material only
        // submesh 0 is drawn.
        mesh.SetTriangles([3, 2, 4, 3, 4, 5], 1);
        var renderer = Stage.Mesh(Color.Red);
        renderer.Mesh = mesh;
        Assert.Equal("red black", stage.Shown);
        renderer.SharedMaterials = [Stage.Plain(Color.Red), Stage.Plain(Color.Green)];
        Assert.Equal("red green", stage.Shown);
        // The third material has no submesh of its own and goes over the last one, where its queue
        // puts blue after green.
        renderer.SharedMaterials = [.. renderer.SharedMaterials, new(Stage.Plain(Color.Blue)) { Queue = 2001 }];
        Assert.Equal("red blue", stage.Shown);
        renderer.SharedMaterials = [null, Stage.Plain(Color.Green)];
        Assert.Equal("magenta green", stage.Shown);
        // An empty submesh still uses up its material, so green stays on the right.
        mesh.SetTriangles([], 0);
        Assert.Equal("black green", stage.Shown);
    }

    [Fact]
    public void ABlockCountsForOneRendererAlone()
    {
        using var stage = new Stage(2, 1);
        var left = Stage.Sprite(Color.White, -1, -1, 1, 2);
        var right = Stage.Sprite(Color.White, 0, -1, 1, 2);
        var block = new PropertyBlock();
        block.SetColor("_Color", Color.Red);
        left.SetBlock(block);
        // SetBlock has copied the values, so this doesn't turn left green.
        block.SetColor("_Color", Color.Green);
        Assert.Equal("red white", stage.Shown);
        // Right has no block, and asking for it empties the one passed in instead of leaving green
        // there.
        right.GetBlock(block);
        Assert.True(block.IsEmpty);
        left.GetBlock(block);
        Assert.Equal(Color.Red, block.GetColor("_Color"));
        left.SetBlock(null);
        Assert.Equal("white white", stage.Shown);

        PropertyId shade = "_Shade"; // a name's first use may enlarge the table of all names
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
        {
            left.GetBlock(block);
            block.SetFloat(shade, i);
            left.SetBlock(block);
        }
        // One small object per round would already come to some 24,000 bytes, so the limit only
        // leaves room for a few one-off allocations.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
    }

    [Theory]
    [InlineData("Engine/Particle")]
    [InlineData("Engine/ParticleAdd")]
    public void ParticleShadersFadeBeforeSurfacesOnlyWithASoftRange(string shader)
    {
        using var stage = new Stage(1, 1);
        stage.Camera.DepthTexture = true;
        // The surface is one unit behind the sprite at z 0. A range of 4 therefore leaves 1 / 4 of
        // the red: 255 / 4 = 63.75, shown as 64.
        Stage.Mesh(Color.Black).Transform.LocalPosition = new(0, 0, 1);
        var sprite = Stage.Sprite(Color.Red, -1, -1, 2, 2);
        sprite.SharedMaterial = new(Shader.Find(shader));
        Assert.Equal("red", stage.Shown);
        sprite.SharedMaterial.SetFloat("_SoftRange", 4);
        Assert.Equal("64,0,0,255", stage.Shown);

        // The block's value applies to the keyword too.
        sprite.SharedMaterial.Shader = Pixels.ShaderOf("""
            shader "Test/Soft"
            keywords SOFT_ON
            pass 0 { fragment {
            #ifdef SOFT_ON
              return vec4(1.0);
            #endif
              return vec4(0.0, 0.0, 1.0, 1.0);
            } }
            """);
        // The material kept its _SoftRange of 4 when its shader changed, and that turns SOFT_ON
        // on.
        Assert.Equal("white", stage.Shown);
        var block = new PropertyBlock();
        block.SetFloat("_SoftRange", 0);
        sprite.SetBlock(block);
        Assert.Equal("blue", stage.Shown);
    }

    /// <summary>What is changed on two sprites, the first of which is older, and whether the second is then on top.</summary>
    public static TheoryData<string, Action<SpriteRenderer, SpriteRenderer>, bool> Orders => new()
    {
        { "age", (_, _) => { }, true },
        { "distance", (first, _) => first.Transform.LocalPosition = new(0, 0, -1), false },
        {
            "queue before distance",
            (first, second) =>
            {
                first.Transform.LocalPosition = new(0, 0, -1);
                // A copy, because the first sprite could share the material and would get the
                // queue too.
                second.SharedMaterial = new(second.SharedMaterial!) { Queue = 3001 };
            },
            true
        },
        {
            "order before queue",
            (first, second) =>
            {
                first.SortingOrder = 1;
                second.SharedMaterial = new(second.SharedMaterial!) { Queue = 3001 };
            },
            false
        },
        { "negative order", (_, second) => second.SortingOrder = -1, false },
        {
            "layer before order",
            (first, second) =>
            {
                // Order counts only within a layer, so even 30000 loses to a sprite in Front.
                first.SortingOrder = 30000;
                second.SortingLayerName = "Front";
            },
            true
        },
        { "layer below the default", (_, second) => second.SortingLayerName = "Back", false },
        {
            "unknown layer",
            (first, second) =>
            {
                first.SortingLayerName = "Back";
                second.SortingLayerName = "Nowhere";
            },
            true
        },
    };

    [Theory]
    [MemberData(nameof(Orders))]
    public void TransparentThingsAreSorted(string rule, Action<SpriteRenderer, SpriteRenderer> prepare, bool secondOnTop)
    {
        using var stage = new Stage(1, 1);
        // Comes before prepare, which assigns layers by these names.
        SortingLayers.Set(["Back", "Default", "Front"]);
        var first = Stage.Sprite(Color.Red, -1, -1, 2, 2);
        var second = Stage.Sprite(Color.Green, -1, -1, 2, 2);
        // The rows set whole positions, so both sprites start at the origin. They then reach from
        // 0 to 2, which is why the camera moves to (1, 1).
        foreach (var one in (SpriteRenderer[])[first, second]) one.Transform.LocalPosition = default;
        stage.Camera.Transform.LocalPosition = new(1, 1, -10);
        prepare(first, second);
        Assert.True((secondOnTop ? "green" : "red") == stage.Shown, rule);
        // The order in which they were switched on doesn't matter.
        first.Enabled = false;
        first.Enabled = true;
        Assert.True((secondOnTop ? "green" : "red") == stage.Shown, rule + " after switching");
    }

    [Fact]
    public void LinesFaceTheCameraAndCarryTheirTexture()
    {
        using var stage = new Stage(4, 4);
        var line = new SceneObject().Add<LineRenderer>();
        // The second point lies 5 units deeper, yet the line must still look two units wide,
        // filling rows 1 and 2, and each of the two texture columns spans two pixels.
        line.Points = [new(-2, 0, 0), new(2, 0, 5)];
        line.Width = Curve.Constant(2);
        var picture = Pixels.Picture(2, Color.Red, Color.Green, Color.Blue, Color.White);
        line.SharedMaterial = new(line.SharedMaterial!) { MainTexture = picture };
        const string nothing = "black black black black";
        Assert.Equal($"{nothing} red red green green blue blue white white {nothing}", stage.Shown);
        line.Points = [new(-2, 0, 0), new(2, 0, 0)];
        line.Tiled = true;
        // Tiled repeats the picture by length: 4 units * 0.5 gives two repeats, red green red
        // green.
        line.SharedMaterial!.MainTextureScale = new(0.5f, 1);
        Assert.Equal($"{nothing} red green red green blue white blue white {nothing}", stage.Shown);
        line.Transform.LocalPosition = new(0, 1, 0);
        Assert.StartsWith($"{nothing} {nothing} red", stage.Shown);
        // Points now count as world positions, so the move up by 1 no longer applies and the top
        // row is black again.
        line.InWorld = true;
        Assert.EndsWith(nothing, stage.Shown);
    }

    [Fact]
    public void ALineEndsAtItsClipRectangle()
    {
        using var stage = new Stage(4, 1);
        var line = new SceneObject().Add<LineRenderer>();
        line.Points = [new(-2, 0, 0), new(2, 0, 0)];
        // The rectangle is left, bottom, right, top: x from -1 to 1 leaves the two middle pixels.
        line.Material!.SetVector("_ClipRect", new(-1, -1, 1, 1));
        Assert.Equal("black white white black", stage.Shown);
    }

    [Fact]
    public void WhatStandsNowhereIsNotDrawnAndToldOnce()
    {
        using var stage = new Stage(1, 1);
        var lost = Stage.Mesh(Color.Red);
        lost.Transform.LocalPosition = new(float.NaN, 0, 0);
        Assert.Equal("black", stage.Shown);
        // A second frame, so that Single below would notice a repeated warning.
        Assert.Equal("black", stage.Shown);
        Assert.Contains("Quad: MeshRenderer", Assert.Single(stage.Game.Log, l => l.Kind == LogKind.Warning).Text);
    }

    [Fact]
    public void AFaultyRendererKeepsNoOtherFromBeingDrawn()
    {
        using var stage = new Stage(1, 1);
        var rope = new SceneObject("Rope").Add<LineRenderer>();
        rope.Points = [new(-1, 0, 0), new(1, 0, 0)];
        // Makes the rope fail while it is drawn; the sprite must appear regardless, and two frames
        // may log only one message.
        rope.Width = null!;
        Stage.Sprite(Color.Green, -1, -1, 2, 2);
        Assert.Equal("green", stage.Shown);
        Assert.Equal("green", stage.Shown);
        Assert.Contains("Rope: LineRenderer", Assert.Single(stage.Game.Log).Text);
    }
}
