/*
 * Keeps the owner's callbacks in fields, which the Excute routines of subclasses reach through the
 * methods here.
 */
using System;
using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>The callbacks must be set before the routine runs.</summary>
public abstract class AbsExcutingQueue<R, T> : RequestQueue<R, T>, IExcutingQueue<R, T> where R : Request where T : Task
{
    /// <summary>
    /// Null until set; ExcuteTask then throws a NullReferenceException, which ends the routine.
    /// </summary>
    Action<T>? _excutor;
    Action<T>? _asyncExcutor;
    Action<R>? _onExcuted;

    /// <summary>
    /// The live queue, not a copy: a request that a caller takes out won't run.
    /// </summary>
    public Queue<R> GetQueue() => _excutingQueue;

    public void SetTaskExcutor(Action<T> excutor) => _excutor = excutor;

    public void SetTaskAsyncExcutor(Action<T> excutor) => _asyncExcutor = excutor;

    public void SetRequestExcuted(Action<R> onExcuted) => _onExcuted = onExcuted;

    public void ExcuteTask(T task) => _excutor!(task);

    public void ExcuteTaskAsync(T task) => _asyncExcutor!(task);

    public void OnRequestExcuted(R req) => _onExcuted!(req);
}
