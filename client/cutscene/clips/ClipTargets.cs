using Engine;

namespace Reel.ActionClips;

/// <summary>Finds the object that a clip names by an actor group and a path below the group's actor.</summary>
static class ClipTargets
{
    /// <param name="first">Which of several groups of that name is used, the first or the last.</param>
    /// <returns>The actor itself when there is nothing at the path; null without such a group.</returns>
    public static Transform? Find(IDirector? root, string actorName, string path, bool first)
    {
        if (actorName == "self") Log.Line("self s");
        if (root is not Cutscene scene) return null;
        var group = first ? scene.groups.Find(IsNamed) : scene.groups.FindLast(IsNamed);
        var actor = group ? group.actor : null;
        if (!actor) return null;
        var target = actor.Name == path ? null : actor.Transform.Find(path);
        return target ? target : actor.Transform;

        bool IsNamed(CutsceneGroup group) => group is ActorGroup && group.name == actorName && group.actor;
    }
}
