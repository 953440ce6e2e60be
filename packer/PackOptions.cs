using System;
using System.IO;

namespace Packer;

/// <summary>The folder of readable content and the package to make of it.</summary>
public sealed record PackOptions(string Source, string Output)
{
    /// <summary>Also writes what the update service serves, for which the content is packed a second time.</summary>
    public bool WithUpdate { get; init; }

    /// <summary>Gets each warning once, after the package has been written.</summary>
    public Action<PackError>? Warn { get; init; }

    /// <summary>The folder for the update service's files, beside the package.</summary>
    public string UpdateFolder => Path.ChangeExtension(Output, ".update");
}
