using System;
using System.Collections.Generic;
using System.Threading;
using Engine;

namespace KZ;

/// <summary>An action on its own background thread. It can be waited for or killed, and is killed when the run ends.</summary>
public sealed class MainThreadTask
{
    static readonly List<MainThreadTask> tasks = [];
    static readonly Lock taskMutex = new();

    static MainThreadTask() => Game.Ended += KillAll;

    public Thread? TrackedThread { get; private set; }

    public static MainThreadTask Run(Action action)
    {
        var task = new MainThreadTask();
        task.SetExpression(action);
        lock (taskMutex) tasks.Add(task);
        task.TrackedThread!.Start();
        return task;
    }

    public static void KillAll()
    {
        lock (taskMutex)
            while (tasks.Count > 0) tasks[^1].Kill();
    }

    /// <summary>Makes the thread without starting it.</summary>
    public void SetExpression(Action action) => TrackedThread = new(() => Body(action)) { IsBackground = true };

    /// <summary>Interrupts the thread, since it can't be aborted: it ends when it next sleeps or waits.</summary>
    public void Kill()
    {
        TrackedThread?.Interrupt();
        Forget();
    }

    public void Wait()
    {
        if (TrackedThread is { IsAlive: true }) TrackedThread.Join();
    }

    // An unhandled exception would end the process. The outer catch is for an interrupt during logging or waiting for the lock.
    void Body(Action action)
    {
        try
        {
            try { action(); }
            catch (Exception e) when (e is not ThreadInterruptedException) { Log.Exception(e, nameof(MainThreadTask)); }
            Forget();
        }
        catch (ThreadInterruptedException) { }
    }

    void Forget()
    {
        lock (taskMutex) tasks.Remove(this);
    }
}
