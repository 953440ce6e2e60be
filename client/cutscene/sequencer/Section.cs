using System;
using Engine;

namespace Reel;

/// <summary>A named stretch of a cutscene. It goes on until the next one begins.</summary>
public sealed class Section
{
    [Saved("UID")] string? _UID;
    [Saved("name")] string _name = "";
    [Saved("time")] float _time;
    [Saved("color")] Color _color;
    [Saved("colorizeBackground")] bool _colorizeBackground;

    public Section() { }

    public Section(string name, float time)
    {
        _name = name;
        _time = time;
    }

    public string UID => _UID ??= Guid.NewGuid().ToString();
    public string name { get => _name; set => _name = value; }
    public float time { get => _time; set => _time = value; }
    public Color color { get => _color; set => _color = value; }
    public bool colorizeBackground { get => _colorizeBackground; set => _colorizeBackground = value; }

    /// <summary>Where it ended when it was last played.</summary>
    [NotSaved] public float endTime;
}
