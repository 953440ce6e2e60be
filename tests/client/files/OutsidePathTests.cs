/*
 * Runs the operations in s_operations with names such as "../secret" and checks that nothing
 * outside an operation's folder is read, returned as a path or changed. For each pattern, Try
 * starts a game, lays secrets around the folder, swaps in a WatchedDisk and calls the operation
 * through Outcome, which turns a result or an exception into one comparable value. Names in
 * s_leaving must also bring the refusal stated in the table and one logged error with the name,
 * unless the operation's MustRefuse is false. Names in s_odd need only do no harm.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using KZ;
using OrbFS;
using Veltra.Core.FileSystem;
using Veltra.Framework;
using Xunit;

namespace Tests;

/// <summary>Calls every operation that joins a given name to its folder with names that lead out of it.</summary>
public class OutsidePathTests
{
    const string Saves = "dev/1000000001", Outer = "OuterPackage", Save = ".vesperlite", Secret = "\"the secret\"";

    /// <summary>
    /// Stands for an exception among the results. As an object of its own it equals nothing that an
    /// operation returns.
    /// </summary>
    static readonly object s_raised = new();

    // {0} is the name of the operation's folder, {1} the full path of the folder around it.
    static readonly string[] s_leaving =
        ["../secret", "/../secret", "a/../../secret", "./..//secret", "../{0}2/secret", @"..\secret", "../secret\0"];

    // These need not be refused: joined as text they stay inside, or name the folder itself.
    static readonly string[] s_odd = ["{1}/secret", "/{1}/secret", ".", "a/..", "..", "../{0}"];

    /// <summary>
    /// The second argument is what Outcome must give for a refused name: false, null, an empty
    /// string, or s_raised if the operation has to throw. An action wrapped in Done gives null when
    /// it returns normally.
    /// </summary>
    static readonly Dictionary<string, Operation> s_operations = new()
    {
        ["save a record"] = new(Saves, false, name => new KZLocalId().Save(name), Save),
        ["save bytes"] = new(Saves, false, name => KZSerializeManager.Serialize(new byte[1], name), Save),
        ["load a record"] = new(Saves, null, KZSerializeManager.Deserialize<string>, Save),
        ["load bytes"] = new(Saves, null, KZSerializeManager.Deserialize, Save),
        ["delete a save"] = new(Saves, null, Done(KZSerializeManager.DeleteFile), Save),

        ["read a text"] = new("", "", Utils.ReadTextFile),
        ["write a text"] = new("", s_raised, Done(name => Utils.WriteTextFile(name, "x"))),
        ["write lines"] = new("", s_raised, Done(name => Utils.WriteTextFile(name, ["x"]))),
        ["write a battle log"] = new("", s_raised, Done(name => Utils.WriteBattleErrorLog(name, ["x"]))),
        ["upload a battle log"] = new("", null, Done(name => Utils.UploadBattleErrorLog(name, "7"))),
        ["place a shared picture"] = new("", "", Utils.GetShareImagePath),

        ["ask for anything"] = new(Outer, false, name => VFileSystem.Exists(name)),
        ["ask for a file"] = new(Outer, false, name => VFileSystem.ExistsFile(name)),
        ["ask for a folder"] = new(Outer, false, name => VFileSystem.ExistsDirectory(name)),
        ["open to read"] = new(Outer, null, name => VFileSystem.OpenFile(name, FileMode.Open, FileAccess.Read)),
        ["open to write"] = new(Outer, s_raised, name => VFileSystem.OpenFile(name, FileMode.Append, FileAccess.Write)),
        ["read all bytes"] = new(Outer, s_raised, VFileSystem.ReadAllBytes),
        ["read all text"] = new(Outer, s_raised, name => VFileSystem.ReadAllText(name, Encoding.UTF8)),
        ["read all lines"] = new(Outer, s_raised, name => string.Concat(VFileSystem.ReadAllLines(name, Encoding.UTF8))),
        ["place a bundle"] = new(Outer, s_raised, VFileSystem.GetABReadRealPath),
        ["make a folder"] = new(Outer, s_raised, Done(VFileSystem.CreateDirectory)),
        ["make a file's folder"] = new(Outer, s_raised, Done(name => VFileSystem.CreateParentDirectory(name + "/file"))),
        ["copy an entry out"] = new(Outer, s_raised, Done(OuterPackage.CopyFromInternal)),

        ["copy the store out"] = new(OrbFSConst.ORBFS_DEVICE_PATH, null, _ => OrbFSReader.GetInstance.InitCopy()) { MustRefuse = false },
        ["load a downloaded bundle"] = new(KZAssetBundleUtils.AB_PERSISTENT_PATH, null, LoadDownloaded) { MustRefuse = false },
    };

    public static TheoryData<string> Operations => [.. s_operations.Keys];

    [Theory]
    [MemberData(nameof(Operations))]
    public void Nothing_outside_its_folder_is_read_or_changed(string operation) =>
        Assert.All(s_leaving.Concat(s_odd), pattern => Try(s_operations[operation], pattern));

    static void Try(Operation operation, string pattern)
    {
        // The package gets entries of nearly the same name, so an operation that looks there has
        // something to find. The null character is taken out of the entry's name.
        string entry = string.Format(pattern, Path.GetFileName(operation.Folder), "").Replace("\0", "");
        using var run = ZippedGame.Launched(ZippedGame.Text(entry, "packaged"), ZippedGame.Text("ORBFS/" + entry, "stored"));
        // With a separator at the end, GetDirectoryName would return the folder itself instead of
        // the one around it.
        string folder = Path.TrimEndingDirectorySeparator(Path.Join(Application.PersistentPath, operation.Folder));
        string around = Path.GetDirectoryName(folder)!;
        string name = string.Format(pattern, Path.GetFileName(folder), around);
        Directory.CreateDirectory(folder + "/a");
        // For OuterPackage these are the targets of "../secret" and "../OuterPackage2/secret", the
        // second in a neighbour whose path begins like the folder's.
        foreach (string place in new[] { around, folder + "2" }) WholeFile.Write($"{place}/secret{operation.Ending}", Secret);
        // Set only now, so that the preparation above isn't among the recorded changes.
        var disk = new WatchedDisk();
        Disk.Current = disk;

        object? result = Outcome(() => operation.Run(name));

        Assert.DoesNotContain("the secret", result as string ?? "");
        Assert.All(disk.Changed, AssertInside);
        // A returned path may point into the package; otherwise it has to lie inside the folder.
        if (result is string given && Path.IsPathRooted(given) && !given.StartsWith(run.Package, StringComparison.Ordinal))
            AssertInside(given);
        if (!operation.MustRefuse || !s_leaving.Contains(pattern)) return;
        Assert.Equal(operation.Refusal, result);
        Assert.Contains(name, Assert.Single(run.Errors), StringComparison.Ordinal);

        // The slash on both sides lets the folder itself pass but not "OuterPackage2", and
        // GetFullPath resolves ".." before the comparison.
        void AssertInside(string path) => Assert.StartsWith(folder + "/", Path.GetFullPath(path) + "/");
    }

    /// <summary>The result, with bytes and streams as their text.</summary>
    static object? Outcome(Func<object?> run)
    {
        try
        {
            object? result = run();
            using var stream = result as Stream;
            if (result is byte[] bytes) return Encoding.UTF8.GetString(bytes);
            // The text is read before the stream is disposed; a stream that was opened only for
            // writing is returned as it is.
            return stream is { CanRead: true } ? new StreamReader(stream).ReadToEnd() : result;
        }
        catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException)
        {
            // Exceptions of other types aren't caught above, so they fail the test instead of
            // counting as a refusal.
            return s_raised;
        }
    }

    /// <summary>Loads a bundle and returns the downloaded file that was chosen for it, if any.</summary>
    static string? LoadDownloaded(string name)
    {
        const string Choice = "loadab persistent file:";
        string? chosen = null;
        // The chosen file is taken from the log, as the text after the prefix. The listener is
        // removed even if the load throws, or it would go on hearing the cases that follow.
        Log.Received += Listen;
        try { KZAssetBundleUtils.LoadABFromFileBeforeHotupdate(name, false); }
        finally { Log.Received -= Listen; }
        return chosen;

        void Listen(string text, string stack, LogKind kind) =>
            chosen = text.StartsWith(Choice, StringComparison.Ordinal) ? text[Choice.Length..] : chosen;
    }

    static Func<string, object?> Done(Action<string> action) => name =>
    {
        action(name);
        return null;
    };

    /// <param name="Folder">The operation's folder, below the persistent one.</param>
    /// <param name="Ending">What the operation adds to the name.</param>
    sealed record Operation(string Folder, object? Refusal, Func<string, object?> Run, string Ending = "")
    {
        /// <summary>False for an operation that only uses the last part of a path.</summary>
        public bool MustRefuse { get; init; } = true;
    }

    /// <summary>Records the paths that are changed, also if the operation undoes its change before it returns.</summary>
    sealed class WatchedDisk : Disk
    {
        public List<string> Changed { get; } = [];

        public override FileStream Open(string path, FileMode mode, FileAccess access = FileAccess.Write) =>
            base.Open(Seen(path), mode, access);
        public override void Move(string from, string to) => base.Move(Seen(from), Seen(to));
        public override void Delete(string path) => base.Delete(Seen(path));
        public override void CreateFolder(string path) => base.CreateFolder(Seen(path));
        public override void DeleteFolder(string path) => base.DeleteFolder(Seen(path));

        /// <summary>
        /// The path is noted before the base method acts, so an attempt that fails is recorded too,
        /// and so is an open for reading.
        /// </summary>
        string Seen(string path)
        {
            Changed.Add(path);
            return path;
        }
    }
}
