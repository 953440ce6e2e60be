using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace Tests;

/// <summary>A run of the engine without a window. It has a data folder of its own, which is deleted at the end.</summary>
public sealed class TestGame : IFrameStepper, IDisposable
{
    public const float Frame = 1f / 30;

    readonly Action<string, string, LogKind> _listener;

    public TestGame(Func<GameOptions, GameOptions>? change = null)
    {
        Modules.Add(typeof(KZ.Logger).Assembly, typeof(TestGame).Assembly);
        Folder = Directory.CreateTempSubdirectory("game-").FullName;
        _listener = (text, _, kind) => { lock (Log) Log.Add((kind, text)); };
        Engine.Log.Received += _listener;
        RenderTexture.Scrambles = true;
        var options = new GameOptions { DataFolder = Folder };
        Game.Start(change?.Invoke(options) ?? options);
        // Without multisampling the pixels are the same on every graphics device.
        Quality.Samples = int.Parse(Environment.GetEnvironmentVariable("VELTRA_SAMPLES") ?? "1");
    }

    public string Folder { get; }

    /// <summary>All lines logged since the start.</summary>
    public List<(LogKind Kind, string Text)> Log { get; } = [];

    /// <summary>The texts of the logged errors and exceptions.</summary>
    public string[] Errors => [.. from line in Log where line.Kind is LogKind.Error or LogKind.Exception select line.Text];

    /// <summary>The texts of the logged errors, exceptions and warnings.</summary>
    public string[] Complaints => [.. from line in Log where line.Kind != LogKind.Log select line.Text];

    public void Step(int frames = 1, float seconds = Frame)
    {
        for (var i = 0; i < frames; i++) Game.Step(seconds);
    }

    void IFrameStepper.Step() => Step();

    public void Dispose()
    {
        Game.End();
        Engine.Log.Received -= _listener;
        Directory.Delete(Folder, true);
    }
}
