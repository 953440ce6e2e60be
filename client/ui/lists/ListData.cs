using System.Collections;

namespace KZ;

/// <summary>How the lists that recycle their cells take their data over: an untyped list itself, a copy of any other.</summary>
static class ListData
{
    public static ArrayList Take(IList data) => data as ArrayList ?? new ArrayList(data);

    public static void Append(ref ArrayList? all, IList more)
    {
        if (all is null) all = Take(more);
        else all.AddRange(more);
    }
}
