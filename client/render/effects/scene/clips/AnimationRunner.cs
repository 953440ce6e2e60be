using System.Collections.Generic;
using Engine;

/// <summary>Plays nodes of clips one after another, once.</summary>
public sealed class AnimationRunner : ScriptComponent
{
    public List<AnimationNode> nodes = [];
    int idx = -1, next;

    protected override void StartStep()
    {
        foreach (var node in nodes) node.OnReset();
    }

    protected override void FrameStep()
    {
        if (next >= nodes.Count) return;
        if (idx != next)
        {
            idx = next;
            nodes[idx].OnStartNode();
            return;
        }
        nodes[idx].OnTick(Time.Delta);
        if (nodes[idx].isFinished) next++;
    }
}
