using System;
using System.Collections;
using System.Globalization;
using System.IO;
using Engine;

namespace KZ;

/// <summary>Saves a picture of the screen when the key M is released, under the next free number.</summary>
public sealed class ScreenShot : ScriptComponent
{
    public string saveFileName = "SavedScreen";

    string directoryPath = "";

    /// <summary>The highest number in the folder; 0 stands for a name without one, -1 for an empty folder.</summary>
    int fileIndex = -1;

    /// <summary>A failure of the disk is logged.</summary>
    internal static IEnumerator SaveAtFrameEnd(string path)
    {
        yield return Wait.FrameEnd;
        try
        {
            WholeFile.Write(path, Screen.CapturePng());
            Log.Line("Save RenderTexture Success!");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path}: the picture can't be saved: {e.Message}");
        }
    }

    protected override void CreateStep()
    {
        directoryPath = WJUtils.GetPersistentDataPath("LocalData");
        if (!Directory.Exists(directoryPath)) return;
        foreach (string file in Directory.EnumerateFiles(directoryPath, $"{saveFileName}*.png"))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            string number = name[(name.LastIndexOf(saveFileName, StringComparison.Ordinal) + saveFileName.Length)..];
            if (number == "") fileIndex = Math.Max(fileIndex, 0);
            else if (int.TryParse(number, NumberStyles.None, null, out int index)) fileIndex = Math.Max(fileIndex, index);
        }
    }

    protected override void FrameStep()
    {
        if (!Input.WentUp(KeyCode.M)) return;
        fileIndex++;
        string number = fileIndex > 0 ? $"{fileIndex}" : "";
        string? path = OutsideName.PathIn(directoryPath, $"{saveFileName}{number}.png");
        if (path is not null) Run(SaveAtFrameEnd(path));
    }
}
