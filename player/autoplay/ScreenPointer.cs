using System;
using System.Diagnostics;
using System.Globalization;
using Engine;

namespace Player;

/// <summary>
/// Operates the real pointer of an X11 screen with the program xdotool, so that the events come in through the window. The window must lie
/// in the screen's upper left corner, as it does on a virtual screen of the same size.
/// </summary>
sealed class ScreenPointer : IDisposable
{
    readonly Process _tool = Process.Start(new ProcessStartInfo("xdotool", ["-"]) { RedirectStandardInput = true })!;

    /// <summary>Moves to where the event is, and presses or releases the left button if it says so.</summary>
    public void Do(in InputRecord record)
    {
        int x = (int)record.Position.x;
        int y = Screen.Height - 1 - (int)record.Position.y;
        string button = record.Kind switch
        {
            InputKind.Press => " mousedown 1",
            InputKind.Release => " mouseup 1",
            _ => "",
        };
        _tool.StandardInput.WriteLine(string.Create(CultureInfo.InvariantCulture, $"mousemove {x} {y}{button}"));
        _tool.StandardInput.Flush();
    }

    public void Dispose()
    {
        _tool.StandardInput.Close();
        _tool.WaitForExit();
        _tool.Dispose();
    }
}
