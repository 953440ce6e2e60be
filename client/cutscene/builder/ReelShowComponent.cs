using Engine;
using Reel;

namespace KZ;

/// <summary>Puts the cutscene of an <see cref="SDReelBuild"/> row into the scene when it starts. It doesn't play it.</summary>
public sealed class ReelShowComponent : ScriptComponent
{
    /// <summary>Becomes the root of all entities.</summary>
    public SceneObject? curve;

    /// <summary>The cutscene is put below it.</summary>
    public SceneObject? root;

    /// <summary>The key of the row.</summary>
    public string reelBuildId = "";

    [Awaits("KZGameBattleMgr", "take the cutscene from GetOrCreateCutscene, with root, no attach name and no flip")]
    protected override void StartStep()
    {
        if (curve) KZEntityMgr.getInstance.OnChangeEntityRoot(curve);
        if (reelBuildId == "" || KZReelBuilder.BuildCsharpReelData(reelBuildId) is not { } data) return;
        var made = ResourcesLoad.LoadInstantiate(data.reelPath);
        if (!made) return;
        if (root) made.Transform.Parent = root.Transform;
        var cutscene = made.Get<Cutscene>();
        if (cutscene) KZReelBuilder.BuildReel(cutscene, data);
    }
}
