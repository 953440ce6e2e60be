using System;
using System.Collections.Concurrent;
using System.Threading;

namespace Engine;

/// <summary>The phone's Java side, played by classes of this process: a Java class name stands for a C# object or type.</summary>
public static class JavaRuntime
{
    /// <summary>The engine's own class over there. Whoever plays the phone registers an object whose property "currentActivity" is the activity.</summary>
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

    /// <summary>Tells apart the runs of the game: what belongs to an earlier one may still be at work on its thread.</summary>
    internal static int Run => s_run;

    /// <param name="target">An object whose public methods and properties are the class's static ones, or a type of which objects can be made too.</param>
    public static void Register(string name, object target) => s_classes[name] = target;

    /// <summary>The phone's activity, to be disposed by the caller. Throws a <see cref="JavaException"/> when there is no phone.</summary>
    public static JavaObject? GetActivity()
    {
        using var player = new JavaClass(PlayerClass);
        return player.GetStatic<JavaObject>("currentActivity");
    }

    /// <summary>Runs the action on the Java side's own thread, after those before it; never once the game has ended.</summary>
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
