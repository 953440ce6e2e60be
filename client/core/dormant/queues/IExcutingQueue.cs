using System;
using System.Collections;

namespace Veltra.Framework;

/// <summary>Runs requests one after another. Its owner does the tasks in the callbacks that it sets.</summary>
public interface IExcutingQueue<R, T> where R : Request where T : Task
{
    void AddRequest(R req);
    IEnumerator Excute();

    /// <summary>For <see cref="ExcutingQueue{R,T}"/>: does a task before it returns.</summary>
    void SetTaskExcutor(Action<T> excutor);

    /// <summary>For the other two: begins a task, which is over when its <see cref="Task.IsDone"/> is set, on any thread.</summary>
    void SetTaskAsyncExcutor(Action<T> excutor);

    /// <summary>Called with each request that has run, also with one that was cancelled meanwhile.</summary>
    void SetRequestExcuted(Action<R> onExcuted);

    void ExcuteTask(T task);
    void ExcuteTaskAsync(T task);
    void OnRequestExcuted(R req);
}
