using System;
using System.Buffers.Binary;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;

namespace Tests.player;

/// <summary>A virtual X display, so that the player can open a real window.</summary>
sealed partial class VirtualScreen : IDisposable
{
    readonly Process _server;
    readonly string _folder;

    /// <param name="folder">The folder for the file in which the server keeps the screen's pixels.</param>
    public VirtualScreen(string folder, int width, int height)
    {
        _folder = Directory.CreateDirectory(folder).FullName;
        string[] args = ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-fbdir", _folder, "-nolisten", "tcp"];
        _server = Process.Start(new ProcessStartInfo("Xvfb", args) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        _server.BeginErrorReadLine();
        Name = ":" + (_server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("Xvfb doesn't start"));
    }

    /// <summary>The value for the environment variable DISPLAY.</summary>
    public string Name { get; }

    /// <summary>How many colours the screen shows now.</summary>
    public int CountColors()
    {
        // The server's file is an X window dump: a header whose first number is its length and whose 20th that of the colour map.
        byte[] dump = File.ReadAllBytes(Path.Combine(_folder, "Xvfb_screen0"));
        int header = BinaryPrimitives.ReadInt32BigEndian(dump);
        int colorMap = BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(19 * sizeof(int))) * 12;
        return MemoryMarshal.Cast<byte, int>(dump.AsSpan(header + colorMap)).ToArray().Distinct().Count();
    }

    /// <summary>Asks the windows to close, as a desktop's close button does.</summary>
    public void CloseWindows()
    {
        nint display = XOpenDisplay(Name);
        XQueryTree(display, XDefaultRootWindow(display), out _, out _, out nint windows, out int count);
        var message = new ClientMessage
        {
            Type = 33,
            Format = 32,
            Protocol = XInternAtom(display, "WM_PROTOCOLS", 0),
            Request = XInternAtom(display, "WM_DELETE_WINDOW", 0),
        };
        for (int i = 0; i < count; i++)
        {
            message.Window = Marshal.ReadIntPtr(windows, i * nint.Size);
            XSendEvent(display, message.Window, 0, 0, message);
        }
        XCloseDisplay(display);
    }

    public void Dispose()
    {
        _server.Kill();
        _server.WaitForExit();
        _server.Dispose();
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint children, out int count);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagates, nint mask, in ClientMessage message);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    /// <summary>XClientMessageEvent, as long as the union of all events.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    struct ClientMessage
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display, Window, Protocol;
        public int Format;
        public nint Request;
    }
}
