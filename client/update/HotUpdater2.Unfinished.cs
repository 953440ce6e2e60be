using System.Collections.Generic;
using System.IO;
using Nimbo;

namespace KZ;

// A file is replaced some seconds before its record is saved. If the game is killed in between and the update is then withdrawn, the file
// would wrongly pass for the one in the old record or the app package. So an update lists the files that it is about to download in a
// journal, which it deletes when it has finished.
public sealed partial class HotUpdater2
{
    const string UnfinishedFile = "_HU2_UNFINISHED";

    /// <summary>
    /// The journal: the hash that each file was to get, or null when several updates wanted different ones. It is replaced and never
    /// modified, because the comparison's thread reads it.
    /// </summary>
    Dictionary<string, uint?> _unfinished;

    /// <summary>
    /// Clears the hash of each record whose file an unfinished update may have replaced, so that the file is fetched as soon as an index
    /// lists it again. By then the journal may be gone: the next finished update deletes it, whether it lists the file or not.
    /// </summary>
    void DoubtRecords()
    {
        foreach (var package in localClientDB.packagesList)
        foreach (var record in package.nimboFileList ?? [])
        {
            if (record is null) continue;
            record.SetClientPkgName(package.filePackageAlias);
            if (MayHoldOtherContent(record)) record.NimboHash = 0;
        }
    }

    void NoteUnfinished(List<NimboFile> files)
    {
        var noted = new Dictionary<string, uint?>(_unfinished);
        foreach (var file in files) noted[KeyOf(file)] = MayHoldOtherContent(file) ? null : file.NimboHash;
        _unfinished = noted;
        NimboUtil.SerializeObjectToPath(Path.Join(_folder, UnfinishedFile), noted);
    }

    bool MayHoldOtherContent(NimboFile file) =>
        _unfinished.Count > 0 && _unfinished.TryGetValue(KeyOf(file), out uint? hash) && hash != file.NimboHash;

    static string KeyOf(NimboFile file) => $"{file.GetClientPkgName()}/{file.NimBoFilePath}";
}
