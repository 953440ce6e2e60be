using System;
using System.Diagnostics;
using System.IO;
using System.Text.Json;
using Packer;

namespace Bench.player;

/// <summary>The program with a new package of the sample, in processes that <see cref="StartupHook"/> watches.</summary>
sealed class WatchedProgram : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("bench-").FullName;

    string Package => Path.Join(_folder, "sample.pkg");

    public WatchedProgram() => Pack.Run(new PackOptions(SampleFolder.Path, Package) { WithUpdate = true });

    /// <summary>Plays from the title on, on a new device, and returns what the hook has written down.</summary>
    /// <param name="variable">Names the file for it to the hook.</param>
    /// <param name="orders">Options of the program that are carried out at the menu.</param>
    public T Play<T>(string variable, params string[] orders)
    {
        string[] options = ["--package", Package, "--data", Path.Join(_folder, "device"), "--fresh", "--frames", "1000000"];
        var notes = Path.Join(_folder, "notes.json");
        File.Delete(notes);
        using var player = Process.Start(new ProcessStartInfo("dotnet",
            [Path.Join(AppContext.BaseDirectory, "Player.dll"), .. options, "--press", "Ok", "--press", "SignIn", "--press", "Enter", .. orders])
        {
            RedirectStandardOutput = true,
            Environment =
            {
                ["SDL_VIDEO_DRIVER"] = "offscreen", ["DOTNET_STARTUP_HOOKS"] = typeof(WatchedProgram).Assembly.Location, [variable] = notes,
            },
        })!;
        player.StandardOutput.ReadToEnd();
        player.WaitForExit();
        if (!File.Exists(notes)) throw new InvalidOperationException("The game has ended too early");
        return JsonSerializer.Deserialize<T>(File.ReadAllText(notes))!;
    }

    public void Dispose() => Directory.Delete(_folder, true);
}
