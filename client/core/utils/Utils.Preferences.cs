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

    /// <summary>While it is set, sound and music count as off; the player's choice stays as it is.</summary>
    public static void SetLiveIsOpen(bool isOpen) => s_state._sLiveOpen = isOpen;

    public static bool GetLiveIsOpen() => s_state._sLiveOpen;

    public static bool IsPrefSoundOn() => IsSwitchedOn("SoundIsOn");

    public static bool IsPrefMusicOn() => IsSwitchedOn("MusicIsOn");

    public static bool IsSoundOn() => !s_state._sLiveOpen && IsPrefSoundOn();

    public static bool IsMusicOn() => !s_state._sLiveOpen && IsPrefMusicOn();

    public static float GetSoundVolume() => Volume("SoundVolume");

    public static float GetMusicVolume() => Volume("MusicVolume");

    static bool IsSwitchedOn(string key) => GetPrefString(key) is var text && (text == "" || text.Equals("true", StringComparison.OrdinalIgnoreCase));

    static float Volume(string key) => GetPrefFloat(key, DefaultVolume) is >= 0 and var volume ? volume : DefaultVolume;
}
