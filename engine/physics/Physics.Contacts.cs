using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

public static partial class Physics
{
    static List<Contact> s_contacts = [], s_lastContacts = [];

    /// <summary>All pairs that touch and of which at least one has a body, in the order in which the colliders were switched on.</summary>
    static void FindContacts()
    {
        (s_contacts, s_lastContacts) = (s_lastContacts, s_contacts);
        s_contacts.Clear();
        var colliders = CollectionsMarshal.AsSpan(s_colliders);
        for (var i = 0; i < colliders.Length; i++)
        {
            var a = colliders[i];
            for (var k = i + 1; k < colliders.Length && colliders[k].Min.x <= a.Max.x; k++)
            {
                var b = colliders[k];
                if (ReferenceEquals(a.Body, b.Body) || !a.Reaches(b.Min, b.Max) || a.Shape.GapTo(b.Shape, out _) > Touching) continue;
                s_contacts.Add(a.Number < b.Number ? new(a, b) : new(b, a));
            }
        }
        s_contacts.Sort(static (x, y) => x.Key.CompareTo(y.Key));
    }

    /// <summary>Calls the end callbacks, then those for begin and stay. The callbacks can't change the two lists.</summary>
    static void TellContacts()
    {
        var contacts = CollectionsMarshal.AsSpan(s_contacts);
        var next = 0;
        foreach (ref var last in CollectionsMarshal.AsSpan(s_lastContacts))
        {
            while (next < contacts.Length && contacts[next].Key < last.Key) next++;
            if (next < contacts.Length && contacts[next].Key == last.Key) contacts[next].GoOn(last);
            else last.End();
        }
        foreach (ref var contact in contacts) contact.Touch();
    }
}
