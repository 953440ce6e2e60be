using System;
using System.Reflection;

namespace Engine;

/// <summary>
/// A client object that the Java side calls back: its public methods implement a Java interface. They run on the caller's thread,
/// which is never the main thread.
/// </summary>
public abstract class JavaProxy(string interfaceName)
{
    readonly int _run = JavaRuntime.Run;

    /// <summary>
    /// Called by the Java side. Throws on the main thread: a synchronous callback would hide that the client doesn't pass it on to
    /// the main thread itself.
    /// </summary>
    public void Invoke(string method, params object?[] arguments)
    {
        if (_run != JavaRuntime.Run) return;
        if (MainThread.IsCurrent)
        {
            throw new InvalidOperationException(
                $"{interfaceName}.{method} can't be called on the main thread: answer with JavaRuntime.Answer");
        }
        var values = Array.ConvertAll(JavaMembers.Listed(arguments), JavaObject.Wrap);
        try
        {
            var found = JavaMembers.Method(this, method, values)
                ?? throw new MissingMethodException($"There is no method {JavaMembers.Describe(method, values)}");
            found.Invoke(this, BindingFlags.DoNotWrapExceptions, null, values, null);
        }
        // An unhandled exception on this thread would end the process.
        catch (Exception e) { Log.Exception(e, $"{interfaceName}.{method}"); }
    }
}
