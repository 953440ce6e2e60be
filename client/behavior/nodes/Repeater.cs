/*
 * Counts down each time its child succeeds or fails and returns Repeat until the count is used up,
 * then passes on the child's result and reloads the count.
 */
using Engine;

namespace GNBehaviorTree;

/// <summary>Lets its child finish N times more, and then returns its result.</summary>
public sealed partial class Repeater : Decorator
{
    int _repetitions, s_repetitions;

    /// <summary>How many are left.</summary>
    public int repetitions => _repetitions;

    public void SetRepetitions(int n) => _repetitions = s_repetitions = n;

    public override string GetTypeString() => "Repeater";

    public override BTType GetBType() => BTType.BT_repeater;

    public override Status Tick(SceneObject? agent, Context context)
    {
        var result = TickChild(agent, context);
        if (_child is null) return result;
        if (_repetitions < 1)
        {
            _repetitions = s_repetitions;
            return result;
        }
        // With N = 2 and a child that finishes on each tick, the results are Repeat, Repeat and
        // then the child's own: three runs.
        if (result is Status.Success or Status.Failure) _repetitions--;
        return Status.Repeat;
    }
}
