using System;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using OrbFS;

namespace Player;

/// <summary>The folder that plays the phone's storage for this game.</summary>
static class StateFolder
{
    const string Mark = ".game-state", LockFile = ".game-lock";

    /// <summary>In the persistent folder: the length and time of the package that the files there belong to.</summary>
    const string PackageNote = "_HU2_PACKAGE";

    static readonly string[] s_parts = ["files", "cache"];

    /// <summary>
    /// Keeps other players out of the folder until the result is disposed. The lock is the system's, on an open file, so it ends
    /// with the process however that ends. The file itself stays: deleting it would let two players lock different files.
    /// </summary>
    public static FileStream Lock(string folder)
    {
        Directory.CreateDirectory(folder);
        try { return new(Path.Join(folder, LockFile), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException e) when (IsSharingViolation(e))
        {
            throw new IOException($"Another player is running on {folder}. End it, or name another folder with --data");
        }
    }

    /// <summary>
    /// Before the game starts. The command line may name any folder, so only what the game has made there itself is ever deleted.
    /// </summary>
    /// <param name="isOwn">True for the default folder, which belongs to the game whatever is in it.</param>
    public static void Prepare(string folder, bool isOwn, bool fresh)
    {
        var mark = Path.Join(folder, Mark);
        string[] found = [.. s_parts.Select(part => Path.Join(folder, part)).Where(Path.Exists)];
        if (!File.Exists(mark) && (isOwn || found is []))
            WholeFile.Write(mark, "The game keeps its state in the folders files and cache. --fresh deletes them.\n");
        if (!fresh) return;
        if (!File.Exists(mark))
            throw new IOException(
                $"--fresh leaves {found[0]} alone: the game hasn't made it. Delete it yourself, or name another folder with --data");
        foreach (var part in found) Disk.Current.DeleteFolder(part);
    }

    /// <summary>
    /// Drops the files that were copied out of another package or downloaded on top of it, as an upgrade would. The game doesn't
    /// notice a repacked package by itself while the build number stays the same.
    /// </summary>
    public static void DropContentOfAnotherPackage()
    {
        // Opened, because a link has its own length and time.
        using var package = File.OpenHandle(Application.PackagePath);
        var present = $"{RandomAccess.GetLength(package)} {File.GetLastWriteTimeUtc(package):O}";
        var note = Path.Join(Application.PersistentPath, PackageNote);
        if (File.Exists(note) && File.ReadAllText(note) == present) return;
        // Without a record the game has downloaded nothing yet. Files of these names are then somebody else's: --data can name any folder.
        if (Directory.EnumerateFiles(Application.PersistentPath, "_HU2_*").Any()) HotUpdater2.ClearAllDownloadFile();
        OrbFSReader.GetInstance.ClearOrbFSDB();
        // Last, so that a start that is killed before is repeated by the next one.
        try { WholeFile.Write(note, present); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // On a full disk the game still starts, and says what it lacks.
            Log.Warning($"{note}: {e.Message}. The next start drops the package's files again");
        }
    }

    /// <summary>The runtime passes the system's code on: EWOULDBLOCK on Linux and on macOS, ERROR_SHARING_VIOLATION on Windows.</summary>
    static bool IsSharingViolation(IOException e) => e.HResult is 11 or 35 or unchecked((int)0x80070020);
}
