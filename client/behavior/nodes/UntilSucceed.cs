using Engine;

namespace GNBehaviorTree;

/// <summary>Repeats its child until that succeeds, or for N ticks at most.</summary>
public sealed partial class UntilSucceed : Decorator
{
    int s_maxTicks, _maxTicks, tickIdx;

    /// <summary>0 has no limit.</summary>
    public int maxTicks => _maxTicks;

    public void SetMaxticks(int n) => _maxTicks = s_maxTicks = n;

    public override string GetTypeString() => "UntilSucceed";

    public override BTType GetBType() => BTType.BT_untilsucceed;

    public override Status Tick(SceneObject? agent, Context context)
    {
        if (_child is null) return Status.Error;
        if (_maxTicks < 1 || tickIdx < _maxTicks)
        {
            tickIdx++;
            if (TickChild(agent, context) != Status.Success) return Status.Repeat;
        }
        tickIdx = 0;
        return Status.Success;
    }
}
