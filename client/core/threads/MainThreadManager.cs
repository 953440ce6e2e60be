using System;
using System.Collections.Generic;
using System.Threading;
using Engine;

namespace KZ;

/// <summary>
/// Runs actions from any thread on the main thread. The first scene must contain one: until it is created the main thread is
/// unknown, and posted actions wait.
/// </summary>
public sealed class MainThreadManager : ScriptComponent
{
    static readonly Lock mutex = new();
    static List<Action?> mainThreadActions = [], runningActions = [];
    static bool inLoop;

    [Saved] bool _runActionInFixedLoop;

    static MainThreadManager() => Game.Ended += static () =>
    {
        DropActions();
        Instance = null;
    };

    public static MainThreadManager? Instance { get; private set; }

    /// <summary>
    /// Queues the action behind those posted earlier. It never runs inside this call, nor in a batch that is already running.
    /// </summary>
    public static void Run(Action? action)
    {
        if (Instance == null && ThreadManagement.IsMainThread && !Application.HasQuit) Create();
        lock (mutex) mainThreadActions.Add(action);
    }

    public static void Create()
    {
        if (Instance == null) new SceneObject("MAIN_THREAD_MANAGER").Add<MainThreadManager>();
    }

    /// <summary>Drops all queued actions, and the rest of the running batch when called from one. Main thread only.</summary>
    public static void Clear()
    {
        if (Instance != null) DropActions();
    }

    /// <summary>
    /// Runs the queued actions as one batch, outside the lock, so a slow action blocks no other thread. An exception is logged and the
    /// next action runs.
    /// </summary>
    public void HandleActions()
    {
        if (mainThreadActions.Count == 0 || inLoop) return;
        lock (mutex) (mainThreadActions, runningActions) = (runningActions, mainThreadActions);
        inLoop = true;
        for (var i = 0; i < runningActions.Count; i++)
        {
            try { runningActions[i]?.Invoke(); }
            catch (Exception e) { Log.Exception(e, "Action posted to the main thread"); }
        }
        runningActions.Clear();
        inLoop = false;
    }

    protected override void CreateStep()
    {
        if (Instance != null)
        {
            SceneObject.Destroy(Object);
            return;
        }
        ThreadManagement.Initialize();
        Instance = this;
        SceneObject.KeepAcrossScenes(this);
    }

    protected override void FrameStep()
    {
        if (!_runActionInFixedLoop) HandleActions();
    }

    protected override void FixedStep()
    {
        if (_runActionInFixedLoop) HandleActions();
    }

    static void DropActions()
    {
        lock (mutex) mainThreadActions.Clear();
        runningActions.Clear();
    }
}
