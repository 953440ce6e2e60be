/*
 * Mirrors an agent's link nodes as child objects with helper agents, which _CreateAILinkNodes
 * makes and _SetAILinkNodesID then finds by child index to give their trees ids.
 */
using Engine;
using GNBehaviorTree;

namespace KZ;

// Agents that stand for the linked trees of another one.
public static partial class KZBTLuaBridge
{
    public static void _CreateAILinkNodes(BehaviorTreeAgent agent)
    {
        if (!agent.behaviorTree || agent.behaviorTree.linkNodes is not { } links) return;
        foreach (var link in links)
        {
            var child = new SceneObject(Utils.PureFileName(link.linkAssetPath));
            child.Transform.SetParent(agent.Transform, keepWorld: false);
            var helper = child.Add<BehaviorTreeAgent>();
            helper.context = agent.context;
            helper.agentType = BehaviorTreeAgentType._HELPER_TYPE;
            helper.btAsset = link.linkAsset;
            // This is the tree that the link node itself ticks; the node still owns and destroys
            // it.
            helper.behaviorTree = link.agentTree;
            helper.debugMode = true;
        }
    }

    public static void _SetAILinkNodesID(BehaviorTreeAgent agent)
    {
        if (!agent.behaviorTree || agent.behaviorTree.linkNodes is not { } links) return;
        // Child i is taken for the helper of link i, so both must keep the same order. The shorter
        // of the two lists ends the loop.
        for (int i = 0; i < links.Count && i < agent.Transform.ChildCount; i++)
        {
            var helper = agent.Transform.GetChild(i).Get<BehaviorTreeAgent>();
            // The two ids are joined as text: "a" for the agent's tree and "b" for the link give
            // "ab".
            if (helper && helper.behaviorTree) helper.behaviorTree.btAssetInstanceGuid = agent.behaviorTree.btAssetInstanceGuid + links[i].GUID;
        }
    }
}
