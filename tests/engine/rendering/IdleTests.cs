/*
 * Checks that a scene at rest is drawn without allocating managed memory: it is filled with many
 * kinds of things to draw, warmed up and then measured.
 */
using System;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.engine.rendering;

public class IdleTests
{
    /// <summary>
    /// Makes the engine run its callback and effect paths while adding no allocations of its own.
    /// </summary>
    sealed class Nothing : ScriptComponent, IWillDraw, IBeforeRender, IImageEffect
    {
        public void OnWillDraw() { }
        public void OnBeforeRender() { }
        public void DrawEffect(RenderTexture source, RenderTexture? destination) => Graphics.Blit(source, destination);
    }

    [Fact]
    public void FramesOfASceneAtRestAllocateNothing()
    {
        using var stage = new Stage(32, 16);
        stage.Camera.Object.Add<Nothing>();
        stage.Camera.DepthTexture = true;
        new SceneObject().Add<Light>();
        for (var i = 0; i < 5; i++) Stage.Mesh(Color.Red, (PrimitiveKind)i).Object.Add<Nothing>();
        for (var i = 0; i < 5; i++) Stage.Sprite(Color.Green, i, 0, 1, 1);
        new SceneObject().Add<LineRenderer>().Points = [default, new(1, 1, 0), new(2, 0, 0)];
        CanvasTests.Show(CanvasSpace.Overlay, new(0, 0, 4, 4), Color.Blue);
        CanvasTests.Show(CanvasSpace.World, new(0, 0, 4, 4), Color.Blue);
        // Lets whatever is built once or grows at the start settle, so that only lasting
        // allocations count. The counter covers this thread alone.
        stage.Game.Step(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        stage.Game.Step(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
