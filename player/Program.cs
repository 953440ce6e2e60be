using System;
using System.IO;
using System.Linq;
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
Album.Folder = options.Photos;
// Only the album uses these frames.
Album.SkipsFrames = options is { Frames: not null, Screenshot: null, MovesPointer: false };
Picture.IsWanted = options.Screenshot is not null;
try
{
    using var folderLock = StateFolder.Lock(options.Game.DataFolder);
    StateFolder.Prepare(options.Game.DataFolder, isOwn: !options.IsDataNamed, options.Fresh);
    Game.Start(options.Game);
    StateFolder.DropContentOfAnotherPackage();
    var installation = Installation.Read(Environment.GetEnvironmentVariable);
    if (!installation.NeedsServices && options.Switches is not null)
        throw new FormatException("--service steers the local services, but the settings name others");
    using var services = installation.NeedsServices ? StartServices(options) : null;
    (services is null ? installation : installation.With(services)).Apply();

    // Any earlier it would delay the first frame: both compile, and the runtime makes one wait for the other.
    Precompiler.Start();
    using var pointer = options.MovesPointer ? new ScreenPointer() : null;
    var missed = new Loop(options.Frames, pointer).Run(options.Orders);
    Game.End();
    if (options.Screenshot is { } file) WholeFile.Write(file, Picture.Png);
    if (missed is not null) Console.Error.WriteLine(missed);
    return missed is null ? 0 : 1;
}
catch (Exception e)
    when (e is PackageException or PlatformNotSupportedException or IOException or UnauthorizedAccessException or FormatException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

// Downloads are throttled when a person watches, or they would be over before their progress bar is seen.
static LocalServices StartServices(Options options)
{
    const int WatchedRate = 400_000;
    var services = LocalServices.Start(Path.ChangeExtension(options.Game.Package!, ".update"));
    var switches = options.Switches ?? new();
    services.Switches = options.Frames is null && switches.Rate == 0 ? switches with { Rate = WatchedRate } : switches;
    return services;
}
