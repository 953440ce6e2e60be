using System.Linq;

namespace Scripting;

/// <summary>A member as scripts call it. Chooses among its overloads by the number of arguments, then by their types.</summary>
sealed class Call(Overload[] overloads, string name)
{
    public static LuaException Refusal(LuaStack stack, string name) => new($"invalid arguments to method: {name} {Given(stack)}");

    /// <summary>Names the kinds of the arguments, for an error message.</summary>
    public static string Given(LuaStack stack) =>
        $"(given: {(stack.Top == 0 ? "nothing" : string.Join(", ", Enumerable.Range(1, stack.Top).Select(stack.KindAt)))})";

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
