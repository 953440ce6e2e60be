using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using Engine;
using KZ;

namespace Player;

/// <summary>Runs frames until the game quits or their number is reached, and presses the requested controls.</summary>
/// <param name="frames">With a number, frames run as fast as they can, each with the target frame time; null keeps to the clock.</param>
/// <param name="pointer">What presses the controls; null puts the presses into the input queue.</param>
sealed class Loop(int? frames, ScreenPointer? pointer) : IFrameStepper
{
    /// <summary>The total time that a run with a number of frames waits for its services, which may never answer.</summary>
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(30);

    readonly Stopwatch _clock = Stopwatch.StartNew();
    TimeSpan _last, _next, _waited;
    int _counted;

    /// <summary>The control that is to be pressed next. The album gets a picture of where that happens.</summary>
    string? _station;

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
                case Order.Press(var control) when !Press(control):
                    return $"--press {control}: the game has ended before a control of that name could be hit";
                case Order.Battle when !player.Fight(() => IsOver):
                    return "--autoplay: the game has ended before a battle was decided";
                case Order.Journey(var wins) when traveller.Travel(wins, () => IsOver) is { } fault:
                    return $"--travel: {fault}";
                case Order.FirstBattle when traveller.Travel(wins: true, () => IsOver, IsBackOnRoad) is { } fault:
                    return $"--travel: {fault}";
            }
        }
        if (orders.Any(static order => order is Order.Journey)) return null;
        while (!IsOver) Step();
        return null;

        bool Press(string control)
        {
            _station = control;
            return finger.TapWhenReached(control, () => IsOver);
        }

        bool IsBackOnRoad() => traveller.Battles > 0 && Finger.Reach("Frame/Right") is not null;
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

    /// <summary>The window's events come a frame or more after the pointer's, so a press or release is awaited.</summary>
    public void Push(in InputRecord record)
    {
        if (record.Kind == InputKind.Press && _station is not null)
        {
            Album.Next = _station;
            _station = null;
        }
        if (pointer is null || record.Kind is not (InputKind.Press or InputKind.Move or InputKind.Release))
        {
            Input.Push(record);
            return;
        }
        pointer.Do(record);
        if (record.Kind == InputKind.Move) return;
        do Step();
        while (!IsOver && !HasCome(record.Kind));
    }

    static bool HasCome(InputKind kind)
    {
        foreach (ref readonly var record in Input.Records)
            if (record.Kind == kind) return true;
        return false;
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
