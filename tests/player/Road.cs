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
    /// <summary>The SDK's agent logs it at each start.</summary>
    public const string UsualWarning = "@ Android2 SDK hubsdkInit InitAPI";

    /// <summary>So many seconds of a wait pass as fast as the frames go. Beyond them it is for another thread, which lives in real time.</summary>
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

    /// <summary>Of a screen of 16:9.</summary>
    public int Height { get; init; } = 720;

    /// <summary>In place of the usual length, for what the game does after a long while.</summary>
    public float? FrameLength { get; set; }

    /// <summary>Whether the scripts run.</summary>
    public static bool IsUp => LuaScriptMgr.Instance.luaState != null;

    public static bool IsAtTitle => Finger.Reach("SignIn") is not null;

    /// <summary>What the launch notice says; none while it is closed.</summary>
    public static string? Notice => SceneObject.FindFirst<UILaunchNotice>() is var notice && notice ? notice.confirmText.Text : null;

    /// <summary>What the start screen's confirm panel asks; none while it is closed.</summary>
    public static string? Question => SceneObject.FindFirst<UIStartConfirmPanel>() is var panel && panel ? panel.confirmText.Text : null;

    public static bool IsSizeAsked => Notice?.Contains("will be downloaded") == true;

    /// <summary>All lines of this run.</summary>
    public (LogKind Kind, string Text)[] Log
    {
        get { lock (Game.Log) return [.. Game.Log]; }
    }

    /// <summary>Warnings too.</summary>
    public string[] Errors => [.. from line in Log where line.Kind != LogKind.Log && line.Text != UsualWarning select line.Text];

    bool IsHopeless => Application.HasQuit || _waiting.Elapsed > s_patience;

    /// <summary>Of a label; none while it isn't there.</summary>
    public static string? Text(string label) => SceneObject.Find(label) is var found && found ? found.Get<Label>()!.Text : null;

    /// <summary>Ends the run before, and begins one. No frame has run yet.</summary>
    public Road Start()
    {
        End();
        _game = new(o => o with { Package = sample.File, DataFolder = DataFolder, Debug = IsDebug, Display = display, Width = Height * 16 / 9, Height = Height });
        Phone = new Installation().With(Services).Apply();
        return this;
    }

    public void End()
    {
        _game?.Dispose();
        _game = null;
    }

    /// <summary>Agrees to the download, if there is one.</summary>
    public void ToTitle()
    {
        Until(() => IsUp || IsSizeAsked);
        if (!IsUp) Press("Ok");
        Until(() => IsAtTitle);
    }

    /// <summary>Each as soon as it can be hit.</summary>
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

    /// <summary>Of game time.</summary>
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

    void Fail(string what) => Assert.Fail(
        $"Waited in vain for {what}\nNotice: {Notice}\nQuestion: {Question}\nQuit: {Application.HasQuit}\n{string.Join('\n', Log.TakeLast(25).Select(line => line.Text))}");
}
