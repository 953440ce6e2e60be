using System;
using System.Collections;

namespace Qvx;

/// <summary>Starts all tasks of a request at once and waits until the request is done or cancelled.</summary>
public class AsyncExcutingQueue<R, T, Key>(Action<T> asyncExcuteTask, Action<R> onRequestExcuted)
    : AbstractExcutingQueue<R, T, Key>(asyncExcuteTask, onRequestExcuted) where R : Request<Key> where T : Task<Key> where Key : notnull
{
    public override IEnumerator Excute() => ExcuteTogether(ExcuteTaskAsync, OnRequestExcuted);
}
