/*
 * Builds cutscenes in memory from nested objects: a group is a child of the cutscene's root for
 * groups, and a track a child of its group. Make hands the new cutscene to a callback, which
 * chains the extension methods, and validates it last, so parts added after Make returns have not
 * gone through that validation.
 */
using System;
using Engine;
using Reel;

namespace Tests;

/// <summary>Builds cutscenes out of objects, as templates do.</summary>
static class Cutscenes
{
    /// <param name="fill">Adds groups to the cutscene, which is validated afterwards.</param>
    public static Cutscene Make(float length, Action<Cutscene> fill)
    {
        var cutscene = new SceneObject("Show").Add<Cutscene>();
        cutscene.length = length;
        fill(cutscene);
        cutscene.Validate();
        return cutscene;
    }

    public static T Group<T>(this Cutscene cutscene, string name, SceneObject? actor = null) where T : CutsceneGroup, new()
    {
        var group = Below(cutscene.groupsRoot, name).Add<T>();
        group.actor = actor;
        return group;
    }

    public static T Track<T>(this CutsceneGroup group, string name = "Track") where T : CutsceneTrack, new() =>
        Below(group.Transform, name).Add<T>();

    public static T Clip<T>(this CutsceneTrack track, float start, float length) where T : ActionClip, new()
    {
        // Clips are components on the track's own object, so several of them share one object.
        var clip = track.Object.Add<T>();
        clip.startTime = start;
        clip.length = length;
        return clip;
    }

    static SceneObject Below(Transform parent, string name)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent, false);
        return child;
    }
}
