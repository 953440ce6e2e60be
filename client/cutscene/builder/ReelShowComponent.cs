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

    protected override void StartStep()
    {
        if (curve) KZEntityMgr.getInstance.OnChangeEntityRoot(curve);
        if (reelBuildId == "" || KZReelBuilder.BuildCsharpReelData(reelBuildId) is not { reelPath: { } path } data) return;
        var cutscene = KZGameBattleMgr.getInstance.GetOrCreateCutscene(path, root, attachName: null, flip: false);
        KZReelBuilder.BuildReel(cutscene, data);
    }
}
