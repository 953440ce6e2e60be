using System;
using System.IO;
using Engine;

namespace Bench.engine.graphics;

/// <summary>A run that draws off screen, in the size of a usual window.</summary>
public sealed class DrawnGame : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bench-").FullName;

    public DrawnGame() => Game.Start(new() { DataFolder = _folder, Display = Display.OffScreen });

    /// <summary>Waits until all is drawn that was asked for: the device likes to do it later.</summary>
    public static void Finish() => Device.GL.Finish();

    public void Dispose()
    {
        Game.End();
        Directory.Delete(_folder, true);
    }
}
