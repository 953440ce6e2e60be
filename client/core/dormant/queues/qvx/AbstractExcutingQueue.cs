/*
 * Takes both callbacks in the constructor and leaves the routine Excute to subclasses, which reach
 * the callbacks through two overridable methods.
 */
using System;
using Veltra.Framework;

namespace Qvx;

/// <summary>A queue whose callbacks are fixed from the start.</summary>
public abstract class AbstractExcutingQueue<R, T, Key> : RequestQueue<R, T> where R : Request<Key> where T : Task<Key> where Key : notnull
{
    readonly Action<T> _asyncExcuteTask;
    readonly Action<R> _OnRequestExcuted;

    protected AbstractExcutingQueue(Action<T> asyncExcuteTask, Action<R> onRequestExcuted)
    {
        // Without this check a null would show only once a request runs, and would end the routine
        // there.
        if (asyncExcuteTask is null || onRequestExcuted is null) throw new Exception("AbstractExcutingQueue:Cant  null args init");
        _asyncExcuteTask = asyncExcuteTask;
        _OnRequestExcuted = onRequestExcuted;
    }

    protected virtual void ExcuteTaskAsync(T task) => _asyncExcuteTask(task);

    protected virtual void OnRequestExcuted(R req) => _OnRequestExcuted(req);
}
