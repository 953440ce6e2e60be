using System.Linq;

namespace Scripting;

/// <summary>A member as scripts call it. Chooses among its overloads by the number of arguments, then by their types.</summary>
sealed class Call(Overload[] overloads, string name)
{
    public static LuaException Refusal(LuaStack stack, string name)
    {
        var given = stack.Top == 0 ? "nothing" : string.Join(", ", Enumerable.Range(1, stack.Top).Select(stack.KindAt));
        return new($"invalid arguments to method: {name} (given: {given})");
    }

    public int Run(LuaStack stack)
    {
        var count = stack.Top;
        Overload? best = null;
        var least = int.MaxValue;
        foreach (var overload in overloads)
        {
            var cost = overload.Fit(stack, count);
            if (cost >= 0 && cost < least) (best, least) = (overload, cost);
        }
        if (best == null) throw Refusal(stack, name);
        return best.Run(stack);
    }
}
