using System;
using System.Collections;
using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>Requests that wait for their turn. Main thread only.</summary>
public abstract class RequestQueue<R, T> where R : class, IRequest
{
    protected readonly Queue<R> _excutingQueue = [];

    public virtual void AddRequest(R req) => _excutingQueue.Enqueue(req);

    /// <summary>
    /// A routine that works through the queue and ends when it is empty: its owner has to run it again then. An exception of a callback
    /// ends it too, and the request that was running is lost.
    /// </summary>
    public abstract IEnumerator Excute();

    /// <summary>Drops requests that are done or cancelled already, without notifying the owner.</summary>
    protected R? TakeNext()
    {
        while (_excutingQueue.TryDequeue(out var request))
        {
            if (!request.IsDone && !request.IsCancel) return request;
        }
        return null;
    }

    /// <summary>Starts all tasks of a request at once and waits until the request is done or cancelled.</summary>
    protected IEnumerator ExcuteTogether(Action<T> start, Action<R> onExcuted)
    {
        while (TakeNext() is { } request)
        {
            foreach (T task in request) start(task);
            while (!request.IsDone && !request.IsCancel) yield return null;
            onExcuted(request);
        }
    }
}
