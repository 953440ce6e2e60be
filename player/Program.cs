using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using Player;
using Services;
using Veltra.Framework.Lua;

if (args.Contains("--help"))
{
    Console.WriteLine(Options.Usage);
    return 0;
}
Options options;
try { options = Options.Read(args); }
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message}\n\n{Options.Usage}");
    return 2;
}
Modules.Add(typeof(KZ.KZAssetBundleUtils).Assembly, typeof(Picture).Assembly);
LuaLoader.Root = Path.GetDirectoryName(Path.GetFullPath(options.Game.Package!));
RequestRow.Files = PracticeFiles.Offer;
if (options.Screenshot is not null) Picture.Frame = options.Frames ?? int.MaxValue;
try
{
    Game.Start(options.Game);
    if (options.Frames is { } frames) RunStepped(frames);
    else RunTimed();
    Game.End();
    if (options.Screenshot is { } file) WholeFile.Write(file, Picture.Png);
    return 0;
}
catch (Exception e) when (e is PackageException or PlatformNotSupportedException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

// By the clock of the frames and as fast as it goes: every run gives the same pictures.
static void RunStepped(int frames)
{
    while (Time.Frame < frames && !Application.HasQuit) Game.Step(1f / Application.TargetFrameRate);
}

// Every frame has its place on the clock: waking up late once doesn't delay all that follow.
static void RunTimed()
{
    var clock = Stopwatch.StartNew();
    TimeSpan last = default, next = default;
    while (!Application.HasQuit)
    {
        var wait = next - clock.Elapsed;
        if (wait > TimeSpan.Zero) Thread.Sleep(wait);
        var now = clock.Elapsed;
        Game.Step((float)(now - last).TotalSeconds);
        last = now;
        next += TimeSpan.FromSeconds(1.0 / Application.TargetFrameRate);
        if (next < clock.Elapsed) next = clock.Elapsed;
    }
}
