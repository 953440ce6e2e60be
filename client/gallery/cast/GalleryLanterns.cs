using Engine;

namespace KZ;

/// <summary>Lets the title's lanterns sink over a backdrop. Their pictures are in a bundle, so a built-in scene can't hold them.</summary>
public sealed class GalleryLanterns : ScriptComponent
{
    protected override void StartStep() =>
        ResourcesLoad.LoadInstantiate("Gallery/Cast/Lanterns.prefab")!.Transform.SetParent(Transform, keepWorld: false);
}
