/*
 * Checks what the application exchanges with the system around it: addresses to open, the
 * clipboard and the id of the device. Each test runs in a TestGame of its own, and the address
 * test puts a recording function in place of the system's opener. A refused address must show in
 * three ways: a false result, nothing passed on and a warning in the log.
 */
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests.engine.app;

public class ApplicationTests
{
    /// <summary>The address asked for, and the one that the system gets; null if it is refused.</summary>
    [Theory]
    [InlineData("https://example.com/a?b=c&d=%20e", "https://example.com/a?b=c&d=%20e")]
    [InlineData(" http://example.com ", "http://example.com")]
    [InlineData("HTTP://example.com/two words;\"", "http://example.com/two%20words;%22")]
    [InlineData("store://details?id=com.example.game", "store://details?id=com.example.game")]
    [InlineData("other://details", null)]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("/etc/passwd", null)]
    [InlineData("//host/share", null)]
    [InlineData("javascript:alert(1)", null)]
    [InlineData("www.example.com", null)]
    [InlineData("https://", null)]
    [InlineData("--help", null)]
    [InlineData("", null)]
    public void OnlyKnownSchemesAreOpened(string address, string? opened)
    {
        using var game = new TestGame();
        List<string> reached = [];
        // Records what would reach the system, so the test can compare the exact text: trimmed,
        // with a lower-case scheme and with spaces and quotes escaped, while an existing %20 stays
        // as it is.
        Application.AddressOpener = text =>
        {
            reached.Add(text);
            return true;
        };
        // Adding "file" has no effect on the outcome: file addresses are expected to be refused
        // even when the scheme is listed.
        Application.LinkSchemes.UnionWith(["store", "file"]);
        Assert.Equal(opened is not null, Application.OpenAddress(address));
        Assert.Equal(opened is null ? [] : [opened], reached);
        Assert.Equal(opened is null, game.Log.Exists(line => line.Kind == LogKind.Warning));
    }

    [Fact]
    public void AnAddressThatNobodyOpensIsReported()
    {
        using var game = new TestGame();
        // The scheme is allowed and no opener is set here, so the false result comes from the
        // attempt to open it. This relies on a machine where no program handles the scheme.
        Application.LinkSchemes.Add("nobody-opens-this");
        Assert.False(Application.OpenAddress("nobody-opens-this://now"));
    }

    [Theory]
    [InlineData(Display.None)]
    [InlineData(Display.OffScreen)]
    public void TheClipboardKeepsText(Display display)
    {
        using var game = new TestGame(options => options with { Display = display });
        Assert.Equal("", Application.Clipboard);
        Application.Clipboard = "灯 für 5";
        Assert.Equal("灯 für 5", Application.Clipboard);
    }

    [Fact]
    public void TheDeviceKeepsItsIdBetweenRuns()
    {
        using var folder = new TemporaryFolder();
        // Runs a whole game and ends it before returning, so the second id can only match through
        // what the first run left in the shared data folder.
        string Read()
        {
            using var game = new TestGame(options => options with { DataFolder = folder.Path });
            return SystemInfo.DeviceId;
        }
        var id = Read();
        Assert.Equal((36, id), (id.Length, Read()));
    }
}
