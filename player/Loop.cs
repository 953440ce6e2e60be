using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Threading;
using Engine;
using KZ;

namespace Player;

/// <summary>Runs the frames until the game quits or the given number of them is over, and presses the controls that are asked for.</summary>
/// <param name="frames">With a number the frames don't keep to the clock: they come as fast as they go, each as long as the target says.</param>
sealed class Loop(int? frames) : IFrameStepper
{
    /// <summary>How long a run with a number of frames waits for its services, all in all. They may never answer.</summary>
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(30);

    readonly Stopwatch _clock = Stopwatch.StartNew();
    TimeSpan _last, _next, _waited;
    int _counted;

    bool IsOver => Application.HasQuit || _counted == frames;

    /// <summary>For something that takes real time, however fast the frames go. An update that waits for a person doesn't.</summary>
    static bool IsWaiting => Http.IsBusy
        || SceneObject.FindFirst<HotUpdateAgent>() && KZNetWorkContext.IsOpenServer && !SceneObject.FindFirst<UILaunchNotice>() && !SceneObject.FindFirst<UIStartConfirmPanel>();

    /// <returns>The control that was never within reach; none when all were pressed.</returns>
    public string? Run(IEnumerable<string> presses)
    {
        var finger = new Finger(this);
        foreach (var control in presses)
            if (!finger.TapWhenReached(control, () => IsOver)) return control;
        while (!IsOver) Step();
        return null;
    }

    public void Step()
    {
        if (IsOver) return;
        if (frames is null) StepByClock();
        else if (_waited < s_patience && IsWaiting) _waited += StepByClock();
        else
        {
            Picture.IsLast = ++_counted == frames;
            Game.Step(1f / Application.TargetFrameRate);
            _last = _next = _clock.Elapsed;
        }
    }

    /// <summary>Every frame has its place on the clock: waking up late once doesn't delay all that follow.</summary>
    TimeSpan StepByClock()
    {
        var wait = _next - _clock.Elapsed;
        if (wait > TimeSpan.Zero) Thread.Sleep(wait);
        var length = _clock.Elapsed - _last;
        _last += length;
        Game.Step((float)length.TotalSeconds);
        _next += TimeSpan.FromSeconds(1.0 / Application.TargetFrameRate);
        if (_next < _clock.Elapsed) _next = _clock.Elapsed;
        return length;
    }
}
