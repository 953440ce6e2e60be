/*
 * Binds the actors named in the row to a cutscene and plays it. The end of playback destroys the
 * cutscene and completes the step with the row's next event; if playback doesn't start, the branch
 * ends at once.
 */
using Engine;

namespace KZ;

/// <summary>Plays a cutscene, which is destroyed when the step is done.</summary>
public sealed class KZLevelReel : KZLevelEventBase
{
    const string sSelf = "self", sElement = "element", sBoss = "boss";

    protected override void OnInit()
    {
        var row = Need(SDLevelReel.GetElement(sNextID));
        var cutscene = KZGameBattleMgr.getInstance.GetOrCreateCutscene(row.PrefabPath, null, null, flip: false);
        foreach (string name in ConvertHelper.AToStrArray(row.ActorName))
        {
            var actor = FindActor(name);
            // A missing actor is only logged: its group is set to null and the cutscene still
            // plays.
            if (!actor) Logger.LogErr($"{nameof(KZLevelReel)} {sNextID}: the level has no actor {name}");
            cutscene.SetGroupActorOfName(name, actor);
        }

        bool isPlaying = cutscene.Play(() =>
        {
            SceneObject.Destroy(cutscene.Transform.Parent!.Object);
            DoNext(row.NextType, row.NextID, row.PreEffect);
        });
        // Without this the step would never be done, and its chain would go on waiting for it.
        if (!isPlaying) DoNext(null);
        else if (row.CharacterMoveable == 1) ReleaseHero();
    }

    SceneObject? FindActor(string name)
    {
        if (name == sSelf) return ObjectOf(KZEntityMgr.getInstance.GetHero());
        if (name == sBoss) return ObjectOf(KZEntityMgr.getInstance.GetLevelBoss());
        // The actor is the element's first child, not the element itself; without children there
        // is none.
        if (name == sElement) return srcElement && srcElement.Transform.ChildCount > 0 ? srcElement.Transform.GetChild(0).Object : null;
        return KZMovableAgent.instance ? KZMovableAgent.instance.GetMovableGameObject(name) : null;

        static SceneObject? ObjectOf(KZCharacterBase? character) => character ? character.Object : null;
    }
}
