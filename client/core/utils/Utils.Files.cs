using System;
using System.IO;
using System.Linq;
using Engine;

namespace KZ;

public static partial class Utils
{
    public static string GetRootPath() => Application.PersistentPath + "/";

    /// <summary>Reads a file of the persistent folder; "" when there is no such file.</summary>
    public static string ReadTextFile(string filePath)
    {
        var path = OutsideName.FileIn(GetRootPath(), filePath);
        return File.Exists(path) ? File.ReadAllText(path) : "";
    }

    public static void WriteTextFile(string filePath, string content) => WholeFile.Write(FileToWrite(filePath), content);

    public static void WriteTextFile(string filePath, string[] contents) =>
        WriteTextFile(filePath, string.Concat(contents.Select(static line => line + Environment.NewLine)));

    /// <summary>In debug builds only.</summary>
    public static void WriteBattleErrorLog(string filePath, string[] contents)
    {
        if (Application.IsDebugBuild) WriteTextFile(filePath, contents);
    }

    public static void UploadBattleErrorLog(string filePath, string? uid)
    {
        if (Application.IsDebugBuild) Logger.UploadBattleErrorLog(filePath, uid);
    }

    /// <summary>Where a picture for sharing is kept; "" for a name that leads out of that folder.</summary>
    public static string GetShareImagePath(string imageName)
    {
        string folder = Application.Platform switch
        {
            Platform.Phone or Platform.ApplePhone => Application.PersistentPath,
            Platform.Windows or Platform.WindowsEditor => Path.GetDirectoryName(Application.PackagePath) ?? "",
            _ => "",
        };
        if (OutsideName.FileIn(folder.Replace("/Assets", "") + "/", imageName) is not { } path) return "";
        Log.Line($"Share Test image path: {path}");
        return path;
    }

    /// <summary>The file's name up to its first dot.</summary>
    public static string PureFileName(string path) => path.Split('/', '\\')[^1].Split('.')[0];

    static string FileToWrite(string filePath) =>
        OutsideName.FileIn(GetRootPath(), filePath)
            ?? throw new ArgumentException($"'{filePath}' is no file of the persistent folder", nameof(filePath));
}
