using System;
using System.Linq;
using System.Reflection;
using System.Text;
using KZ;

namespace GNBehaviorTree;

/// <summary>Random numbers and method signatures of behaviour trees.</summary>
public static class BTUtils
{
    /// <summary>From <paramref name="from"/> to below <paramref name="to"/>.</summary>
    public static int BTRandom(int from, int to) => RandomHelper.RandomInt(from, to);

    /// <summary>The indices below <paramref name="count"/>, shuffled.</summary>
    public static int[] ShuffleIndexArray(int count)
    {
        int[] indices = [.. Enumerable.Range(0, count)];
        for (int i = 0; i < count; i++)
        {
            int other = BTRandom(0, count);
            (indices[i], indices[other]) = (indices[other], indices[i]);
        }
        return indices;
    }

    /// <summary>The number by which records name an action's method; -1 without one.</summary>
    public static int GenMethodSig(MethodInfo? method)
    {
        if (method is null) return -1;
        var text = new StringBuilder();
        if (method.IsPrivate) text.Append("private");
        if (method.IsPublic) text.Append("public");
        if (method.IsAbstract) text.Append("abstract");
        if (method.IsVirtual) text.Append("virtual");
        if (method.IsStatic) text.Append("static");
        text.Append(method.ReturnType.FullName).Append(method.Name);
        foreach (var parameter in method.GetParameters())
            text.Append(parameter.Name).Append(parameter.ParameterType.FullName).Append(parameter.Attributes);
        return HashOf(text.ToString());
    }

    /// <summary>The same in every run and on every system. The text ends at a character of value 0.</summary>
    internal static int HashOf(string text)
    {
        int even = 5381, odd = 5381;
        for (int i = 0; i < text.Length && text[i] != 0; i++)
        {
            ref int hash = ref i % 2 == 0 ? ref even : ref odd;
            hash = (hash * 33) ^ text[i];
        }
        return even + odd * 1566083941;
    }
}
