using Engine;

namespace KZ;

/// <summary>What characters, children and the factory all do with a model object.</summary>
static class CharacterModels
{
    /// <summary>The stand slot whose depth offset is 0.</summary>
    public const KZGameBattleStandPos NeutralSlot = KZGameBattleStandPos._E_POS_FOUR;

    /// <summary>Loads and warms a model, so that its first frame doesn't stall. Null, and logged, when there is none.</summary>
    public static SceneObject? LoadTemplate(string path)
    {
        var template = ResourcesLoad.LoadObject(path, typeof(SceneObject)) as SceneObject;
        if (template) Warming.Prepare(template);
        else Logger.LogErr($"The model '{path}' can't be loaded");
        return template;
    }

    /// <summary>The material control beside a model's bind nodes, with its depth offset reset.</summary>
    public static KZPrefabShaderFinderComponent? FindShaderFinder(KZPrefabNodeBindingComponent? nodes)
    {
        var finder = nodes ? nodes.Get<KZPrefabShaderFinderComponent>() : null;
        if (finder) finder.SetPixelDepthOffset(0, NeutralSlot);
        return finder;
    }
}
