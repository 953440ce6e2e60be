using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Plays sounds by event name. Banks define the events and how parameters and states change volumes; packages contain the banks.
/// Results are the codes of <see cref="SoundResult"/>.
/// </summary>
public static partial class SoundEngine
{
    static readonly HashSet<string> s_told = [];
    static bool s_isOn;

    static SoundEngine() => Game.Ended += Reset;

    /// <summary>The result of loading the init package and its bank at the start.</summary>
    public static int InitResult { get; private set; } = SoundResult.Off;

    /// <summary>Loads the init package and its bank before the first scene. Does nothing when the settings name no package.</summary>
    internal static void Start()
    {
        var package = Settings.Get("sound.package");
        if (package == "") return;
        s_isOn = true;
        SceneObject.KeepAcrossScenes(new SceneObject(Settings.Get("sound.object", "Sound")));
        InitResult = LoadInitPackage(package, UpdateFolder);
        // Without an init bank no volume setting works, so a broken update gives way to the app package's copy.
        if (InitResult != SoundResult.Success && SoundPackage.FindUpdate(package, UpdateFolder) is not null)
            InitResult = LoadInitPackage(package, updates: "");
    }

    static int LoadInitPackage(string package, string updates)
    {
        var result = LoadPackage(package, updates, out _);
        return result == SoundResult.Success ? LoadInitBank() : result;
    }

    static void Reset()
    {
        s_isOn = false;
        InitResult = SoundResult.Off;
        s_told.Clear();
        s_packages.Clear();
        s_banks.Clear();
        s_initBank = null;
        s_values.Clear();
        s_ownValues.Clear();
        s_states.Clear();
        s_playing.Clear();
        s_postings.Clear();
        s_lastPackage = 0;
        s_lastPosting = 0;
    }

    /// <summary>Logs a warning only the first time: content repeats the same faulty call again and again.</summary>
    static void TellOnce(string text)
    {
        if (s_told.Add(text)) Log.Warning(text);
    }
}
