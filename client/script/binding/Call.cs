using System.Linq;

namespace Scripting;

/// <summary>A member as scripts call it: chooses among its overloads by the count of the arguments, then by their shape.</summary>
sealed class Call(Overload[] overloads, string name)
{
    public static LuaException Refusal(LuaStack stack, string name) =>
        new($"invalid arguments to method: {name} (given: {(stack.Top == 0 ? "nothing" : string.Join(", ", Enumerable.Range(1, stack.Top).Select(stack.KindAt)))})");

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
        return best == null ? throw Refusal(stack, name) : best.Run(stack);
    }
}
