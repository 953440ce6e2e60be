using System;
using System.Collections.Generic;

namespace Packer;

/// <summary>What the notation must know of the run that it is part of. One may serve several threads.</summary>
public sealed class NotationContext
{
    /// <summary>
    /// The classes of the assets under a full path with extension ("Assets/ProjectRes/Sounds/Creak.wav"),
    /// the main one first; empty for an unknown path.
    /// </summary>
    public required Func<string, IReadOnlyList<Type>> AssetsAt { get; init; }

    /// <summary>
    /// The source of the template with that full path: its file, named as <see cref="Notation.Compile"/> gets it,
    /// and its text.
    /// </summary>
    public required Func<string, (string File, string Text)?> TemplateAt { get; init; }

    /// <summary>Gets file, line and reason of each error. An error in a template is reported once for each that copies it in.</summary>
    public required Action<string, int, string> Report { get; init; }

    /// <summary>The layers' names from the settings, in their order.</summary>
    public IReadOnlyList<string> Layers { get; init; } = ["Default"];
}
