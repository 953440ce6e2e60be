using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A load that reads on pool threads and is delivered at the start of a later frame.</summary>
public abstract class LoadRequest : AsyncOperation
{
    static readonly List<LoadRequest> s_pending = [];

    readonly int _began = Time.Frame;

    private protected LoadRequest() => s_pending.Add(this);

    /// <summary>Whether it can end without waiting for the disk.</summary>
    private protected abstract bool IsRead { get; }

    /// <summary>Lets a test simulate a slow disk: requests that match are not delivered in this frame.</summary>
    internal static Predicate<LoadRequest>? IsHeldBack { get; set; }

    internal static void Reset()
    {
        s_pending.Clear();
        IsHeldBack = null;
    }

    [FramePart(Phase.Input, -50)]
    static void Deliver()
    {
        if (s_pending.Count == 0) return;
        foreach (var request in s_pending.ToArray())
        {
            var isDue = request._began < Time.Frame && (Application.IsRepeatable || request.IsRead);
            if (isDue && IsHeldBack?.Invoke(request) != true) request.Complete();
        }
        s_pending.RemoveAll(static r => r.IsDone);
    }
}
