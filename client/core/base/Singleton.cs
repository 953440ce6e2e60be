using System;
using System.Threading;
using Engine;
using KZ;

namespace Veltra;

/// <summary>Base of the framework's modules: one for each run, made on first use from any thread.</summary>
public abstract class Singleton<T> where T : Singleton<T>
{
    static T? s_instance;
    static object? s_lock = new();

    static Singleton() => Game.Ended += static () => s_instance = null;

    protected Singleton()
    {
        if (s_instance is not null || !Monitor.IsEntered(s_lock!))
            throw new Exception("You have tried to create a new singleton class where you should have instanced it. "
                + "Replace your \"new class()\" with \"class.Instance\"");
    }

    public static T Instance => LazyInitializer.EnsureInitialized(ref s_instance, ref s_lock, Construct.New<T>);
}
