using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel.ActionClips;

namespace Reel;

// For tools: what a cutscene contains, and its picture frame by frame.
public sealed partial class Cutscene
{
    /// <summary>A cutscene of the scenes by its object's name, else a copy of the built-in template of that name.</summary>
    public static Cutscene? Find(string name)
    {
        if (allSceneCutscenes.TryGetValue(name, out var found) && found) return found;
        var template = Resources.Load<SceneObject>(name);
        var original = template ? template.Get<Cutscene>() : null;
        return original ? SceneObject.Copy(original) : null;
    }

    /// <summary>The times at which a track or clip starts or ends.</summary>
    public float[] GetKeyTimes()
    {
        var items = _directables.Where(item => item is not CutsceneGroup);
        return [.. items.SelectMany(item => new[] { item.startTime, item.endTime }).Distinct().Order()];
    }

    public string[] GetSectionNames()
    {
        var director = directorGroup;
        return director ? [.. director.sections.Select(section => section.name)] : [];
    }

    /// <summary>The names of the actor events that its clips send.</summary>
    public string[] GetDefinedEventNames() =>
        [.. _directables.OfType<PushActorEvent>().SelectMany(clip => clip.actorEventTypes).Distinct().Select(type => type.ToString())];

    /// <summary>Renders what the director camera sees, frame by frame, and rewinds. The caller destroys the pictures.</summary>
    public List<RenderTexture> RenderFrames(int width, int height, float framesPerSecond)
    {
        var pictures = new List<RenderTexture>();
        var count = (int)MathF.Ceiling(length * framesPerSecond);
        for (var i = 0; i < count; i++)
        {
            Sample(i / framesPerSecond);
            var camera = DirectorCamera.renderCamera;
            if (!camera) continue;
            var picture = new RenderTexture(width, height, depth: 24);
            var before = camera.TargetTexture;
            camera.TargetTexture = picture;
            camera.Render();
            camera.TargetTexture = before;
            pictures.Add(picture);
        }
        Rewind();
        return pictures;
    }
}
