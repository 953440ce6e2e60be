using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The tab "Clips": a button for each of a few short cutscenes, which play as soon as they are copied.</summary>
public sealed class ClipsPage : StagePage
{
    /// <summary>The name of a template, and what is to be seen.</summary>
    public sealed class Clip
    {
        public string name = "", says = "";
    }

    const string Folder = "Gallery/Cutscenes";

    public List<Clip> clips = [];
    public ButtonRows clipButtons = null!;
    public Label line = null!;

    /// <summary>The actor of the group "light".</summary>
    public SceneObject dusk = null!;

    readonly Dictionary<string, SceneObject> _actors = [];
    GalleryReels _reels = null!;

    protected override void Fill()
    {
        base.Fill();
        UseDirector();
        _reels = new([.. Heroes, .. Foes]);
        _actors["hero"] = Heroes[0].Object;
        _actors["foe"] = Foes[0].Object;
        _actors["light"] = dusk;

        var lines = clips.ToDictionary(clip => clip.name, clip => clip.says);
        foreach (var button in clipButtons.Fill([.. lines.Keys]))
            button.Get<Button>()!.Clicked.Add(() => Play(button.Name, lines[button.Name]));
    }

    void Play(string clip, string says)
    {
        _reels.Reset();
        line.Text = says;
        _reels.Create($"{Folder}/{clip}.prefab", _actors)!.Get<ReelSimplePlayer>()!.SetFinishCallback(_reels.Reset);
    }
}
