using Engine;

namespace KZ;

/// <summary>Gives a gallery the start screen's backdrop, with its main camera.</summary>
public sealed class GalleryLake : ScriptComponent
{
    protected override void CreateStep() =>
        SceneObject.Copy(KZGameBooterV2.LoadDefaultBundle()!.Template(KZGameBooterV2.LOGIN_MAIN_SCENE_NAME));

    protected override void DestroyStep() => KZGameBooterV2.UnloadDefaultBundle();
}
