using System;
using System.Net.Sockets;
using System.Threading;
using Services;

if (args is not ["game"])
{
    Console.Error.WriteLine("usage: services game");
    return 2;
}
try
{
    using var server = GameServer.Start();
    Console.WriteLine($"Game server at {server.LoginEndPoint}, chat at {server.ChatEndPoint}. Ctrl+C ends it.");
    Thread.Sleep(Timeout.Infinite);
    return 0;
}
catch (SocketException e)
{
    Console.Error.WriteLine($"The game server can't start: {e.Message}");
    return 1;
}
