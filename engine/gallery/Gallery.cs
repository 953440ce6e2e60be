using System;
using System.Collections.Generic;
using Engine.Scenes;

namespace Engine;

/// <summary>
/// Shows the <see cref="GalleryStep"/>s below its object, one at a time. The left and right keys change the step, space changes
/// between its two settings.
/// </summary>
public sealed class Gallery : ScriptComponent, IGui
{
    static readonly GuiStyle s_name = GuiSkin.Label with { FontSize = 22 };

    GalleryStep[] _steps = [];
    SceneObject? _shown;
    int _number, _frames;
    bool _second;
    string _name = "", _title = "";

    public IReadOnlyList<GalleryStep> Steps => _steps;

    /// <summary>Restarts a step, with the first or second value of everything that it changes.</summary>
    public void Show(int number, bool second)
    {
        var step = _steps[number];
        _number = number;
        _second = second;
        _name = $"{number + 1} / {_steps.Length}   {step.Name}";
        _title = step.changes.Length + step.calls.Length == 0 ? step.title : $"{(second ? "B" : "A")}   {step.title}";
        if (_shown) SceneObject.DestroyNow(_shown);
        _shown = SceneObject.Copy(step.Object);
        Apply(step.changes);
        ((ISceneSettings)_shown.Get<GalleryStep>()!.scenery).Apply(Object.Scene!);
        _shown.SetActive(true);
        _frames = 0;
    }

    public void OnGui()
    {
        using (Gui.Area(new(24, 18, Screen.Width, 60)))
        {
            Gui.Label(_name, s_name);
            Gui.Label(_title);
        }
    }

    protected override void CreateStep()
    {
        _steps = Object.GetAllBelow<GalleryStep>(true);
        if (_steps.Length > 0) Show(0, false);
    }

    protected override void FrameStep()
    {
        if (Input.WentDown(KeyCode.Space)) Show(_number, !_second);
        if (Input.WentDown(KeyCode.Right)) Show((_number + 1) % _steps.Length, false);
        if (Input.WentDown(KeyCode.Left)) Show((_number + _steps.Length - 1) % _steps.Length, false);
    }

    protected override void LateStep()
    {
        // By the second frame every component of the step has started and has been drawn once.
        if (_shown && ++_frames == 2) Apply(_steps[_number].calls);
    }

    void Apply(GalleryChange[] changes)
    {
        foreach (var change in changes)
        {
            try { change.Apply(_shown!, _second); }
            catch (FormatException e) { Log.Error($"{_steps[_number].Object.Path}: {change.path} {change.member}: {e.Message}"); }
        }
    }
}
