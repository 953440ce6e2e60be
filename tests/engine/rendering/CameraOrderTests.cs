/*
 * Pins the order in which cameras call back during a frame, and checks that a render inside
 * another one leaves no trace. Recorder components and handlers of the static camera events write
 * into one list of notes, which is compared with the full expected sequence. The two shorter tests
 * look at the picture after a camera is destroyed in the middle of a frame and while drawing is
 * switched off.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Tests.engine.graphics;
using Xunit;

namespace Tests.engine.rendering;

public class CameraOrderTests
{
    /// <summary>Logs every callback of a camera.</summary>
    sealed class Recorder : ScriptComponent, IBeforeCull, IWillDraw, IBeforeRender, IAfterRender, IImageEffect
    {
        /// <summary>
        /// Has to be set before the first frame, since each callback adds to it.
        /// </summary>
        public List<string> Notes = null!;
        public Camera? Inner;
        /// <summary>
        /// Makes OnWillDraw throw after the nested render, and DrawEffect leave its destination
        /// untouched.
        /// </summary>
        public bool Throws;

        public void OnBeforeCull() => Note("cull");
        public void OnBeforeRender() => Note("before");
        public void OnAfterRender() => Note("after");

        public void OnWillDraw()
        {
            Note("will draw");
            // The inner camera draws this object too and so calls this method again. Without the
            // second check it would render itself without end.
            if (!Inner || Inner == Camera.Current) return;
            // Meant for the nested render only. With Throws on, the line that resets it isn't
            // reached, yet the test expects the flag to be off after the frame.
            Graphics.InvertCulling = true;
            Inner.Render();
            if (Throws) throw new System.InvalidOperationException("on purpose");
            Graphics.InvertCulling = false;
        }

        public void DrawEffect(RenderTexture source, RenderTexture? destination)
        {
            // A null destination marks the last effect of the chain, even for a camera with a
            // target texture.
            Note(destination ? "effect" : "last effect");
            if (!Throws) Graphics.Blit(source, destination);
        }

        void Note(string what) => Notes.Add($"{Camera.Current!.Name} {Name}: {what}");
    }

    sealed class Saboteur : ScriptComponent, IBeforeCull
    {
        public void OnBeforeCull() => SceneObject.DestroyNow(Object);
    }

    [Fact]
    public void ACameraThatIsDestroyedBeforeItsCullingIsNotDrawn()
    {
        using var stage = new Stage(1, 1);
        stage.Camera.Background = Color.Red;
        var doomed = Stage.Look(2);
        doomed.Background = Color.Blue;
        doomed.Object.Add<Saboteur>();
        var culled = new List<string>();
        Camera.BeforeCull += c => culled.Add(c.Name);

        Assert.Equal("red", stage.Frame().Text());
        // A camera's own callbacks run before the static event, so the doomed camera is gone
        // before the event could name it.
        Assert.Single(culled);
        Assert.DoesNotContain(stage.Game.Log, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void FramesThatDontDrawLeaveThePictureAsItWas()
    {
        using var stage = new Stage(1, 1);
        stage.Camera.Background = Color.Red;
        Assert.Equal("red", stage.Frame().Text());
        stage.Camera.Background = Color.Blue;
        Game.Draws = false;
        // The background is already blue, but the red of the last drawn frame must still be there.
        Assert.Equal("red", stage.Frame().Text());
        Game.Draws = true;
        Assert.Equal("blue", stage.Frame().Text());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARenderInsideAnotherLeavesNoTrace(bool throws)
    {
        using var stage = new Stage(4, 4);
        var notes = new List<string>();
        var wall = Stage.Mesh(Color.Red);
        wall.Transform.LocalScale = new(4, 4, 1);
        var front = Stage.Mesh(Color.Green);
        // Nearer to the camera than the wall and half as wide and high, so it covers the middle
        // four of the sixteen pixels.
        front.Transform.LocalPosition = new(0, 0, -1);
        front.Transform.LocalScale = new(2, 2, 1);
        var inner = Stage.Look(2);
        inner.Name = "Inner";
        // Disabled, so it draws only when the recorder calls Render.
        inner.Enabled = false;
        inner.TargetTexture = new(2, 2);
        inner.Background = Color.Blue;
        foreach (var o in (SceneObject[])[stage.Camera.Object, front.Object, inner.Object])
        {
            var recorder = o.Add<Recorder>();
            recorder.Notes = notes;
            recorder.Throws = throws;
            if (o == front.Object) recorder.Inner = inner;
        }
        // With a second recorder on the camera, the first effect gets a real destination and only
        // the last one gets null. This one keeps Throws off.
        stage.Camera.Object.Add<Recorder>().Notes = notes;
        Camera.BeforeCull += c => notes.Add($"{c.Name}: all cull");
        Camera.BeforeRender += c => notes.Add($"{c.Name}: all before");
        Camera.AfterRender += c => notes.Add($"{c.Name}: all after");

        // At each step the camera's own components come before the static event. The inner
        // camera's whole sequence, effects included, sits between the quad's callback and the
        // outer camera's next step.
        string[] expected =
        [
            "Camera Camera: cull", "Camera Camera: cull", "Camera: all cull",
            "Camera Quad: will draw",
            "Inner Inner: cull", "Inner: all cull", "Inner Quad: will draw", "Inner Inner: before", "Inner: all before",
            "Inner Inner: after", "Inner: all after", "Inner Inner: last effect",
            "Camera Camera: before", "Camera Camera: before", "Camera: all before",
            "Camera Camera: after", "Camera Camera: after", "Camera: all after",
            "Camera Camera: effect", "Camera Camera: last effect",
        ];
        // A second frame would show what the first had left behind, such as the culling flag after
        // an exception.
        for (var frame = 0; frame < 2; frame++)
        {
            notes.Clear();
            var shown = stage.Frame();
            Assert.Equal(expected, notes);
            Assert.Equal("red red red red red green green red red green green red red red red red", shown.Text());
            // With inverted culling the fronts are culled: only the background is left.
            Assert.Equal("blue blue blue blue", Pixels.Read(inner.TargetTexture).Text());
            Assert.Null(Camera.Current);
            Assert.False(Graphics.InvertCulling);
        }
        // One exception per frame: the quad's callback throws in the outer render, but returns
        // early in the inner one.
        Assert.Equal(throws ? 2 : 0, stage.Game.Log.Count(l => l.Kind == LogKind.Exception));
    }
}
