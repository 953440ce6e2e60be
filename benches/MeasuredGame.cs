using System;
using System.IO;
using Engine;
using Packer;

namespace Bench;

/// <summary>Base of the measures that need a running game.</summary>
public abstract class MeasuredGame : IDisposable
{
    /// <param name="font">Whether texts show more than boxes.</param>
    protected MeasuredGame(Display display = Display.None, bool font = false) =>
        Game.Start(new() { DataFolder = Folder, Display = display, Package = font ? Packed(WriteNothing) : null });

    /// <summary>A game with content, whose log shows only errors.</summary>
    /// <param name="content">Returns the folder of the sources. It may write them into the one that it is given.</param>
    protected MeasuredGame(Func<string, string> content, string? scene = null, Display display = Display.None)
    {
        var package = Packed(content);
        Log.Filter = LogKind.Error;
        Game.Start(new() { DataFolder = Folder, Package = package, Scene = scene, Display = display });
    }

    /// <summary>Deleted with the measure.</summary>
    protected string Folder { get; } = Directory.CreateTempSubdirectory("bench-").FullName;

    /// <summary>Waits until everything is drawn: graphics devices tend to do it later.</summary>
    protected static void FinishDrawing() => Device.GL.Finish();

    public virtual void Dispose()
    {
        Game.End();
        Directory.Delete(Folder, true);
    }

    string Packed(Func<string, string> content)
    {
        var package = Path.Combine(Folder, "game.pkg");
        Pack.Run(new PackOptions(content(Path.Combine(Folder, "source")), package));
        return package;
    }

    /// <summary>Sources of a package with nothing but what every package has.</summary>
    static string WriteNothing(string source)
    {
        Directory.CreateDirectory(Path.Combine(source, "settings"));
        File.WriteAllText(Path.Combine(source, "settings", "game.txt"), "");
        return source;
    }
}
