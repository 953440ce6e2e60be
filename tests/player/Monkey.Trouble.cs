using System;
using System.Diagnostics;
using System.IO;
using System.Threading;
using Engine;
using KZ;
using Services;

namespace Tests.player;

// The troubles of the device, the network and the operator.
sealed partial class Monkey
{
    const string DiskFull = "No space left on device";

    /// <summary>The average number of frames between two troubles, and between two times that the operator signs the player out.</summary>
    const int Calm = 400, SignedIn = 15_000;

    /// <summary>How long to wait for the client to notice a lost connection. It may have closed it itself and log nothing.</summary>
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(1);

    static readonly float[] s_lengths = [0.001f, 1f / 60, 1f / 30, 1f / 30, 1f / 15, 1f / 10, 1f / 3, 1];

    /// <summary>Sizes in pixels: a phone, a desktop, a tablet and odd windows.</summary>
    static readonly (int Width, int Height)[] s_sizes = [(2436, 1125), (1280, 720), (2048, 1536), (1000, 640), (640, 360), (1900, 500)];

    /// <summary>The connection on which the game server got the latest message.</summary>
    volatile Link? _link;

    float _length = TestGame.Frame;
    int _diskFullUntil;

    float NextLength()
    {
        if (_chance.Next(50) == 0) _length = s_lengths[_chance.Next(s_lengths.Length)];
        return _length;
    }

    void MakeTrouble()
    {
        if (Frame == _diskFullUntil) Disk.Current = new();
        if (_chance.Next(SignedIn) == 0 && Road.IsUp)
        {
            Note("signed out");
            TWSDKAgent.GetInstance()!.Logout();
        }
        if (_chance.Next(Calm) > 0) return;
        int trouble = _chance.Next(6);
        Note($"trouble {trouble}");
        switch (trouble)
        {
            case 0:
                var (width, height) = s_sizes[_chance.Next(s_sizes.Length)];
                Screen.Resize(width, height);
                break;
            case 1:
                Input.Push(new(InputKind.FocusLost));
                break;
            case 2:
                Input.Push(new(InputKind.FocusGained));
                break;
            case 3:
                Application.Pause(true);
                Application.Pause(false);
                break;
            case 4:
                DropLine();
                break;
            case 5:
                Disk.Current = new InterceptedDisk(static (change, _) =>
                {
                    if (change == DiskChange.HalfWrite) throw new IOException(DiskFull);
                });
                _diskFullUntil = Frame + _chance.Next(300);
                break;
        }
    }

    /// <summary>
    /// Cuts the connection to the game server and waits until the client has noticed, so that runs with the same seed stay the same.
    /// </summary>
    void DropLine()
    {
        if (_link is not { } link) return;
        _link = null;
        var log = _road.Game.Log;
        int lines = log.Count;
        link.Reset();
        for (var waiting = Stopwatch.StartNew(); log.Count == lines && waiting.Elapsed < s_patience; Thread.Yield()) _road.Game.Step(1, 0);
    }

    /// <summary>
    /// Errors that the troubles cause. "Package Copy Failed" follows the line with the reason, which has to be the full disk. The last one
    /// comes from the login screen's development client, which has no server.
    /// </summary>
    static readonly string[] s_expected = [DiskFull, "Package Copy Failed", "SocketErrorException: ConnectionReset", "SubThread finished"];

    static bool IsExpected(string text) => Array.Exists(s_expected, text.Contains);
}
