/*
 * Passes reads and writes of preferences on to the engine and derives the sound and music settings
 * from them. Switches and volumes are read again on each call, so a changed preference counts at
 * once. The live flag is held in s_state instead, so it is cleared when the game ends and that
 * state is replaced.
 */
using System;
using Engine;

namespace KZ;

public static partial class Utils
{
    const float DefaultVolume = 80;

    public static void SetPrefString(string key, string value) => Preferences.SetText(key, value);

    public static string GetPrefString(string key) => Preferences.GetText(key);

    public static string GetPrefString(string key, string value) => Preferences.GetText(key, value);

    public static void DeletePrefString(string key) => Preferences.Delete(key);

    public static void SetPrefFloat(string key, float value) => Preferences.SetFloat(key, value);

    public static float GetPrefFloat(string key, float value) => Preferences.GetFloat(key, value);

    public static bool PrefHasKey(string key) => Preferences.Has(key);

    /// <summary>While this is set, sound and music are treated as off; the player's preferences are not changed.</summary>
    public static void SetLiveIsOpen(bool isOpen) => s_state._sLiveOpen = isOpen;

    public static bool GetLiveIsOpen() => s_state._sLiveOpen;

    public static bool IsPrefSoundOn() => IsSwitchedOn("SoundIsOn");

    public static bool IsPrefMusicOn() => IsSwitchedOn("MusicIsOn");

    public static bool IsSoundOn() => !s_state._sLiveOpen && IsPrefSoundOn();

    public static bool IsMusicOn() => !s_state._sLiveOpen && IsPrefMusicOn();

    public static float GetSoundVolume() => Volume("SoundVolume");

    public static float GetMusicVolume() => Volume("MusicVolume");

    static bool IsSwitchedOn(string key)
    {
        // An empty text counts as on, like "true" in any casing; other text, such as "1", means
        // off.
        var text = GetPrefString(key);
        return text == "" || text.Equals("true", StringComparison.OrdinalIgnoreCase);
    }

    static float Volume(string key)
    {
        // A stored -1 gives 80, while 0 stays 0; there is no upper limit.
        var volume = GetPrefFloat(key, DefaultVolume);
        return volume >= 0 ? volume : DefaultVolume;
    }
}
