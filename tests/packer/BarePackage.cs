using System;

namespace Tests;

/// <summary>A package without content of its own. It has the parts that every package has, such as the font.</summary>
public sealed class BarePackage : IDisposable
{
    readonly TemporaryContent _content = new() { ["settings/game.txt"] = "" };

    public BarePackage() => _content.Pack();

    public string File => _content.Package;

    public void Dispose() => _content.Dispose();
}
