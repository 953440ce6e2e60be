using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Veltra.Framework;

namespace KZ;

/// <summary>Opens the sound packages of the app package and of the hot update, so that their banks can be loaded.</summary>
public static class WwiseSoundFilePackageMgr
{
    const string InitPackage = "Init.pck", Suffix = ".pck";

    static bool IsPhone => Application.Platform is Platform.Phone or Platform.ApplePhone;

    /// <summary>
    /// Packages go by file name; where the hot update has a copy, the engine opens that one. An updated init package is loaded
    /// over the old one, which stays if the update is broken.
    /// </summary>
    public static void ReloadFilePackages()
    {
        if (!IsPhone) return;
        Log.Line("Reload all wwise sound file package.");
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        LoadInnerPackage(names);
        LoadOuterPackage(names);
        foreach (var name in names)
        {
            Log.Line($"Load wwise file package <{name}>:");
            var result = SoundEngine.LoadPackage(name, out _);
            if (result != SoundResult.Success) Log.Error($"WwiseEngine: AkFilePackage bank {name} loading failed with result {result}");
        }
        if (!names.Contains(InitPackage)) return;
        Log.Line("Reload wwise init.bank after hot update");
        SoundEngine.LoadInitBank();
    }

    /// <summary>The engine loads the init package before the first scene; this logs it if that has failed.</summary>
    internal static void ReportInitPackage()
    {
        if (IsPhone && SoundEngine.InitResult is not (SoundResult.Success or SoundResult.Off))
            Log.Error($"WwiseEngine: AkFilePackage: bank {InitPackage} loading failed with result {SoundEngine.InitResult}");
    }

    static void LoadInnerPackage(HashSet<string> names)
    {
        using var package = AppPackage.Open();
        foreach (var entry in AppPackage.Files(package))
        {
            if (!entry.FullName.EndsWith(Suffix, StringComparison.Ordinal) || entry.FullName.Contains(InitPackage)) continue;
            Log.Line($"Find wwise file package <{entry.Name}> in apk");
            names.Add(entry.Name);
        }
    }

    static void LoadOuterPackage(HashSet<string> names)
    {
        var downloads = Path.Join(Application.PersistentPath, KZAssetBundleUtils.AB_PERSISTENT_PATH);
        foreach (var name in FindFilenameWithSuffix(downloads, Suffix))
        {
            Log.Line($"Find wwise file package <{name}> in ab:");
            names.Add(name);
        }
    }

    /// <summary>Sorted, because the loading order decides which package gives a bank that two of them have.</summary>
    static List<string> FindFilenameWithSuffix(string folder, string suffix)
    {
        if (!Directory.Exists(folder)) return [];
        var paths = Directory.EnumerateFiles(folder, "*" + suffix, new EnumerationOptions { RecurseSubdirectories = true });
        return [.. paths.Select(static path => Path.GetFileName(path)).Order(StringComparer.Ordinal)];
    }
}
