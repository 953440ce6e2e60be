using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Packer;

/// <summary>The settings that a model's <see cref="SideNotes"/> may give.</summary>
sealed class ModelNotes
{
    public float scale = 1;

    /// <summary>The clips that loop: "Idle, Walk".</summary>
    public string loops = "";

    /// <summary>Shaders for materials that don't use the default one: "Flame: Engine/Unlit, Flag: Town/Flag.shader".</summary>
    public string shaders = "";

    public HashSet<string> Loops => [.. Split(loops, ',')];

    public Dictionary<string, string> Shaders => Split(shaders, ',').Select(entry => Split(entry, ':'))
        .ToDictionary(pair => pair[0], pair => pair.Length == 2 ? pair[1] : throw ValueText.Expected("material: shader", pair[0]));

    static string[] Split(string text, char mark) =>
        text.Split(mark, StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
}
