using System;
using System.Collections.Generic;
using System.Threading;
using static Scripting.LuaApi;

namespace Scripting;

// What one side has let go of is freed on the other. Neither collector calls across the border: both leave notes for this step.
public sealed partial class LuaState
{
    const int FewestReferencesToCollect = 4096;

    readonly Lock _droppedLock = new();
    List<int> _dropped = [], _releasing = [];
    int _fewestReferences;

    /// <summary>How many values of the scripts the host holds.</summary>
    public int ReferenceCount { get; private set; }

    /// <summary>
    /// Once a frame: releases the references that the host has dropped, and the host objects that scripts have dropped or that were destroyed.
    /// Also stops a compiler that has run out of room.
    /// </summary>
    public void Collect()
    {
        if (!IsOpen) return;
        using var visit = Visit();
        if (_dropped.Count > 0) ReleaseDropped(visit.Stack);
        Objects.Collect(visit.Stack);
        PressHostCollector();
        visit.Stack.PushKept(Border.WatchCompiler);
        visit.Call(results: 0);
    }

    internal int Keep(LuaStack stack, int index)
    {
        ReferenceCount++;
        return stack.Keep(index);
    }

    /// <summary>For any thread, the finaliser's among them.</summary>
    internal void Drop(int reference)
    {
        if (!IsOpen) return;
        lock (_droppedLock) _dropped.Add(reference);
    }

    // The host's collector doesn't see what a small reference keeps in Lua, and hardly runs while frames allocate little.
    void PressHostCollector()
    {
        _fewestReferences = Math.Min(_fewestReferences, ReferenceCount);
        if (ReferenceCount < Math.Max(2 * _fewestReferences, FewestReferencesToCollect)) return;
        _fewestReferences = ReferenceCount;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    void ReleaseDropped(LuaStack stack)
    {
        lock (_droppedLock) (_dropped, _releasing) = (_releasing, _dropped);
        foreach (var reference in _releasing) luaL_unref(stack.L, Registry, reference);
        ReferenceCount -= _releasing.Count;
        _releasing.Clear();
    }
}
