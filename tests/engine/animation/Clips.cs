using Engine;

namespace Tests.engine.animation;

/// <summary>Short ways to make clips whose state can be read off an object's place.</summary>
static class Clips
{
    /// <summary>Moves along x (or another member's first part) by one value to the other.</summary>
    public static AnimationClip Moving(string name, float from, float to, float seconds = 1, bool loops = false, string path = "", string member = "position") => new()
    {
        Name = name,
        Loops = loops,
        Tracks = [new() { path = path, member = member, x = Curve.Linear(0, from, seconds, to) }],
    };

    public static AnimationClip Resting(string name, float at, string path = "", string member = "position") => Moving(name, at, at, 1, true, path, member);

    public static AnimatorController Controller(params AnimationClip[] clips)
    {
        var controller = DataAsset.Create<AnimatorController>();
        controller.layers = [new() { states = System.Array.ConvertAll(clips, c => new AnimatorState { name = c.Name, clip = c }) }];
        return controller;
    }
}
