using System;
using System.Diagnostics;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading;
using Engine;
using Engine.UI;
using KZ;
using Player;
using Services;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests;

/// <summary>
/// The sample game on a new device, with services of its own, played by the names of its controls:
/// <c>road.Start().ToTitle(); road.Press("SignIn", "Enter"); road.Until(() => SceneObject.Find("Account"));</c>
/// The device and the services outlast a run of the game.
/// </summary>
public sealed partial class Road(SamplePackage sample, string switches = "", Display display = Display.None) : IFrameStepper, IDisposable
{
    /// <summary>A warning that the SDK's agent logs at each start.</summary>
    public const string UsualWarning = "@ Android2 SDK hubsdkInit InitAPI";

    /// <summary>
    /// The first seconds of game time in each wait are stepped as fast as possible. What takes longer waits for another thread, so
    /// from then on the frames follow the clock.
    /// </summary>
    const float Hurried = 1.5f;

    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(60);

    readonly TemporaryFolder _device = new();
    readonly Stopwatch _waiting = new();
    TestGame? _game;
    double _waited;

    public LocalServices Services { get; } = Serve(sample, switches);
    public TestGame Game => _game ?? throw new InvalidOperationException("The game is not started");
    public Phone Phone { get; private set; } = null!;

    public bool IsDebug { get; init; } = true;

    /// <summary>The screen's height. It is 16:9.</summary>
    public int Height { get; init; } = 720;

    /// <summary>The seconds of each frame, to reach the game's long time-outs soon; null for the usual length.</summary>
    public float? FrameLength { get; set; }

    /// <summary>Whether the game's scripts are running.</summary>
    public static bool IsUp => LuaScriptMgr.Instance.luaState != null;

    public static bool IsAtTitle => Finger.Reach("SignIn") is not null;

    /// <summary>The text of the launch notice; null while it is closed.</summary>
    public static string? Notice => SceneObject.FindFirst<UILaunchNotice>() is var notice && notice ? notice.confirmText.Text : null;

    /// <summary>The text of the start screen's confirm panel; null while it is closed.</summary>
    public static string? Question => SceneObject.FindFirst<UIStartConfirmPanel>() is var panel && panel ? panel.confirmText.Text : null;

    public static bool IsSizeAsked => Notice?.Contains("will be downloaded") == true;

    /// <summary>All log lines of this run of the game.</summary>
    public (LogKind Kind, string Text)[] Log
    {
        get { lock (Game.Log) return [.. Game.Log]; }
    }

    /// <summary>The texts of all errors, exceptions and warnings but the usual one.</summary>
    public string[] Errors => [.. from line in Log where line.Kind != LogKind.Log && line.Text != UsualWarning select line.Text];

    bool IsHopeless => Application.HasQuit || _waiting.Elapsed > s_patience;

    /// <summary>The text of a label; null while there is none of this name.</summary>
    public static string? Text(string label) => SceneObject.Find(label) is var found && found ? found.Get<Label>()!.Text : null;

    /// <summary>Ends the current run of the game and starts another, without its first frame.</summary>
    public Road Start()
    {
        End();
        _game = new(o => o with
        {
            Package = sample.File,
            DataFolder = DataFolder,
            Debug = IsDebug,
            Display = display,
            Width = Height * 16 / 9,
            Height = Height,
        });
        Phone = new Installation().With(Services).Apply();
        return this;
    }

    public void End()
    {
        _game?.Dispose();
        _game = null;
    }

    /// <summary>Waits for the title, and agrees to the download if one is offered.</summary>
    public void ToTitle()
    {
        Until(() => IsUp || IsSizeAsked);
        if (!IsUp) Press("Ok");
        Until(() => IsAtTitle);
    }

    /// <summary>Taps the controls one after the other, each as soon as nothing covers it.</summary>
    public void Press(params string[] controls)
    {
        foreach (var control in controls)
        {
            BeginWait();
            if (!new Finger(this).TapWhenReached(control, () => IsHopeless)) Fail($"'{control}' to be within reach");
        }
    }

    public void Until(Func<bool> holds, [CallerArgumentExpression(nameof(holds))] string what = "")
    {
        for (BeginWait(); !holds(); Step())
            if (IsHopeless) Fail(what);
    }

    /// <summary>Lets this much game time pass.</summary>
    public void Wait(float seconds) => new Finger(Game).Wait(seconds);

    public int Logged(string text) => Log.Count(line => line.Text.Contains(text));

    public void Step()
    {
        if (SceneObject.FindFirst<DefaultMoviePlay>())
        {
            Game.Step(seconds: Time.LongestFrame);
            return;
        }
        var isHurried = _waited < Hurried;
        if (!isHurried) Thread.Sleep(1);
        var length = isHurried ? TestGame.Frame : Math.Clamp(Hurried + _waiting.Elapsed.TotalSeconds - _waited, 0, TestGame.Frame);
        _waited += length;
        Game.Step(seconds: FrameLength ?? (float)length);
    }

    public void Dispose()
    {
        End();
        Services.Dispose();
        _device.Dispose();
    }

    static LocalServices Serve(SamplePackage sample, string switches)
    {
        var services = LocalServices.Start(sample.Update);
        services.Switches = Switches.Parse(switches);
        return services;
    }

    void BeginWait()
    {
        _waiting.Restart();
        _waited = 0;
    }

    void Fail(string what)
    {
        var log = string.Join('\n', Log.TakeLast(25).Select(line => line.Text));
        Assert.Fail($"Waited in vain for {what}\nNotice: {Notice}\nQuestion: {Question}\nQuit: {Application.HasQuit}\n{log}");
    }
}
