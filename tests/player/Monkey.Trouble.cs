using System;
using System.Diagnostics;
using System.IO;
using System.Threading;
using Engine;
using KZ;
using Services;

namespace Tests.player;

// What goes wrong around the game.
sealed partial class Monkey
{
    const string DiskFull = "No space left on device";

    /// <summary>So many frames lie between two troubles, and between two times at which the operator signs the player out, on average.</summary>
    const int Calm = 400, SignedIn = 15_000;

    /// <summary>The client may have hung up by itself.</summary>
    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(1);

    static readonly float[] s_lengths = [0.001f, 1f / 60, 1f / 30, 1f / 30, 1f / 15, 1f / 10, 1f / 3, 1];

    /// <summary>In pixels, of a phone's screen, a desktop's, a pad's and an odd window.</summary>
    static readonly (int Width, int Height)[] s_sizes = [(2436, 1125), (1280, 720), (2048, 1536), (1000, 640), (640, 360), (1900, 500)];

    /// <summary>The last one on which the game server has heard of the game.</summary>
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

    /// <summary>Returns when the client has noticed, so that it does in the same frame of each run.</summary>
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
    /// "Package Copy Failed" follows on the line with the reason, which has to be a full disk. The last is what the login screen's development
    /// client says, which has no server.
    /// </summary>
    static readonly string[] s_expected = [DiskFull, "Package Copy Failed", "SocketErrorException: ConnectionReset", "SubThread finished"];

    static bool IsExpected(string text) => Array.Exists(s_expected, text.Contains);
}
