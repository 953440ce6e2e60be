using Engine;
using KZ;

/// <summary>
/// The game's calls into the sound engine, for code and scripts alike. Results are those of <see cref="SoundResult"/>, fades
/// are in milliseconds. Nothing here asks whether the player has switched sound off: that is the caller's job.
/// </summary>
public static class WwiseHelper
{
    /// <summary>Passed as a volume, it stands for the one that the player has saved.</summary>
    const float SavedVolume = -100;

    /// <summary>The names of the two volume parameters. The scripts choose them.</summary>
    public static string sMusicVolumeRTPC = "", sSoundVolumeRTPC = "";

    static SceneObject? s_global;

    static WwiseHelper() => Game.Ended += static () =>
    {
        InitVolumeRtpcName("", "");
        s_global = null;
    };

    /// <summary>The object for sounds that belong to no other. It outlives scenes; null in a game without sound.</summary>
    public static SceneObject? GetWwiseGlabal()
    {
        if (s_global == null) s_global = SceneObject.Find("WwiseGlobal");
        return s_global;
    }

    /// <summary>Loads are counted: each needs its own <see cref="UnloadBank"/>.</summary>
    public static int LoadBank(string bankName, bool async) => async ? SoundEngine.LoadBankAsync(bankName) : SoundEngine.LoadBank(bankName);

    public static int UnloadBank(string bankName) => SoundEngine.UnloadBank(bankName);

    public static void InitVolumeRtpcName(string music, string sound)
    {
        sMusicVolumeRTPC = music;
        sSoundVolumeRTPC = sound;
    }

    /// <summary>From 0 to 100; -100 means the saved volume.</summary>
    public static void SetMusicVolume(float volume) =>
        SetRTPCValue(sMusicVolumeRTPC, volume == SavedVolume ? Utils.GetMusicVolume() : volume, null);

    /// <summary>From 0 to 100; -100 means the saved volume. A null object means all objects that have no value of their own.</summary>
    public static void SetSoundVolume(float volume, SceneObject? target) =>
        SetRTPCValue(sSoundVolumeRTPC, volume == SavedVolume ? Utils.GetSoundVolume() : volume, target);

    /// <summary>Sets a parameter for one object, or globally when that is null.</summary>
    public static void SetRTPCValue(string name, float value, SceneObject? target) => SoundEngine.SetParameter(name, value, target);

    /// <summary>Posts an event and returns its playing id; 0, and no callback, for an unknown event or a missing object.</summary>
    public static uint Play(string eventName, SceneObject? target, SoundEnded? finishCallback) =>
        SoundEngine.Post(eventName, target, finishCallback);

    public static int Stop(string eventName, SceneObject? target, int fadeout) =>
        SoundEngine.Act(eventName, SoundAction.Stop, target, fadeout);

    public static int Pause(string eventName, SceneObject? target, int fadeout) =>
        SoundEngine.Act(eventName, SoundAction.Pause, target, fadeout);

    public static int Resume(string eventName, SceneObject? target, int fadeout) =>
        SoundEngine.Act(eventName, SoundAction.Resume, target, fadeout);

    public static int SetState(string groupName, string stateName) => SoundEngine.SetState(groupName, stateName);

    /// <summary>Takes null too, so that the result of a table look-up can be passed as it is.</summary>
    public static int SetState(SDSoundState? row) => row is null ? SoundResult.NotFound : SetState(row.GroupName, row.StateName);
}
