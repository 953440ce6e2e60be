using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The delayed calls of <see cref="ScriptComponent.CallLater"/>.</summary>
static class LaterCalls
{
    readonly record struct Entry(ScriptComponent Owner, Action Action, double Due, int Frame);

    static readonly List<Entry> s_waiting = [];
    static readonly List<Entry> s_due = [];

    public static void Add(ScriptComponent owner, Action action, float seconds) =>
        s_waiting.Add(new(owner, action, Time.ExactNow + seconds, Time.Frame + 1));

    public static void Cancel(ScriptComponent owner, Action action)
    {
        s_waiting.RemoveAll(e => ReferenceEquals(e.Owner, owner) && e.Action == action);
        // Also cancels a call that is due in this frame but has not been made yet.
        for (var i = 0; i < s_due.Count; i++)
            if (ReferenceEquals(s_due[i].Owner, owner) && s_due[i].Action == action) s_due[i] = default;
    }

    public static void Reset()
    {
        s_waiting.Clear();
        s_due.Clear();
    }

    [FramePart(Phase.Routines, -50)]
    static void CallDue()
    {
        if (s_waiting.Count == 0) return;
        var kept = 0;
        for (var i = 0; i < s_waiting.Count; i++)
        {
            var entry = s_waiting[i];
            if (Time.HasCome(entry.Due) && entry.Frame <= Time.Frame) s_due.Add(entry);
            else s_waiting[kept++] = entry;
        }
        s_waiting.RemoveRange(kept, s_waiting.Count - kept);
        for (var i = 0; i < s_due.Count; i++)
        {
            // The action may cancel itself, which clears its entry in the list.
            var entry = s_due[i];
            if (!EngineObject.Exists(entry.Owner)) continue;
            try { entry.Action(); }
            catch (Exception e) { Log.Exception(e, entry.Owner.Describe()); }
        }
        s_due.Clear();
    }
}
