using System;
using System.Collections.Concurrent;
using System.Threading;

namespace Engine;

/// <summary>Simulates the phone's Java side in this process: a Java class name stands for a C# object or type.</summary>
public static class JavaRuntime
{
    /// <summary>
    /// The engine's Java class. The simulated phone registers an object under this name whose "currentActivity" is the activity.
    /// </summary>
    public const string PlayerClass = "engine.Player";

    static readonly ConcurrentDictionary<string, object> s_classes = [];
    static readonly Lock s_lock = new();
    static BlockingCollection<Action>? s_answers;
    static volatile int s_run;

    static JavaRuntime() => Game.Ended += static () =>
    {
        lock (s_lock)
        {
            s_run++;
            s_answers?.CompleteAdding();
            s_answers = null;
        }
        s_classes.Clear();
    };

    /// <summary>Counts the runs of the game, so that a proxy of an earlier run can ignore late callbacks.</summary>
    internal static int Run => s_run;

    /// <summary>
    /// The target is an object, whose public members act as the class's static ones, or a type, which can also be instantiated.
    /// </summary>
    public static void Register(string name, object target) => s_classes[name] = target;

    /// <summary>The phone's activity, to be disposed by the caller. Throws a <see cref="JavaException"/> when there is no phone.</summary>
    public static JavaObject? GetActivity()
    {
        using var player = new JavaClass(PlayerClass);
        return player.GetStatic<JavaObject>("currentActivity");
    }

    /// <summary>Queues the action for the Java thread. Actions run in order, and never after the game has ended.</summary>
    public static void Answer(Action action)
    {
        lock (s_lock)
        {
            if (!Game.Running) return;
            if (s_answers is null)
            {
                var answers = s_answers = [];
                new Thread(() => Work(answers)) { Name = "Java", IsBackground = true }.Start();
            }
            s_answers.Add(action);
        }
    }

    internal static object Find(string name) => s_classes.TryGetValue(name, out var target) ? target : name switch
    {
        "java.lang.String" => typeof(string),
        "java.util.HashMap" => typeof(JavaMap),
        _ => throw new JavaException($"There is no Java class {name}"),
    };

    static void Work(BlockingCollection<Action> answers)
    {
        foreach (var action in answers.GetConsumingEnumerable())
        {
            if (answers.IsAddingCompleted) return;
            try { action(); }
            catch (Exception e) { Log.Exception(e, "Java thread"); }
        }
    }
}
