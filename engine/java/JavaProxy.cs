using System;
using System.Reflection;

namespace Engine;

/// <summary>
/// An object of the client that the Java side calls: its public methods are those of the Java interface. They run on the
/// thread of the caller, which is never the game's own.
/// </summary>
public abstract class JavaProxy(string interfaceName)
{
    readonly int _run = JavaRuntime.Run;

    /// <summary>For the Java side. Raises on the main thread: an answer inside the call would hide that the way back to it is missing.</summary>
    public void Invoke(string method, params object?[] arguments)
    {
        if (_run != JavaRuntime.Run) return;
        if (MainThread.IsCurrent) throw new InvalidOperationException($"{interfaceName}.{method} can't be called on the main thread: answer with JavaRuntime.Answer");
        var values = Array.ConvertAll(JavaMembers.Listed(arguments), JavaObject.Wrap);
        try
        {
            var found = JavaMembers.Method(this, method, values) ?? throw new MissingMethodException($"There is no method {JavaMembers.Describe(method, values)}");
            found.Invoke(this, BindingFlags.DoNotWrapExceptions, null, values, null);
        }
        // On a thread without anybody above it would end the process.
        catch (Exception e) { Log.Exception(e, $"{interfaceName}.{method}"); }
    }
}
