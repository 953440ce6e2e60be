using Engine;

namespace GNBehaviorTree;

/// <summary>Ticks one child at random, and the same one again while that repeats.</summary>
public sealed class RandomSelector : Composite
{
    /// <summary>-1 draws a new one.</summary>
    public int lastRepeat = -1;

    public override string GetTypeString() => "RandomSelector";

    public override BTType GetBType() => BTType.BT_randomSelector;

    public override void ClearRunnig() => lastRepeat = -1;

    public override Status Tick(SceneObject? agent, Context context)
    {
        if (_children.Count == 0) return Status.Success;
        int index = lastRepeat == -1 ? BTUtils.BTRandom(0, _children.Count) : lastRepeat;
        var result = behaviorTree!.Tick(_children[index]!, agent, context);
        lastRepeat = result == Status.Repeat ? index : -1;
        return result;
    }
}
