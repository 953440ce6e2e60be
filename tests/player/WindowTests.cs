/*
 * Runs the player as a process of its own on a virtual screen, steers it by command-line orders
 * and judges it by what it shows. The test waits for a line of output that marks the end of the
 * orders, counts the colours on the screen, closes the window and checks the exit code, and then
 * looks at the photo of each station.
 */
using System;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using SkiaSharp;
using Xunit;

namespace Tests.player;

/// <summary>The program in a real window, played with the pointer of its screen.</summary>
public sealed class WindowTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>A screenshot with fewer colours is treated as empty: it shows only a curtain, or a window that was never drawn.</summary>
    const int FewColors = 1000;

    [Fact]
    public async Task A_new_player_gets_from_the_splash_onto_the_road()
    {
        string[] orders =
        [
            "--press", "Ok", "--press", "SignIn", "--press", "Enter",
            "--press", "Skirmish", "--press", "Toads", "--autoplay", "--press", "Take", "--press", "Back",
            "--travel", "fight",
        ];
        string[] stations =
        [
            "KZBoot", "Ok", "SignIn", "Enter", "Skirmish", "battle at Arena 0", "Take", "LakeRoad 1", "UIBalanceBattle Card",
        ];
        using var folder = new TemporaryFolder();
        using var screen = new VirtualScreen(folder["screen"], 320, 180);
        using var player = PlayerTests.Start(
            [
                "--package", sample.File, "--data", folder["data"], "--size", "320x180", "--frames", "30000",
                "--pointer", "--photos", folder["photos"], .. orders,
            ],
            ("DISPLAY", screen.Name), ("SDL_VIDEO_DRIVER", "x11"), ("VELTRA_SAMPLES", "1"), ("LP_NUM_THREADS", "0"));
        try
        {
            // Errors are read alongside the output, because a full error pipe would block the
            // player.
            var errors = player.StandardError.ReadToEndAsync();
            string? line;
            // The loop also ends on null, when the player quits early; the checks below then fail
            // instead of the test hanging.
            do line = await player.StandardOutput.ReadLineAsync();
            while (line is not (null or "Journey goes on"));
            // The colours must be counted while the window is still open.
            int colors = screen.CountColors();
            screen.CloseWindows();
            await player.StandardOutput.ReadToEndAsync();
            Assert.Equal(Road.UsualWarning, (await errors).Trim());
            await player.WaitForExitAsync();
            Assert.Equal(0, player.ExitCode);
            Assert.InRange(colors, FewColors, int.MaxValue);
        }
        finally
        {
            player.Kill();
        }
        // A photo's name is a prefix, a space and the station. Splitting into two parts at most
        // keeps spaces in the station: "7 LakeRoad 1" gives "LakeRoad 1".
        var photos = Directory.GetFiles(folder["photos"])
            .ToDictionary(static file => Path.GetFileNameWithoutExtension(file).Split(' ', 2)[1]);
        foreach (string station in stations)
        {
            using var picture = SKBitmap.Decode(photos[station]);
            Assert.True(picture.Pixels.Distinct().Count() > FewColors, $"{station} shows nothing");
        }
    }
}
