/*
 * Runs the test program again as a process of its own, because the SDL drivers are chosen by
 * environment variables, and compares the line it prints. A sound of one second must end after 1.0
 * s whether the device works, hangs or can't be opened.
 */
using System;
using System.Diagnostics;
using System.IO;
using System.Threading.Tasks;
using Xunit;

namespace Tests.engine.sound;

public class DeviceTests
{
    /// <summary>In the last case the device can't be opened.</summary>
    [Theory]
    [InlineData("dummy", "", true, "")]
    [InlineData("dummy", "stuck", false, "asks for nothing")]
    [InlineData("disk", "", false, "No sound device can be opened")]
    public async Task ASoundEndsWhateverTheDeviceDoes(string driver, string fault, bool isOpen, string told)
    {
        using var folder = new TemporaryFolder();
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Tests.dll"), "sound", folder["data"], fault])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment =
            {
                ["SDL_VIDEO_DRIVER"] = "offscreen",
                ["SDL_AUDIO_DRIVER"] = driver,
                ["SDL_AUDIO_DISK_OUTPUT_FILE"] = folder["no/such/folder"],
            },
        };
        using var player = Process.Start(start)!;
        // Starts before the output is awaited, so a full error pipe can't block the player.
        var error = player.StandardError.ReadToEndAsync();
        var output = await player.StandardOutput.ReadToEndAsync();
        await player.WaitForExitAsync();
        Assert.Equal(0, player.ExitCode);
        Assert.Equal($"device {isOpen}, under way True, back False, ended True after 1.0", output);
        Assert.Contains(told, await error);
        // Any text contains the empty string, so silence needs this check of its own.
        if (told == "") Assert.Empty(await error);
    }
}
