using System;
using System.Threading;

namespace Veltra;

/// <summary>Leads tasks through their phases. Their results come back only while an <see cref="AppRoot"/> exists.</summary>
public sealed class AsyncManager : Singleton<AsyncManager>
{
    // Held, so that work which outlasts its run doesn't report to the next.
    readonly SystemMessageQueue _results = SystemMessageQueue.Instance;

    public void Init() { }

    public void ExecuteAsyncTask(IAsyncTask asyncTask) => ExecuteAsyncTask(AsyncState.Before, asyncTask);

    public void ExecuteAsyncTask(AsyncState asyncState, IAsyncTask asyncTask)
    {
        while (asyncState is AsyncState.Before or AsyncState.After)
            asyncState = Following(asyncState, asyncState == AsyncState.Before ? asyncTask.BeforeAsyncTask() : asyncTask.AfterAsyncTask());
        if (asyncState == AsyncState.Doing) ThreadPool.QueueUserWorkItem(AsyncExecute, asyncTask);
    }

    /// <summary>The step on the pool's thread. Work that throws is logged, and its task ends there.</summary>
    public void AsyncExecute(object? o)
    {
        try
        {
            var task = (IAsyncTask)o!;
            _results.Offer(new AsyncTaskMessage(task.DoAsyncTask(), task));
        }
        catch (Exception e) { Develop.LogException(e); }
    }

    /// <summary>Takes one message; any but a task's is dropped.</summary>
    public void Update()
    {
        if (_results.Poll() is AsyncTaskMessage message) ExecuteAsyncTask(Following(AsyncState.Doing, message.State), message.AsyncTask);
    }

    static AsyncState Following(AsyncState phase, AsyncState answer) =>
        answer != phase ? answer : throw new ApplicationException($"AsyncTask {typeof(AsyncState)} [AS_{phase}] looped.");
}
