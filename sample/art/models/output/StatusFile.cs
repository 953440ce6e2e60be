using System.IO;
using System.Linq;
using System.Xml.Linq;

namespace Modelling;

/// <summary>Writes the cutscene of what happens to a figure outside of its own skills: the common one with the figure's clips.</summary>
static class StatusFile
{
    /// <summary>One for each section of the common template, in their order.</summary>
    static readonly string[] s_clips = ["GetHit", "Common_Dead", "Spawn_Idle", "Victory", "Stun"];

    /// <param name="model">The imported model's path in the game, without an ending.</param>
    public static void Write(string path, Figure figure, string model)
    {
        var clips = s_clips.Select(clip => new XElement("PlayAnimatorClip", new XAttribute("animationClip", $"{model}/{clip}.anim")));
        var actor = Child("self", Child("PlayAnimation", clips));
        if (figure.IsBoss) actor.AddFirst(Child("Dissolve", new XElement("ActorActionTrack", new XAttribute("active", false))));
        var template = new XElement("Object", new XAttribute("from", "BundleResources/Reel/Status.prefab"), Child("__GroupsRoot__", actor));
        File.WriteAllText(path, $"<!-- Written by the program in sample/art/models. -->\n{template}\n");
    }

    static XElement Child(string name, object content) => new("Object", new XAttribute("name", name), content);
}
