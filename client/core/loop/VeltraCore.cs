using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>
/// Gives frame, late and quit callbacks to classes that aren't components, in the order of registration, and hosts routines that
/// outlive scenes. An action that throws skips the rest of its list for that pass.
/// </summary>
public sealed class VeltraCore : ScriptComponent
{
    static VeltraCore? s_Instance;

    readonly List<Action> _ListOnUpdate = [], _ListOnLateUpdate = [], _ListOnApplicationQuit = [];

    static VeltraCore() => Game.Ended += static () => s_Instance = null;

    /// <summary>
    /// Raised when a host has been created. It starts without the actions of a destroyed one, so listeners register again.
    /// </summary>
    internal static event Action<VeltraCore>? Made;

    public static VeltraCore Instance
    {
        get
        {
            if (s_Instance != null) return s_Instance;
            var host = new SceneObject("VeltraCore");
            SceneObject.KeepAcrossScenes(host);
            s_Instance = host.Add<VeltraCore>();
            Made?.Invoke(s_Instance);
            return s_Instance;
        }
    }

    public static bool IsPlaying => true;

    /// <summary>Safe in a destroy step: while the game is closing this does nothing, so that no new host is created.</summary>
    internal static void RunUnlessClosing(IEnumerator steps)
    {
        if (!Application.HasQuit) Instance.Run(steps);
    }

    public void RegisterUpdate(Action action) => Register(_ListOnUpdate, action);
    public void RegisterLateUpdate(Action action) => Register(_ListOnLateUpdate, action);
    public void RegisterOnApplicationQuit(Action action) => Register(_ListOnApplicationQuit, action);

    public void UnRegisterUpdate(Action action) => _ListOnUpdate.Remove(action);
    public void UnRegisterLateUpdate(Action action) => _ListOnLateUpdate.Remove(action);
    public void UnRegisterOnApplicationQuit(Action action) => _ListOnApplicationQuit.Remove(action);

    public static void Log(string message) => Engine.Log.Line($"#Veltra# {message}");

    public static void Log(string tag, string message) { }

    protected override void FrameStep() => RunLive(_ListOnUpdate);

    protected override void LateStep() => RunLive(_ListOnLateUpdate);

    // Runs on a copy: an action that unregisters itself would make the next one be skipped, and there is no later pass.
    protected override void QuitStep() => RunLive([.. _ListOnApplicationQuit]);

    static void Register(List<Action> actions, Action action)
    {
        if (actions.Contains(action)) throw new RepeatedRegisterException();
        actions.Add(action);
    }

    /// <summary>
    /// An action added during the pass runs in it. Removing the running action or an earlier one makes the next miss this pass.
    /// </summary>
    static void RunLive(List<Action> actions)
    {
        for (var i = 0; i < actions.Count; i++) actions[i]();
    }
}
