using System.Collections.Generic;

namespace EmojiUI;

/// <summary>Lends out lists. They are emptied when they are returned.</summary>
static class ListPool<T>
{
    [KZ.Lasting("Holds only empty lists")]
    static readonly ObjectPool<List<T>> s_lists = new(null, static list => list.Clear());

    public static List<T> Get() => s_lists.Get();

    public static void Release(List<T> list) => s_lists.Release(list);
}
