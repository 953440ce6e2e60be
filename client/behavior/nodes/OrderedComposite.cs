using Engine;

namespace GNBehaviorTree;

/// <summary>Base of selector and sequence: ticks its children in order until one doesn't return <see cref="GoesOn"/>.</summary>
public abstract partial class OrderedComposite : Composite
{
    public int lastRunning;
    public Status lastSt = Status.Failure;

    /// <summary>Goes on with the child that was running, and not with the first one.</summary>
    public bool rememberRunning;

    /// <summary>The result that leads to the next child, and that is returned when there is none.</summary>
    protected abstract Status GoesOn { get; }

    public override void ClearRunnig() => lastRunning = 0;

    public override void Deserialize(PBBTNode record)
    {
        base.Deserialize(record);
        rememberRunning = record.remember;
    }

    public override Status Tick(SceneObject? agent, Context context)
    {
        for (int i = rememberRunning || lastSt == Status.Repeat ? lastRunning : 0; i < _children.Count; i++)
        {
            lastSt = behaviorTree!.Tick(_children[i]!, agent, context);
            if (lastSt == GoesOn) continue;
            lastRunning = lastSt is Status.Running or Status.Repeat ? i : 0;
            return lastSt;
        }
        lastRunning = 0;
        return GoesOn;
    }
}
