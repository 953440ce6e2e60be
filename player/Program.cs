using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net.Sockets;
using System.Threading;
using Engine;
using OrbFS;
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
    DropOlderScripts();
    using var server = StartGameServer();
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

// Scripts run from a copy in the persistent folder. A package that was made after it brings new ones, also under the same build number.
static void DropOlderScripts()
{
    var index = new FileInfo(Path.Join(Application.PersistentPath, OrbFSConst.ORBFS_DEVICE_PATH, OrbFSConst.ORBFS_DEVICE_DB_NAME));
    if (index.Exists && index.LastWriteTimeUtc < File.GetLastWriteTimeUtc(Application.PackagePath)) OrbFSReader.GetInstance.ClearOrbFSDB();
}

static GameServer? StartGameServer()
{
    try { return GameServer.Start(); }
    catch (SocketException e)
    {
        Log.Line($"No game server is started, that of another copy of the game will do: {e.Message}");
        return null;
    }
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
