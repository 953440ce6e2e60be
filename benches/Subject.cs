using System;
using System.Diagnostics;
using System.Linq;
using System.Reflection;

namespace Bench;

/// <summary>One method at one size, with what was found out about it.</summary>
public sealed class Subject(MethodInfo method, int size)
{
    private object? owner;
    private Action call = () => { };

    /// <summary>In nanoseconds for one call.</summary>
    public double Time { get; set; } = double.NaN;

    /// <summary>Bytes that one call allocates, on average.</summary>
    public double Bytes { get; private set; } = double.NaN;

    /// <summary>What stopped it. The measuring package would lose it and itself.</summary>
    public Exception? Fault { get; private set; }

    public void SetUp() => Guard(() =>
    {
        if (!method.IsStatic)
        {
            ConstructorInfo constructor = method.DeclaringType!.GetConstructors().Single();
            object[] arguments = constructor.GetParameters().Length == 0 ? [] : [size];
            owner = constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        call = method.CreateDelegate<Action>(owner);
    });

    public void Call() => Guard(call);

    /// <summary>Counts the bytes when nothing is compiled or cached for the first time any more, then cleans up.</summary>
    public void Finish() => Guard(() =>
    {
        var watch = Stopwatch.StartNew();
        int calls = 0;
        long before = GC.GetAllocatedBytesForCurrentThread();
        do
        {
            call();
            calls++;
        }
        while (watch.ElapsedMilliseconds < 20);
        Bytes = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / calls;
        (owner as IDisposable)?.Dispose();
    });

    private void Guard(Action step)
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
