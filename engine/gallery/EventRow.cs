using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Posts sound events and shows what becomes of them, and how loud it all is.</summary>
public sealed class EventRow : MediaRow
{
    const int MostShown = 5;

    static readonly SoundAction[] s_actions = Enum.GetValues<SoundAction>();

    /// <summary>The file package that holds the banks.</summary>
    public string package = "";

    public EventGroup[] groups = [];

    /// <summary>Posted at the start.</summary>
    public string first = "";

    readonly List<(uint Id, string Name)> _posted = [];
    readonly HashSet<uint> _ended = [];
    float _left, _right;

    protected override void StartStep()
    {
        SoundEngine.LoadPackage(package, out _);
        foreach (var group in groups) SoundEngine.LoadBankAsync(group.bank);
        Post(first);
    }

    public override void Draw()
    {
        foreach (var group in groups)
        {
            using var row = Gui.Row();
            Say(group.bank, 60);
            foreach (var name in group.events)
                if (Gui.Button(name)) Post(name);
        }
        using (Gui.Row())
        {
            Say("All", 60);
            foreach (var action in s_actions)
                if (Gui.Button(action.ToString())) Do(action);
        }
        using (Gui.Row())
        {
            Say("Posted", 60);
            foreach (var (id, name) in _posted) Say($"{id} {name} {(id == 0 ? "refused" : _ended.Contains(id) ? "ended" : "plays")}      ");
        }
        _left = DrawLevel(4, _left, Mixer.Peak.Left);
        _right = DrawLevel(18, _right, Mixer.Peak.Right);
    }

    void Post(string name)
    {
        _posted.Add((SoundEngine.Post(name, Object, id => _ended.Add(id)), name));
        if (_posted.Count > MostShown) _posted.RemoveAt(0);
    }

    void Do(SoundAction action)
    {
        foreach (var group in groups)
            foreach (var name in group.events) SoundEngine.Act(name, action, Object, 200);
    }

    /// <summary>Draws a level meter and returns the level shown, which falls slowly so that the eye can follow.</summary>
    static float DrawLevel(float y, float shown, float level)
    {
        shown = MathF.Max(level, shown * 0.92f);
        DrawBar(new(798, y, 240, 10), shown, Color.Lerp(new(0.35f, 0.7f, 0.5f), new(0.95f, 0.45f, 0.3f), shown));
        return shown;
    }
}
