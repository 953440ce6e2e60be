/*
 * Measures an empty frame after 100 requests have come and gone, to show whether finished requests
 * still cost anything. The constructor runs them one after another and disposes the server before
 * the first measured frame.
 */
using System.Text;
using Engine;
using Services;

namespace Bench.engine.web;

public sealed class IdleMeasures : MeasuredGame
{
    public IdleMeasures()
    {
        // Without a Content-Length, the body ends where the connection closes.
        var answer = "HTTP/1.1 200 OK\r\n\r\nhello"u8.ToArray();
        using var server = new ScriptedServer((_, stream, stop) => stream.WriteAsync(answer, stop).AsTask());
        for (var i = 0; i < 100; i++)
        {
            var request = new WebRequest(server.Address, new BufferHandler());
            request.Send();
            while (!request.IsDone) Game.Step(0);
        }
    }

    [Measure("a frame after 100 finished requests", TargetBytes = 0)]
    public void Frame() => Game.Step(1f / 30);
}
