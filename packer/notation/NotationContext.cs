using System;
using System.Collections.Generic;

namespace Packer;

/// <summary>What the notation must know of the run that it is part of. One may serve several threads.</summary>
public sealed class NotationContext
{
    /// <summary>
    /// The classes of the assets under a full path with extension ("Assets/ProjectRes/Sounds/Creak.wav"),
    /// the main one first; none for an unknown path.
    /// </summary>
    public required Func<string, IReadOnlyList<Type>> AssetsAt { get; init; }

    /// <summary>
    /// The source of the template with that full path: its file, named as <see cref="Notation.Compile"/> gets it,
    /// and its text.
    /// </summary>
    public required Func<string, (string File, string Text)?> TemplateAt { get; init; }

    /// <summary>Takes file, line and reason of everything wrong. A fault in a template that others copy in comes once for each of them.</summary>
    public required Action<string, int, string> Report { get; init; }

    /// <summary>The layers' names from the settings, in their order.</summary>
    public IReadOnlyList<string> Layers { get; init; } = ["Default"];
}
