using System;
using System.Threading;

namespace Veltra;

/// <summary>Runs tasks through their phases. Results return to the main thread only while an <see cref="AppRoot"/> exists.</summary>
public sealed class AsyncManager : Singleton<AsyncManager>
{
    // Kept in a field, so that work which outlasts its run can't report to the next run's queue.
    readonly SystemMessageQueue _results = SystemMessageQueue.Instance;

    public void Init() { }

    public void ExecuteAsyncTask(IAsyncTask asyncTask) => ExecuteAsyncTask(AsyncState.Before, asyncTask);

    public void ExecuteAsyncTask(AsyncState asyncState, IAsyncTask asyncTask)
    {
        while (asyncState is AsyncState.Before or AsyncState.After)
        {
            var answer = asyncState == AsyncState.Before ? asyncTask.BeforeAsyncTask() : asyncTask.AfterAsyncTask();
            asyncState = Following(asyncState, answer);
        }
        if (asyncState == AsyncState.Doing) ThreadPool.QueueUserWorkItem(AsyncExecute, asyncTask);
    }

    /// <summary>Runs on a pool thread. An exception is logged and ends the task.</summary>
    public void AsyncExecute(object? o)
    {
        try
        {
            var task = (IAsyncTask)o!;
            _results.Offer(new AsyncTaskMessage(task.DoAsyncTask(), task));
        }
        catch (Exception e) { Develop.LogException(e); }
    }

    /// <summary>Handles one message from the queue; one that is not a task's result is dropped.</summary>
    public void Update()
    {
        if (_results.Poll() is AsyncTaskMessage message) ExecuteAsyncTask(Following(AsyncState.Doing, message.State), message.AsyncTask);
    }

    static AsyncState Following(AsyncState phase, AsyncState answer) =>
        answer != phase ? answer : throw new ApplicationException($"AsyncTask {typeof(AsyncState)} [AS_{phase}] looped.");
}
