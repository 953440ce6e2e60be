using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using Engine;
using Services;

namespace Player;

/// <summary>What the command line asks for.</summary>
sealed record Options
{
    public const string Usage = """
        usage: ./play [options]
          --scene NAME       start in this scene
          --size WxH         size of the window, 1280x720 unless given
          --data DIR         where saved data goes, otherwise the system's place for it
          --fresh            start without saved data and downloads, as on a new device
          --debug            run as a debug build
          --frames N         run N frames as fast as possible, each as long as the target says, then exit;
                             frames in which the game waits for a service don't count
          --press NAME       press the control of that name as soon as it can be hit; may be given several times
          --autoplay         fight the next battle, between the presses before and after it
          --travel win|lose  play one journey from the menu and back, between the presses before and after it; the game
                             quits after the last one, with exit code 1 when it ended otherwise
          --travel fight     play a journey until its first battle is won, and stay on the road
          --pointer          move the screen's own pointer for all this (on X11, in a window that fills the screen)
          --photos DIR       save a picture of each place, weather and screen when it first stands still,
                             and of where each --press happens; with --frames, nothing else is drawn
          --service LIST     switches of the local services, with commas between them (see docs/updates.md)
          --screenshot FILE  save the last picture as PNG
          --sound FILE.wav   write what is heard into a file instead of playing it
          --help             show this
        """;

    static readonly Dictionary<string, Func<Options, string, Options?>> s_known = new()
    {
        ["--package"] = (o, value) => o with { Game = o.Game with { Package = value } },
        ["--scene"] = (o, value) => o with { Game = o.Game with { Scene = value } },
        ["--size"] = (o, value) => value.Split('x') is [var w, var h] && Number(w) is { } width && Number(h) is { } height
            ? o with { Game = o.Game with { Width = width, Height = height } } : null,
        ["--data"] = (o, value) => o with { Game = o.Game with { DataFolder = value } },
        ["--frames"] = (o, value) => Number(value) is { } frames
            ? o with { Frames = frames, Game = o.Game with { Repeatable = true } } : null,
        ["--sound"] = (o, value) => o with { Game = o.Game with { SoundFile = value } },
        ["--screenshot"] = (o, value) => o with { Screenshot = value },
        ["--press"] = (o, value) => o with { Orders = [.. o.Orders, new Order.Press(value)] },
        ["--travel"] = (o, value) => value switch
        {
            "win" or "lose" => o with { Orders = [.. o.Orders, new Order.Journey(value == "win")] },
            "fight" => o with { Orders = [.. o.Orders, new Order.FirstBattle()] },
            _ => null,
        },
        ["--photos"] = (o, value) => o with { Photos = value },
        ["--service"] = (o, value) => o with { Switches = Switches.Parse(value) },
    };

    public GameOptions Game { get; init; } = new() { DataFolder = "", Display = Display.Window };
    public bool IsDataNamed { get; init; } = true;
    public bool Fresh { get; init; }
    public Order[] Orders { get; init; } = [];
    public bool MovesPointer { get; init; }
    public Switches? Switches { get; init; }
    public int? Frames { get; init; }
    public string? Screenshot { get; init; }
    public string? Photos { get; init; }

    /// <summary>Throws <see cref="FormatException"/> with the reason when an option or a value can't be understood.</summary>
    public static Options Read(IReadOnlyList<string> args)
    {
        var options = new Options();
        for (var i = 0; i < args.Count; i++)
        {
            if (args[i] == "--debug") options = options with { Game = options.Game with { Debug = true } };
            else if (args[i] == "--fresh") options = options with { Fresh = true };
            else if (args[i] == "--pointer") options = options with { MovesPointer = true };
            else if (args[i] == "--autoplay") options = options with { Orders = [.. options.Orders, new Order.Battle()] };
            else if (!s_known.TryGetValue(args[i], out var set)) throw new FormatException($"Unknown option: {args[i]}");
            else if (++i == args.Count || args[i] == "") throw new FormatException($"{args[i - 1]} needs a value");
            else options = set(options, args[i]) ?? throw new FormatException($"{args[i - 1]} can't be '{args[i]}'");
        }
        if (options.Game.Package is not { } package) throw new FormatException("--package FILE is missing: which game?");
        if (options.Game.DataFolder != "") return options;
        return options with { IsDataNamed = false, Game = options.Game with { DataFolder = DefaultData(package) } };
    }

    /// <summary>Each game has a folder of its own.</summary>
    static string DefaultData(string package)
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return Path.Combine(home, "veltra", Path.GetFileNameWithoutExtension(package));
    }

    static int? Number(string text) =>
        int.TryParse(text, NumberStyles.None, null, out var number) && number is > 0 and < 100_000_000 ? number : null;
}
