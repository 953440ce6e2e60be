using System.Collections.Generic;

namespace Veltra.Framework;

/// <summary>Small helpers of the framework.</summary>
public static class VeltraUtil
{
    /// <summary>Keeps the first of all equal items, in their order.</summary>
    public static void StripRepeat<T>(IList<T> list)
    {
        var seen = new HashSet<T>();
        for (int i = 0; i < list.Count;)
        {
            if (seen.Add(list[i])) i++;
            else list.RemoveAt(i);
        }
    }
}
