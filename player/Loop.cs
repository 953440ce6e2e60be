using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using Engine;
using KZ;

namespace Player;

/// <summary>Runs frames until the game quits or their number is reached, and presses the controls that are asked for.</summary>
/// <param name="frames">With a number, frames run as fast as they can, each with the target frame time; null keeps to the clock.</param>
sealed class Loop(int? frames) : IFrameStepper
{
    /// <summary>The total time that a run with a number of frames waits for its services, which may never answer.</summary>
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(30);

    readonly Stopwatch _clock = Stopwatch.StartNew();
    TimeSpan _last, _next, _waited;
    int _counted;

    bool IsOver => Application.HasQuit || _counted == frames;

    /// <summary>
    /// Whether the game waits for a request or the update, which take real time. An update that shows a question doesn't count.
    /// </summary>
    static bool IsWaiting => Http.IsBusy
        || SceneObject.FindFirst<HotUpdateAgent>() && KZNetWorkContext.IsOpenServer
            && !SceneObject.FindFirst<UILaunchNotice>() && !SceneObject.FindFirst<UIStartConfirmPanel>();

    /// <returns>What could not be done; null when everything was.</returns>
    public string? Run(IEnumerable<Order> orders)
    {
        var finger = new Finger(this);
        var player = new BattlePlayer(this);
        var traveller = new Traveller(this, Console.WriteLine);
        foreach (var order in orders)
        {
            switch (order)
            {
                case Order.Press(var control) when !finger.TapWhenReached(control, () => IsOver):
                    return $"--press {control}: the game has ended before a control of that name could be hit";
                case Order.Battle when !player.Fight(() => IsOver):
                    return "--autoplay: the game has ended before a battle was decided";
                case Order.Journey(var wins) when traveller.Travel(wins, () => IsOver) is { } fault:
                    return $"--travel: {fault}";
            }
        }
        if (orders.Any(static order => order is Order.Journey)) return null;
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

    /// <summary>Frames are due at fixed intervals, so one late wake-up doesn't delay all frames that follow.</summary>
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
