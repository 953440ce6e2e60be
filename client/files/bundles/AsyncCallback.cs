using System;
using Engine;

namespace KZ;

/// <summary>The callback of a caller that waits for a bundle or an asset.</summary>
readonly record struct AsyncCallback<T>(Action<T?, object?>? callback, object? parameter) where T : EngineObject
{
    /// <summary>Logs an exception instead of throwing it: the later callers already have references, so their callbacks must run.</summary>
    public void Call(T? loaded)
    {
        try { callback?.Invoke(loaded, parameter); }
        catch (Exception e) { Log.Exception(e); }
    }
}
