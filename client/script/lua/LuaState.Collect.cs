using System;
using System.Collections.Generic;
using System.Threading;
using static Scripting.LuaApi;

namespace Scripting;

// Garbage collection across the two heaps. Neither side's finalizers call the other side: both queue what they have dropped, and Collect
// releases it.
public sealed partial class LuaState
{
    const int FewestReferencesToCollect = 4096;

    readonly Lock _droppedLock = new();
    List<int> _dropped = [], _releasing = [];
    int _fewestReferences;

    /// <summary>How many values of the scripts the host holds.</summary>
    public int ReferenceCount { get; private set; }

    /// <summary>
    /// Call once a frame. Releases the references that the host has dropped, and the host objects that scripts have dropped or that were
    /// destroyed. Also turns the JIT compiler off when it has run out of room.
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

    /// <summary>Queues a reference for release. May be called on any thread, including the finalizer's.</summary>
    internal void Drop(int reference)
    {
        if (!IsOpen) return;
        lock (_droppedLock) _dropped.Add(reference);
    }

    // Forces a collection when the number of references has doubled. The host's collector can't see how much Lua memory a small reference
    // keeps alive, and rarely runs while frames allocate little.
    void PressHostCollector()
    {
        _fewestReferences = Math.Min(_fewestReferences, ReferenceCount);
        if (ReferenceCount < Math.Max(2 * _fewestReferences, FewestReferencesToCollect)) return;
        var before = GC.CollectionCount(GC.MaxGeneration);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        // The host begins none while another one runs, which may have seen these references in use: then the next call tries again.
        if (GC.CollectionCount(GC.MaxGeneration) > before) _fewestReferences = ReferenceCount;
    }

    void ReleaseDropped(LuaStack stack)
    {
        lock (_droppedLock) (_dropped, _releasing) = (_releasing, _dropped);
        foreach (var reference in _releasing) luaL_unref(stack.L, Registry, reference);
        ReferenceCount -= _releasing.Count;
        _releasing.Clear();
    }
}
