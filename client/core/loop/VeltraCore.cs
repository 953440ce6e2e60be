using System;
using System.Collections;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

/// <summary>
/// Gives frame, late and quit calls to those that are no components, in the order of their registration, and hosts routines that
/// outlive scenes. An action that throws ends the pass of its list.
/// </summary>
public sealed class VeltraCore : ScriptComponent
{
    static VeltraCore? s_Instance;

    readonly List<Action> _ListOnUpdate = [], _ListOnLateUpdate = [], _ListOnApplicationQuit = [];

    static VeltraCore() => Game.Ended += static () => s_Instance = null;

    /// <summary>A new host knows nothing of the actions that a destroyed one had.</summary>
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

    /// <summary>For those who may be called from a destroy step: a game that is closing has no further frame, and gets no new host.</summary>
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

    // There is no next frame for an action that would be skipped because the one before it removes itself.
    protected override void QuitStep() => RunLive([.. _ListOnApplicationQuit]);

    static void Register(List<Action> actions, Action action)
    {
        if (actions.Contains(action)) throw new RepeatedRegisterException();
        actions.Add(action);
    }

    /// <summary>What is added meanwhile runs in this pass; a removal up to the running action makes the next one miss it.</summary>
    static void RunLive(List<Action> actions)
    {
        for (var i = 0; i < actions.Count; i++) actions[i]();
    }
}
