using System.Collections.Generic;

namespace Nimbo;

/// <summary>Runs requests in the order in which they were added, a limited number at once. Its owner ticks it once a frame.</summary>
public sealed class NimboHttpHandler
{
    readonly Queue<NimboHttpRequester> _lWaitHttp = [];
    readonly List<NimboHttpRequester> _lCurrentHttp = [], _lFinishHttp = [];

    public int MaxConcurrent { get; set; } = 20;

    public bool IsBusy => _lWaitHttp.Count + _lCurrentHttp.Count + _lFinishHttp.Count > 0;

    /// <summary>The request starts in the next tick at the earliest, and can be changed until then.</summary>
    public void AddWaitHttp(NimboHttpRequester requester) => _lWaitHttp.Enqueue(requester);

    public void StartService() { }

    /// <summary>Drops the waiting requests and aborts the running ones.</summary>
    public void StopService()
    {
        _lWaitHttp.Clear();
        foreach (var requester in _lCurrentHttp) requester.Abort();
        _lCurrentHttp.Clear();
    }

    public void Tick(float dt)
    {
        if (!IsBusy) return;
        foreach (var requester in _lFinishHttp) requester.DisposeHttp();
        _lFinishHttp.Clear();

        while (_lCurrentHttp.Count < MaxConcurrent && _lWaitHttp.TryDequeue(out var next))
        {
            _lCurrentHttp.Add(next);
            next.Boot();
        }

        foreach (var requester in _lCurrentHttp)
        {
            requester.Check(dt);
            if (requester.isDone()) _lFinishHttp.Add(requester);
        }
        foreach (var requester in _lFinishHttp) _lCurrentHttp.Remove(requester);
    }
}
