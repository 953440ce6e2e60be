using System;
using System.Collections.Generic;
using System.Threading;
using Engine;

namespace KZ;

/// <summary>
/// The way from any thread to the main thread. The first scene must hold one: until then nobody knows the main thread,
/// and what is posted waits.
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

    /// <summary>Has the action run after all that were posted before it; never inside this call, nor in a run that is under way.</summary>
    public static void Run(Action? action)
    {
        if (Instance == null && ThreadManagement.IsMainThread && !Application.HasQuit) Create();
        lock (mutex) mainThreadActions.Add(action);
    }

    public static void Create()
    {
        if (Instance == null) new SceneObject("MAIN_THREAD_MANAGER").Add<MainThreadManager>();
    }

    /// <summary>Drops all that waits, also the rest of the run from which it is called. For the main thread.</summary>
    public static void Clear()
    {
        if (Instance != null) DropActions();
    }

    /// <summary>One run. It holds no lock, so a slow action keeps no poster waiting; one that fails is logged and the next goes on.</summary>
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
