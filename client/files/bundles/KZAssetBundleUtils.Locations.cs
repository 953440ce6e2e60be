using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using OrbFS;
using Veltra.Framework;

namespace KZ;

public static partial class KZAssetBundleUtils
{
    public static string GetPlatBundlePrefix() => PLATFORM_FOLDER;

    public static string GetPlatBundlePath(string name) => PLATFORM_FOLDER + name;

    /// <summary>The path under which the engine reads the plain file of that name.</summary>
    public static string GetAssetBundlePath(string abName) => VFileSystem.GetABReadRealPath(GetPlatBundlePath(abName));

    /// <summary>
    /// The path for an ordinary load; null, with a log line, for a name that leaves the folder. A bundle in the blocks is found by its
    /// file name alone, so the disk isn't searched for its plain file then.
    /// </summary>
    internal static string? PathToLoad(string abName)
    {
        try { return isOpenOneBlocking ? GetPlatBundlePath(abName) : GetAssetBundlePath(abName); }
        catch (ArgumentException) { return null; }
    }

    /// <summary>
    /// A downloaded copy has no fallback, even when it is damaged: the packaged bundle may not match the other downloads.
    /// </summary>
    public static AssetBundle? LoadABFromFile(string bundlePath, bool isPreferFile)
    {
        var copy = HotUpdatedCopy(bundlePath);
        var places = Places(bundlePath, copy, isPreferFile);
        return LoadFirst(copy is null ? places : places.Take(1), bundlePath);
    }

    /// <summary>Tries only the first of the bundle's possible places; null when it has none.</summary>
    public static BundleRequest? LoadABFromFileAsync(string bundlePath) =>
        Places(bundlePath, HotUpdatedCopy(bundlePath), false)
            .Select(static place => AssetBundle.LoadFromFileAsync(place.File, place.Offset))
            .FirstOrDefault();

    /// <summary>
    /// Loads a start-up bundle before the hot update is set up, so any downloaded copy that exists is used. The whole copy is verified
    /// first, because these bundles hold the start screen, without which there is neither update nor repair.
    /// </summary>
    public static AssetBundle? LoadABFromFileBeforeHotupdate(string bundlePath, bool isPreferFile)
    {
        var copy = DownloadPath(OrbFSUtils.FetchFileName(bundlePath));
        var exists = File.Exists(copy) && !DeleteIfDamaged(copy);
        Log.Line(exists ? $"loadab persistent file:{copy}" : $"loadab jar file:{bundlePath}, persistent:{copy}");
        return LoadFirst(Places(bundlePath, exists ? copy : null, isPreferFile), bundlePath);
    }

    /// <summary>Deletes the downloaded manifest if it is damaged. Call it before the update, which then fetches it again.</summary>
    internal static void CheckDownloadedManifest()
    {
        var copy = DownloadPath(MANIFEST_BUNDLE);
        if (File.Exists(copy)) DeleteIfDamaged(copy);
    }

    /// <summary>True when the download is damaged. The update fetches it again once it finds the file missing.</summary>
    static bool DeleteIfDamaged(string copy)
    {
        if (AssetBundle.FindDamage(copy, AB_SHUFFLE_BYTE) is not { } damage) return false;
        Log.Error($"{copy} is damaged and gets deleted: {damage}");
        try { Disk.Current.Delete(copy); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Error($"{copy} can't be deleted: {e.Message}"); }
        return true;
    }

    /// <summary>Where the bundle may lie, the best place first: the downloaded copy, the plain file, the packed block.</summary>
    static IEnumerable<(string File, long Offset)> Places(string bundlePath, string? copy, bool isPreferFile)
    {
        if (copy is not null) yield return (copy, AB_SHUFFLE_BYTE);
        if (isPreferFile || !isOpenOneBlocking) yield return (bundlePath, AB_SHUFFLE_BYTE);
        if (s_state.s_ABInteralReader is not { } blocks) yield break;
        var entry = blocks.GetFileIndex(OrbFSUtils.FetchFileName(bundlePath), out var isFound);
        if (isFound) yield return (GetAssetBundlePath(blocks.GetIndexNodeName(entry)), (long)entry.FsOffset + AB_SHUFFLE_BYTE);
    }

    /// <summary>The first bundle that loads. The engine logs each file that it can't read, with the reason.</summary>
    static AssetBundle? LoadFirst(IEnumerable<(string File, long Offset)> places, string bundlePath)
    {
        foreach (var (file, offset) in places)
        {
            var bundle = AssetBundle.LoadFromFile(file, offset);
            if (bundle != null) return bundle;
            if (file == bundlePath) Log.Line($"can't load bundle, try load from block {bundlePath}");
        }
        return null;
    }

    /// <summary>The path of the file that the hot update has downloaded in place of this one; null if there is none on disk.</summary>
    static string? HotUpdatedCopy(string bundlePath)
    {
        if (!openHotUpdateAB) return null;
        var name = OrbFSUtils.FetchFileName(bundlePath);
        if (HotUpdater2.GetLazyInstance?.HasDownloaded(name) != true) return null;
        var copy = DownloadPath(name);
        return File.Exists(copy) ? copy : null;
    }

    static string? DownloadPath(string relative) => OutsideName.PathIn(Path.Join(Application.PersistentPath, AB_PERSISTENT_PATH), relative);
}
