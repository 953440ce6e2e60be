using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The tab "Shows": a button for each cutscene that isn't a skill's, and for each section of the figures' status.</summary>
public sealed class ShowsPage : StagePage
{
    const string StepBack = "Back";

    /// <summary>The templates.</summary>
    public string[] shows = [];

    public ButtonRows showButtons = null!, statusButtons = null!;

    /// <summary>Where a figure steps to, and what rises in a level.</summary>
    public SceneObject place = null!, gate = null!;

    readonly Dictionary<string, SceneObject> _actors = [];
    GalleryReels _reels = null!;
    Vector3 _gateHome;

    protected override void Fill()
    {
        base.Fill();
        UseDirector();
        _reels = new([.. Heroes, .. Foes]);
        _gateHome = gate.Transform.Position;
        NameActors();

        var paths = shows.ToDictionary(path => Path.GetFileNameWithoutExtension(path)!);
        foreach (var button in showButtons.Fill([.. paths.Keys]))
            button.Get<Button>()!.Clicked.Add(() => Play(button.Name, paths[button.Name]));

        string status = Heroes[0].runData.sdCharModel!.StdStatusReelPrefab;
        var sections = (ResourcesLoad.LoadObject(status) as SceneObject)!.GetBelow<Reel.DirectorGroup>()!.sections;
        foreach (var button in statusButtons.Fill([.. sections.Select(section => section.name)]))
            button.Get<Button>()!.Clicked.Add(() => PlayOnAll(button.Name));
    }

    /// <summary>By the groups that battles and levels bind.</summary>
    void NameActors()
    {
        _actors["self"] = Heroes[0].Object;
        // In a level the camera looks ahead, so this is the foe farthest to the right.
        _actors["element"] = _actors["boss"] = Foes[^1].Object;
        _actors["Gate"] = gate;
        _actors["Self_EnterPos"] = place;
        _actors["Self_BackPos"] = new("Home") { Transform = { Position = Heroes[0].Transform.Position } };
        for (int i = 0; i < Heroes.Count; i++) _actors[$"Self_0{i + 1}"] = _actors[$"Winner_0{i + 1}"] = Heroes[i].Object;
        for (int i = 0; i < Foes.Count; i++) _actors[$"Target_0{i + 1}"] = _actors[$"{i + 1}P"] = Foes[i].Object;
    }

    void Play(string name, string path)
    {
        Reset();
        gate.SetActive(name.StartsWith("Gate"));
        if (name == StepBack) Heroes[0].Transform.Position = place.Transform.Position;
        _reels.Play(path, _actors);
    }

    void PlayOnAll(string section)
    {
        Reset();
        foreach (var figure in (KZCharacterBase[])[.. Heroes, .. Foes]) _reels.PlayStatus(figure, section);
    }

    void Reset()
    {
        _reels.Reset();
        gate.Transform.Position = _gateHome;
    }
}
