/*
 * Keeps static entry points that scripts can call without effect: the bodies are empty and read no
 * argument, so null agents, assets or ids are accepted.
 */
using Engine;
using GNBehaviorTree;

namespace KZ;

/// <summary>Receives the scripts' notifications about behaviour trees, and ignores them.</summary>
public static partial class KZBTLuaBridge
{
    public static void OnLuaDeserialized(SceneObject? agent, BTAsset? asset, string? assetInstanceId) { }

    public static void OnLuaBehaviorTreeTick(SceneObject? agent) { }

    public static void AddRandomSelectorResult(SceneObject? agent, string? nodeGuid, int result) { }

    public static void AddActionNodeStatus(string? assetId, string? actionNodeGuid, int status) { }
}
