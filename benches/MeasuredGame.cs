using System;
using System.IO;
using Engine;
using Packer;

namespace Bench;

/// <summary>Base of the measures that need a running game.</summary>
public abstract class MeasuredGame : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("bench-").FullName;

    /// <param name="font">Whether texts show more than boxes.</param>
    protected MeasuredGame(Display display = Display.None, bool font = false) =>
        Game.Start(new() { DataFolder = folder, Display = display, Package = font ? PackNothing() : null });

    /// <summary>Waits until all is drawn that was asked for: graphics devices like to do it later.</summary>
    protected static void FinishDrawing() => Device.GL.Finish();

    public void Dispose()
    {
        Game.End();
        Directory.Delete(folder, true);
    }

    /// <summary>A package with nothing but what every package has.</summary>
    string PackNothing()
    {
        string source = Path.Combine(folder, "source"), package = Path.Combine(folder, "bare.pkg");
        Directory.CreateDirectory(Path.Combine(source, "settings"));
        File.WriteAllText(Path.Combine(source, "settings", "game.txt"), "");
        Pack.Run(new PackOptions(source, package));
        return package;
    }
}
