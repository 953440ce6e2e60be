using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Packer;

/// <summary>What may stand beside a model.</summary>
sealed class ModelNotes
{
    public float scale = 1;

    /// <summary>Clips that begin again at their end: "Idle, Walk".</summary>
    public string loops = "";

    /// <summary>For materials that aren't drawn as usual: "Flame: Engine/Unlit, Flag: Town/Flag.shader".</summary>
    public string shaders = "";

    public HashSet<string> Loops => [.. Split(loops, ',')];

    public Dictionary<string, string> Shaders => Split(shaders, ',').Select(entry => Split(entry, ':'))
        .ToDictionary(pair => pair[0], pair => pair.Length == 2 ? pair[1] : throw ValueText.Expected("material: shader", pair[0]));

    static string[] Split(string text, char mark) => text.Split(mark, StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
}
