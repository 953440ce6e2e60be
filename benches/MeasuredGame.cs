using System;
using System.IO;
using Engine;

namespace Bench;

/// <summary>Base of the measures that need a running game.</summary>
public abstract class MeasuredGame : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("bench-").FullName;

    protected MeasuredGame(Display display = Display.None) => Game.Start(new() { DataFolder = folder, Display = display });

    /// <summary>Waits until all is drawn that was asked for: graphics devices like to do it later.</summary>
    protected static void FinishDrawing() => Device.GL.Finish();

    public void Dispose()
    {
        Game.End();
        Directory.Delete(folder, true);
    }
}
