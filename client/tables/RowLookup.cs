using System;
using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>Look-ups of rows that ought to exist: a missing one is logged with its table and key.</summary>
static class RowLookup
{
    /// <summary>Passes on the result of a <c>GetElement</c>, and logs an error when it is null.</summary>
    public static T? OrLog<T, TKey>(this T? row, TKey key) where T : StaticDataBase
    {
        if (row is null) Logger.LogErr($"{typeof(T).Name} has no row {key}");
        return row;
    }

    /// <summary>The entries of a list cell, without the zeros, which mean "no entry".</summary>
    public static IEnumerable<string> Ids(string cell) => ConvertHelper.AToStrArray(cell).Where(id => !SDHelper.GetSDIsZeroString(id));

    /// <summary>The rows that a list cell names, in its order. Unknown ids are logged and skipped.</summary>
    public static IEnumerable<T> Listed<T>(string cell, Func<string, T?> getElement) where T : StaticDataBase =>
        Ids(cell).Select(id => getElement(id).OrLog(id)).OfType<T>();
}
