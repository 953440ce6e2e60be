using System;
using Engine;

namespace KZ;

/// <summary>Somebody who waits for a bundle or an asset.</summary>
readonly record struct AsyncCallback<T>(Action<T?, object?>? callback, object? parameter) where T : EngineObject
{
    /// <summary>A fault is logged: those who wait behind this caller have been counted and must be answered.</summary>
    public void Call(T? loaded)
    {
        try { callback?.Invoke(loaded, parameter); }
        catch (Exception e) { Log.Exception(e); }
    }
}
