using System;
using System.IO;
using Engine;

namespace Bench;

/// <summary>Base of the measures that need a running game.</summary>
public abstract class MeasuredGame : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("bench-").FullName;

    protected MeasuredGame() => Game.Start(new() { DataFolder = folder });

    public void Dispose()
    {
        Game.End();
        Directory.Delete(folder, true);
    }
}
