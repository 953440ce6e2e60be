using System;
using System.IO;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>
/// The start screen's hidden commands, each with an access code: how often the four corners are tapped. Also the marker file that makes
/// the next run ask the update service for its white-list documents.
/// </summary>
public static class KZCheat
{
    public const string CHEAT_FILE_NAME = "_WHITE", CHEAT_FILE_CONTENT = "WHITE_";

    static bool b_isInitedWhiteEnv, b_isWhiteEnv;

    static KZCheat() => Game.Ended += static () => b_isInitedWhiteEnv = b_isWhiteEnv = false;

    /// <summary>The access codes by command; null switches a command off. They must never be logged.</summary>
    static int[]?[] _cmds => [Deployment.Current.OverlayCode, Deployment.Current.WhiteListCode];

    /// <summary>Runs the command whose access code equals the four tap counts. False when there is none.</summary>
    public static bool TryCheatCmd(int lefttop, int righttop, int leftbottom, int rightbottom)
    {
        int[] taps = [lefttop, righttop, leftbottom, rightbottom];
        int command = Array.FindIndex(_cmds, code => code is not null && code.SequenceEqual(taps));
        if (command == 0) KeepOverlays();
        else if (command == 1) _SwitchInternalCode();
        return command >= 0;
    }

    /// <summary>Whether this run uses the white-list documents. Consumes the marker file on the first call of a run.</summary>
    public static bool HasWhiteEnv()
    {
        if (b_isInitedWhiteEnv) return b_isWhiteEnv;
        b_isInitedWhiteEnv = true;
        WithMarker(static path =>
        {
            if (!File.Exists(path) || File.ReadAllText(path) != CHEAT_FILE_CONTENT) return;
            b_isWhiteEnv = true;
            WJUtils.SafeDeleteFile(path);
        });
        return b_isWhiteEnv;
    }

    public static void WriteWhiteEnv() => WithMarker(static path =>
    {
        if (!File.Exists(path)) WholeFile.Write(path, CHEAT_FILE_CONTENT);
    });

    public static void ClearFiles() => WithMarker(static path => WJUtils.SafeDeleteFile(path));

    /// <summary>Keeps the frame-rate counter and the log viewer in a release build.</summary>
    static void KeepOverlays()
    {
        Log.Line("_CheatCmd --- KZPluginObjectMgr.instance.IsEnableInRelease");
        if (KZPluginObjectMgr.instance != null) KZPluginObjectMgr.instance.IsEnableInRelease = true;
    }

    static void _SwitchInternalCode()
    {
        Log.Line("_CheatCmd --- _SwitchInternalCode");
        if (KZNetWorkContext.IsEnableForceLogin) WriteWhiteEnv();
    }

    /// <summary>Logs a failure of the disk, which must not stop the game.</summary>
    static void WithMarker(Action<string> action)
    {
        string path = WJUtils.GetPersistentDataPath(CHEAT_FILE_NAME);
        try
        {
            action(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The white-list marker: {e.Message}");
        }
    }
}
