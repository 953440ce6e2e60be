using Engine;
using GNBehaviorTree;

namespace KZ;

// The behaviour tree that a character's row names.
public partial class KZCharacterBase
{
    /// <summary>On a child object "AiObject". Null without a tree.</summary>
    BehaviorTreeAgent? _aiAgent;

    public void CreateAIAgent()
    {
        KZAIBridge.TryRegCallback();
        CreateAi(SDData);
    }

    /// <summary>Replaces the agent by that of the row.</summary>
    public void ChangeAI(SDCharacter row)
    {
        if (_aiAgent) SceneObject.DestroyNow(_aiAgent.Object);
        CreateAi(row);
    }

    public void RunRoundAI()
    {
        if (!_aiAgent) return;
        _aiAgent.isEnable = true;
        _aiAgent.Object.SetActive(true);
    }

    public void FinishRunRoundAI()
    {
        if (_aiAgent) _aiAgent.Object.SetActive(false);
    }

    /// <summary>Makes an agent that waits for <see cref="RunRoundAI"/>, unless there is one or the row names no tree.</summary>
    public void CreateAi(SDCharacter row)
    {
        if (_aiAgent || SDHelper.GetSDIsZeroString(row.AIID) || SDCharacterAI.GetElement(row.AIID).OrLog(row.AIID) is not { } ai) return;
        if (ResourcesLoad.LoadObject(ai.AIPath) is not BTAsset asset) return;
        var holder = new SceneObject("AiObject");
        holder.Transform.SetParent(Transform, keepWorld: false);
        _aiAgent = holder.Add<BehaviorTreeAgent>();
        _aiAgent.btAsset = SceneObject.Copy(asset);
        _aiAgent.context.Set("holder", this);
        _aiAgent.isEnable = false;
        _aiAgent.CreateBehaviorTree("");
    }
}
