using System;
using Engine;
using Reel;

namespace KZ;

/// <summary>
/// Creates and plays the cutscenes of a battle. The battle waits for their callbacks, so one that can't play is logged, and its callback
/// is called at once.
/// </summary>
static class StagedReel
{
    /// <summary>Null, with a line in the log, for a template that is missing or has no cutscene.</summary>
    /// <param name="attach">The parent. Without one the cutscene gets a new object of that name.</param>
    public static Cutscene? Create(string? path, SceneObject? attach, string name, bool flip = false)
    {
        var template = ResourcesLoad.LoadObject(path) as SceneObject;
        if (template && template.Get<Cutscene>()) return KZGameBattleMgr.getInstance.GetOrCreateCutscene(path!, attach, name, flip);
        Logger.LogErr($"{name} has no cutscene at \"{path}\"");
        return null;
    }

    /// <summary>Plays a section, and calls back when the play stops.</summary>
    /// <param name="endTime">Where the section ends on the cutscene's timeline; 0 when nothing plays.</param>
    /// <returns>False when nothing plays. The callback has been called then.</returns>
    public static bool Play(Cutscene? cutscene, string section, WrapMode mode, out float endTime, Action callback)
    {
        endTime = 0;
        if (cutscene)
        {
            if (cutscene.GetSectionByName(section) is not { } found) Logger.LogErr($"{cutscene.Name} has no section \"{section}\"");
            else if (cutscene.PlaySection(found, mode, out endTime, callback)) return true;
        }
        callback();
        return false;
    }

    /// <summary>Binds an actor to a group, if the cutscene has it.</summary>
    public static void BindIfPresent(Cutscene cutscene, string group, SceneObject actor)
    {
        foreach (var found in cutscene.groups)
            if (found is ActorGroup && found.name.Equals(group, StringComparison.OrdinalIgnoreCase)) found.actor = actor;
    }
}
