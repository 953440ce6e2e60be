using System.Collections.Generic;

namespace Engine;

/// <summary>The objects of all scenes by name, so that finding one takes as long among ten thousand as among ten.</summary>
static class NameIndex
{
    internal sealed class Slot
    {
        public SceneObject? First, Last;
    }

    static readonly Dictionary<string, Slot> s_slots = [];

    /// <summary>The head of the list of objects with that name, which is in the order in which they got it.</summary>
    public static SceneObject? First(string name) => s_slots.GetValueOrDefault(name)?.First;

    public static void Reset() => s_slots.Clear();

    public static void Add(SceneObject o)
    {
        if (!s_slots.TryGetValue(o.LastName, out var slot)) s_slots.Add(o.LastName, slot = new());
        o.JoinSlot(slot);
    }

    public static void Remove(SceneObject o)
    {
        if (o.LeaveSlot() is { First: null }) s_slots.Remove(o.LastName);
    }
}
