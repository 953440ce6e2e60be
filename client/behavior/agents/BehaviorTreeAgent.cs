using System;
using Engine;

namespace GNBehaviorTree;

/// <summary>Gives a behaviour tree its blackboard, and ticks it in every third frame.</summary>
public sealed class BehaviorTreeAgent : ScriptComponent
{
    public static int _BT_TICK_FRAME_INTERVAL = 3;

    /// <summary>A normal agent's own copy.</summary>
    public BTAsset? btAsset;

    public bool debugMode;

    /// <summary>While false, the agent doesn't tick.</summary>
    public bool isEnable = true;

    public BehaviorTreeAgentType agentType;

    /// <summary>The frame time since the agent was enabled.</summary>
    [NotSaved] public float aiTickDuration;

    float _aiAgentBornTime = float.MaxValue;
    int tickFrameIdx = _BT_TICK_FRAME_INTERVAL;
    BehaviorTree? _behaviorTree;

    public Context context { get; set; } = new();

    /// <summary>Only helpers are given one; a normal agent builds its own.</summary>
    public BehaviorTree? behaviorTree
    {
        get => _behaviorTree;
        set
        {
            if (agentType == BehaviorTreeAgentType._HELPER_TYPE) _behaviorTree = value;
        }
    }

    public float agentLiveDuration => Time.Now - _aiAgentBornTime;

    /// <summary>Leaves the agent without a tree when its asset can't build one.</summary>
    public void CreateBehaviorTree(string btInstanceGUID)
    {
        if (!btAsset) return;
        _behaviorTree = btAsset.Deserialize(needJs: false);
        if (!_behaviorTree) return;
        _behaviorTree.btAssetInstanceGuid = btInstanceGUID;
        _behaviorTree.OnReadyTick(Object, context);
    }

    public void Tick()
    {
        if (_behaviorTree) _behaviorTree.Tick(Object, context);
    }

    protected override void StartStep()
    {
        if (agentType == BehaviorTreeAgentType._NORMAL && !_behaviorTree) CreateBehaviorTree("");
    }

    protected override void EnableStep() => _aiAgentBornTime = Time.Now;

    protected override void DisableStep() => _aiAgentBornTime = float.MaxValue;

    protected override void FrameStep()
    {
        if (agentType != BehaviorTreeAgentType._NORMAL) return;
        if (!isEnable)
        {
            aiTickDuration = 0;
            return;
        }
        aiTickDuration += Time.Delta;
        if (--tickFrameIdx > 0) return;
        tickFrameIdx = _BT_TICK_FRAME_INTERVAL;
        Tick();
    }

    protected override void DestroyStep()
    {
        if (agentType != BehaviorTreeAgentType._NORMAL) return;
        context.Clear();
        SceneObject.Destroy(_behaviorTree);
        SceneObject.Destroy(btAsset);
    }
}
