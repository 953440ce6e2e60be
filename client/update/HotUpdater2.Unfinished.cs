using System.Collections.Generic;
using System.IO;
using Nimbo;

namespace KZ;

// A file is replaced some seconds before its record is saved. If the game is killed in between and the update is then withdrawn, the old record
// or the app package would vouch for a file that is no longer theirs. So an update notes what it is about to fetch, until it has finished.
public sealed partial class HotUpdater2
{
    const string UnfinishedFile = "_HU2_UNFINISHED";

    /// <summary>The hash that each file was to get; none when several updates wanted different ones. Replaced and never changed: the comparison reads it.</summary>
    Dictionary<string, uint?> _unfinished;

    void NoteUnfinished(List<NimboFile> files)
    {
        var noted = new Dictionary<string, uint?>(_unfinished);
        foreach (var file in files) noted[KeyOf(file)] = MayHoldOtherContent(file) ? null : file.NimboHash;
        NimboUtil.SerializeObjectToPath(Path.Join(_folder, UnfinishedFile), _unfinished = noted);
    }

    bool MayHoldOtherContent(NimboFile file) => _unfinished.Count > 0 && _unfinished.TryGetValue(KeyOf(file), out uint? hash) && hash != file.NimboHash;

    static string KeyOf(NimboFile file) => $"{file.GetClientPkgName()}/{file.NimBoFilePath}";
}
