using Engine;

namespace Tests.engine.animation;

/// <summary>Makes clips that move one value, so that a test can tell from the object which clip plays and where.</summary>
static class Clips
{
    /// <summary>Animates the first component of a member, x of the position by default, from one value to the other.</summary>
    public static AnimationClip Moving(
        string name, float from, float to, float seconds = 1, bool loops = false, string path = "", string member = "position") => new()
    {
        Name = name,
        Loops = loops,
        Tracks = [new() { path = path, member = member, x = Curve.Linear(0, from, seconds, to) }],
    };

    public static AnimationClip Resting(string name, float at, string path = "", string member = "position") =>
        Moving(name, at, at, 1, true, path, member);

    public static AnimatorController Controller(params AnimationClip[] clips)
    {
        var controller = DataAsset.Create<AnimatorController>();
        controller.layers = [new() { states = System.Array.ConvertAll(clips, c => new AnimatorState { name = c.Name, clip = c }) }];
        return controller;
    }
}
