using System;
using System.Linq;
using System.Reflection;

namespace Bench;

/// <summary>One method at one size, with what was found out about it.</summary>
public sealed class Subject(MethodInfo method, int size)
{
    object? owner;
    Action call = () => { };

    /// <summary>In nanoseconds for one call.</summary>
    public double Time { get; set; } = double.NaN;

    /// <summary>Bytes that one call allocates, on average.</summary>
    public double Bytes { get; private set; } = double.NaN;

    /// <summary>What stopped it. Caught here, because the measuring package would lose it and fail itself.</summary>
    public Exception? Fault { get; private set; }

    public void SetUp() => Guard(() =>
    {
        if (!method.IsStatic)
        {
            var constructor = method.DeclaringType!.GetConstructors().Single();
            object[] arguments = constructor.GetParameters().Length == 0 ? [] : [size];
            owner = constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        call = method.CreateDelegate<Action>(owner);
        // The runtime compiles a method again while it runs; what is timed before that is not what a game gets.
        CallFor(milliseconds: 500);
    });

    public void Call() => Guard(call);

    /// <summary>Counts the bytes when nothing is compiled or cached for the first time any more, then cleans up.</summary>
    public void Finish() => Guard(() =>
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        int calls = CallFor(milliseconds: 20);
        Bytes = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / calls;
        (owner as IDisposable)?.Dispose();
    });

    int CallFor(int milliseconds)
    {
        long end = Environment.TickCount64 + milliseconds;
        int calls = 0;
        do
        {
            call();
            calls++;
        }
        while (Environment.TickCount64 < end);
        return calls;
    }

    void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception fault)
        {
            Fault ??= fault;
            call = () => { };
        }
    }
}
