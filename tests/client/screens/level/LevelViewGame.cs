/*
 * Starts a game with the sample's package, the test tables and a canvas for the level, in this
 * order, and disposes of it after each test. Open puts a view's template straight under the root
 * canvas, without the manager's PushUI. The Tap methods look up where a control can be reached,
 * throw if it can't, and step the game around the touch. TapInOneFrame does the same for several
 * touches with no frame between them.
 */
using System;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Base of the tests that open views of the level's events alone, with the sample's templates, and tap them.</summary>
public abstract class LevelViewGame : IClassFixture<SamplePackage>, IDisposable
{
    protected LevelViewGame(SamplePackage sample)
    {
        Game = new(o => o with { Package = sample.File, Scene = "" });
        TestTables.Start();
        UIManager.getInstance.OnEnterLevel(UIManager.getInstance.CreateCanvas("Level")!);
    }

    protected TestGame Game { get; }

    public void Dispose() => Game.Dispose();

    protected static T Open<T>(UITypes id) where T : UIBaseView
    {
        var template = ResourcesLoad.LoadObject(SDUIList.GetElement((int)id)!.PrefabPath) as SceneObject;
        return EngineUtils.AddChild(UIManager.getInstance.RootCanvas!.Object, template).Get<T>()!;
    }

    protected void Tap(string control) => Tap(SceneObject.Find(control));

    protected void Tap(SceneObject? control)
    {
        // Frames pass before the lookup, so that a view opened just before is in place when its
        // point is sought.
        Game.Step(2);
        new Finger(Game).Tap(Finger.Reach(control) ?? throw new InvalidOperationException($"{control} can't be tapped"));
        Game.Step();
    }

    /// <summary>Two taps between two frames, as when the game is slow.</summary>
    protected void TapTwiceInOneFrame(string control) => TapTwiceInOneFrame(SceneObject.Find(control));

    protected void TapTwiceInOneFrame(SceneObject? control) => TapInOneFrame(control, control);

    protected void TapInOneFrame(params SceneObject?[] controls)
    {
        Game.Step();
        // All points are found before the first touch, since that touch may close the view and
        // leave the next control out of reach.
        var points = Array.ConvertAll(controls, static control =>
            Finger.Reach(control) ?? throw new InvalidOperationException($"{control} can't be tapped"));
        // The finger steps whatever it is given. With a stepper that does nothing, all its touches
        // fall between the same two frames.
        var finger = new Finger(new StoppedGame());
        foreach (var point in points) finger.Tap(point);
        Game.Step();
    }

    sealed class StoppedGame : IFrameStepper
    {
        public void Step() { }
    }
}
