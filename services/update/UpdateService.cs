/*
 * Answers a client's request for a document or a file. Answer first applies the switches that hit
 * the whole service, silence and refusal, and then lets Route choose by the path. Documents are
 * built and files looked up afresh for each request.
 */
using System;
using System.IO;
using System.Text.Json;
using System.Threading;
using System.Threading.Tasks;

namespace Services;

/// <summary>Tells the client what there is to fetch, and hands it out. This file: which request gets what.</summary>
sealed partial class UpdateService(string folder, LocalServices services)
{
    /// <summary>
    /// Route's literal file names repeat this code in lower case, so both have to change together.
    /// </summary>
    const string InternalCode = "TWGP_b210628tw_ANDROID", IndexName = "Index/main.json";
    const string WebPage = "<!DOCTYPE html><html><body><h1>Sign in to use this network</h1></body></html>";

    /// <param name="side">Which of the two base addresses was asked.</param>
    /// <param name="name">The path below it.</param>
    public async Task Answer(Exchange exchange, string side, string name, SwitchesInForce switches)
    {
        // Ends only when Stop is cancelled, and then by an exception outside the try, so no answer
        // is sent.
        if (switches.Are.Silent) await Task.Delay(Timeout.Infinite, exchange.Stop);
        try
        {
            await (switches.Are.AllDown || (switches.Are.ADown && side == "a")
                ? exchange.Answer(503)
                : Route(exchange, side, name, switches));
        }
        catch (Exception e)
            when (exchange.Status == 0 && e is IOException or UnauthorizedAccessException or JsonException or InvalidOperationException)
        {
            // Only while Status is 0: once a head is out, a second one would land in its body.
            await exchange.Answer(500, e.Message, "text/plain");
        }
    }

    /// <summary>
    /// Split stops at the first '/': "Files/a/b.bin" gives "Files" and "a/b.bin". IndexName has a
    /// slash itself and is compared whole. With Nothing on, a file in Packaged wins over its
    /// namesake in Files.
    /// </summary>
    Task Route(Exchange exchange, string side, string name, SwitchesInForce switches) => name.Split('/', 2) switch
    {
        ["twgp_b210628tw_android.txt" or "white_twgp_b210628tw_android.txt"] => exchange.Answer(200, VersionDocument(switches.Are)),
        ["twgp_b210628tw_android_v01.txt" or "white_twgp_b210628tw_android_v01.txt"] =>
            exchange.Answer(200, ServerDocument(switches.Are, side)),
        _ when name == IndexName => switches.Strikes("bad-index", switches.Are.BadIndex)
            ? exchange.Answer(200, WebPage, "text/html")
            : exchange.Answer(200, IndexDocument(switches.Are)),
        ["Files", var file] =>
            SendFile(exchange, (switches.Are.Nothing ? Find("Packaged", file) : null) ?? Find("Files", file), file, switches),
        ["Pictures", var file] => SendFile(exchange, Find("Pictures", file), file, switches),
        ["wishes.json"] => SendFile(exchange, Find("", name), name, switches),
        _ => exchange.Answer(404),
    };
}
