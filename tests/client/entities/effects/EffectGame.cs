using System;
using Engine;
using Engine.UI;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Base of the effect tests: a run with tables, a camera and a canvas, ticked in the order of a level.</summary>
public abstract class EffectGame : IDisposable
{
    sealed class Ticker : ScriptComponent
    {
        protected override void FrameStep()
        {
            KZEntityMgr.getInstance.TickObjects(Time.Delta);
            KZInterEventMgr.getInstance.TickEvents(Time.Delta);
            KZGameEffectMgr.getInstance.TickEffectInsts(Time.Delta);
            KZGameEffectTriggerPlayer.getInstance.OnTickPlayer(Time.Delta);
        }
    }

    readonly TestGame _game;
    readonly float _frameSeconds;

    /// <param name="frameSeconds">Eighths of a second add up without rounding errors, so that frames can be counted.</param>
    protected EffectGame(string package, float frameSeconds = 0.125f)
    {
        _game = new(options => options with { Package = package, Scene = "" });
        _frameSeconds = frameSeconds;
        TestTables.Start();
        var launcher = new SceneObject("Launcher");
        AppHelper.InitHelper(launcher);
        Step();
        launcher.Add<Ticker>();

        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        Canvas = new SceneObject("Canvas").Add<Canvas>();
        UIManager.getInstance.SwitchCanvas(Canvas);
        Camera = new SceneObject("Camera").Add<Camera>();
        Camera.Transform.Position = new(0, 0, -10);
        Cameras.m_pCurMainCamera = Camera;
    }

    protected static KZGameEffectMgr Effects => KZGameEffectMgr.getInstance;
    protected static KZGameEffectTriggerPlayer Player => KZGameEffectTriggerPlayer.getInstance;
    protected static KZCameraManager Cameras => KZCameraManager.getInstance;

    protected Camera Camera { get; }
    protected Canvas Canvas { get; }

    protected static int ObjectCount => SceneObject.FindAll<Transform>().Length;

    protected string[] Complaints => _game.Complaints;

    protected void Step(int frames = 1) => _game.Step(frames, _frameSeconds);

    /// <summary>Returns the number of frames that it took; fails when the condition doesn't come true.</summary>
    protected int StepUntil(Func<bool> condition)
    {
        var frames = 0;
        for (; !condition(); frames++)
        {
            Assert.True(frames < 100, "It never ends");
            Step();
        }
        return frames;
    }

    protected static EffectHolder CreateHolder(float x)
    {
        var holder = ResourcesLoad.LoadInstantiate("Holder.prefab")!;
        holder.Transform.Position = new(x, 0, 0);
        return holder.Get<EffectHolder>()!;
    }

    public void Dispose() => _game.Dispose();
}
