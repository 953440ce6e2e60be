using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The frame's animation phase.</summary>
static class Animations
{
    static readonly List<Component> s_working = [], s_walk = [];
    static readonly List<PlayableGraph> s_graphs = [];
    static readonly Queue<(SceneObject Listener, ClipEvent Event)> s_events = [];

    static Animations() => Game.Ended += static () =>
    {
        s_working.Clear();
        s_walk.Clear();
        s_graphs.Clear();
        s_events.Clear();
    };

    /// <summary>Counts the animation phases, so that a graph's output can tell whether it was evaluated since the last one.</summary>
    public static int Round { get; private set; }

    public static void Add(Component animated) => s_working.Add(animated);
    public static void Remove(Component animated) => s_working.Remove(animated);
    public static void Add(PlayableGraph graph) => s_graphs.Add(graph);
    public static void Remove(PlayableGraph graph) => s_graphs.Remove(graph);

    /// <summary>Queues an event. Receivers may change anything, so events are sent only after all poses are set.</summary>
    public static void Tell(SceneObject listener, ClipEvent e) => s_events.Enqueue((listener, e));

    public static void SendEvents()
    {
        while (s_events.TryDequeue(out var next))
            if (next.Listener) next.Listener.Send(next.Event.Method, next.Event.Value);
    }

    [FramePart(Phase.Animation)]
    static void Run()
    {
        for (var i = s_graphs.Count - 1; i >= 0; i--)
            if (s_graphs[i].HasLostItsAnimators) s_graphs[i].Destroy();
        foreach (var graph in s_graphs)
            if (graph is { IsPlaying: true, ByHand: false }) graph.Advance(Time.Delta);
        // Walks a copy, because setting a member can activate and deactivate objects.
        s_walk.AddRange(s_working);
        foreach (var animated in s_walk)
        {
            if (!animated.IsOn) continue;
            try { ((IAnimated)animated).Animate(Time.Delta); }
            catch (Exception e) { Log.Exception(e, animated.Describe()); }
        }
        s_walk.Clear();
        Round++;
        SendEvents();
    }
}
