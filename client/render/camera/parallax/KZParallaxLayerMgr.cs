using Engine;

namespace KZ;

/// <summary>Holds the scene's one <see cref="KZParallaxLayer"/>, which is created for the first agent.</summary>
public static class KZParallaxLayerMgr
{
    static KZParallaxLayer? _instance;

    static KZParallaxLayerMgr() => Game.Ended += static () => _instance = null;

    public static void RegAgent(KZPallaxLayerAgent agent)
    {
        if (!_instance) _instance = new SceneObject("Parallax").Add<KZParallaxLayer>();
        if (agent.isBasic) _instance.SetBasicTransform(agent.Transform);
        else _instance.AddLayer(agent.Object, agent.ratio, agent.offset, isRegroup: false, agent.isFollowCamera);
    }
}
