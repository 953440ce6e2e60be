using System;
using System.Collections.Generic;
using System.Threading;

namespace Engine;

/// <summary>The thread that runs the frames, and a queue by which other threads hand work to it.</summary>
public static class MainThread
{
    static readonly Lock s_lock = new();
    static List<Action> s_posted = [];
    static List<Action> s_running = [];
    static volatile int s_count;
    static int s_id;

    public static bool IsCurrent => s_id == 0 || Environment.CurrentManagedThreadId == s_id;

    /// <summary>Runs the action at the start of the next frame, after those posted before it. Callable from any thread.</summary>
    public static void Post(Action action)
    {
        lock (s_lock)
        {
            s_posted.Add(action);
            s_count = s_posted.Count;
        }
    }

    internal static void Claim() => s_id = Environment.CurrentManagedThreadId;

    internal static void Require()
    {
        if (!IsCurrent)
            throw new InvalidOperationException("Scene objects can be created, moved in the tree and destroyed on the main thread only");
    }

    internal static void Forget()
    {
        lock (s_lock)
        {
            s_posted.Clear();
            s_count = 0;
        }
        s_id = 0;
    }

    [FramePart(Phase.Input, -100)]
    static void RunPosted()
    {
        if (s_count == 0) return;
        lock (s_lock)
        {
            (s_posted, s_running) = (s_running, s_posted);
            s_count = 0;
        }
        foreach (var action in s_running)
        {
            try { action(); }
            catch (Exception e) { Log.Exception(e, "posted action"); }
        }
        s_running.Clear();
    }
}
