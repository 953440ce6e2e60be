using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// Plays the short shows between the hero and a level element that come before a level event, one at a time.
/// Every request is called back, also a broken one: the hero is locked until then.
/// </summary>
public sealed class KZInterEventMgr : SingletonPtr<KZInterEventMgr>
{
    readonly record struct Request(string EffectId, KZInterEventContext? Context, Action? FinishCallback);

    /// <summary>The frames still to play, the current one first.</summary>
    readonly Queue<KZInterEventFrame> _currentFrames = [];

    readonly Queue<Request> _waitingRequests = [];
    Action? _finishCallback;

    /// <summary>True while no event is running. It is still false inside an event's callback.</summary>
    public bool IsFinishEvent { get; private set; } = true;

    public KZInterEventContext? eventContext { get; private set; }

    /// <summary>Starts the event of that row of <see cref="SDInterEventIndex"/>, or queues it behind the running one.</summary>
    public void PlayEventEffect(string effectId, KZInterEventContext? ctx, Action? finishCallback)
    {
        var request = new Request(effectId, ctx, finishCallback);
        if (IsFinishEvent) Start(request);
        else _waitingRequests.Enqueue(request);
    }

    /// <summary>Runs after the entities and before the effects. The callback runs one tick after the last frame.</summary>
    public void TickEvents(float dt)
    {
        if (IsFinishEvent) return;
        if (!_currentFrames.TryPeek(out var frame))
        {
            Finish();
            return;
        }
        frame.OnTickFrame(dt);
        if (!frame.FrameIsDone) return;
        _currentFrames.Dequeue();
        Logger.LogLine("Finish one frame {0}", frame.FrameSD.ID);
    }

    void Start(Request request)
    {
        eventContext = request.Context;
        _finishCallback = request.FinishCallback;
        IsFinishEvent = false;
        if (SDInterEventIndex.GetElement(request.EffectId).OrLog(request.EffectId) is not { } index) return;
        AddFrames(index.FrameStart);
        Logger.LogLine("Fire event: {0}", request.EffectId);
    }

    void AddFrames(string frameId)
    {
        var visited = new HashSet<string>();
        while (!SDHelper.GetSDIsZeroString(frameId))
        {
            if (!visited.Add(frameId))
            {
                Logger.LogErr($"The chain of {nameof(SDInterEventFrame)} leads back to {frameId}");
                return;
            }
            if (SDInterEventFrame.GetElement(frameId).OrLog(frameId) is not { } row) return;
            var frame = new KZInterEventFrame();
            frame.InitFrameWithSD(row);
            _currentFrames.Enqueue(frame);
            frameId = row.LinkId;
        }
    }

    void Finish()
    {
        var callback = _finishCallback;
        _finishCallback = null;
        try { callback?.Invoke(); }
        catch (Exception e) { Log.Exception(e, "The callback of an interaction event"); }
        IsFinishEvent = true;
        if (_waitingRequests.TryDequeue(out var request)) Start(request);
    }
}
