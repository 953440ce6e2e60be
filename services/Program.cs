/*
 * Starts either the game server alone or all local services, and keeps them up until the process
 * is ended. Wrong arguments or switches give the usage and exit code 2, a failed start gives 1.
 */
using System;
using System.IO;
using System.Net.Sockets;
using System.Threading;
using Engine;
using Services;

try
{
    return args switch
    {
        ["game"] => RunGameServer(),
        ["all", var folder] => RunAll(folder, new()),
        ["all", var folder, var list] => RunAll(folder, Switches.Parse(list)),
        _ => throw new FormatException("expected \"game\" or \"all\""),
    };
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message}\n\nusage: services game\n       services all FOLDER [SWITCH,SWITCH...]");
    return 2;
}
catch (Exception e) when (e is SocketException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"Can't start: {e.Message}");
    return 1;
}

static int RunGameServer()
{
    using var server = GameServer.Start();
    Console.WriteLine($"Game server at {server.LoginEndPoint}, chat at {server.ChatEndPoint}. Ctrl+C ends it.");
    Thread.Sleep(Timeout.Infinite);
    return 0;
}

static int RunAll(string folder, Switches switches)
{
    using var services = LocalServices.Start(folder);
    services.Switches = switches;
    // Without the trim, "content/" would give "content/.pem" inside the folder instead of
    // "content.pem" beside it.
    var certificate = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + ".pem";
    WholeFile.Write(certificate, services.CertificatePem);
    Console.WriteLine($"""
        # Set these where the game is started. A line typed here replaces the switches; Ctrl+C ends the services.
        export VELTRA_UPDATE_SERVICE='{services.UpdateAddresses}'
        export VELTRA_OPERATOR_SERVICE='{services.Address}'
        export VELTRA_UPDATE_CERTIFICATE='{certificate.Replace("'", @"'\''")}'
        """);
    while (Console.ReadLine() is { } list) Console.WriteLine($"# {Switch(services, list)}");
    // Reached when the input ends, as it does without a terminal; the services go on with the last
    // switches.
    Thread.Sleep(Timeout.Infinite);
    return 0;
}

static string Switch(LocalServices services, string list)
{
    try
    {
        // Parse throws before anything is assigned, so a mistyped line leaves the old switches in
        // force. A good one replaces them all, and an empty one clears them.
        services.Switches = Switches.Parse(list);
        return list.Trim() == "" ? "All switches are off." : $"Now: {list}";
    }
    catch (FormatException e) { return e.Message; }
}
