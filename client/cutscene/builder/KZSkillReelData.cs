using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>
/// How a cutscene template is set up for one performance: which tracks play, when, and with which values. <see cref="KZReelBuilder"/> makes
/// it from the design tables, scripts fill it themselves, and <see cref="KZReelBuilder.BuildReel"/> applies it. The keys of most maps are
/// names of actor groups.
/// </summary>
public sealed class KZSkillReelData
{
    // Only scripts use these three.
    public string? battleReelID { get; set; }
    public SDReelBuild? sdReelBuild { get; set; }
    public SDBattleReel? sdBattleReel { get; set; }

    /// <summary>The template of the cutscene.</summary>
    public string? reelPath { get; set; }

    /// <summary>Null for a cutscene that isn't a skill's.</summary>
    public KZSkillPerformance? sdPerformance { get; set; }

    /// <summary>1 switches all tracks of a group on, any other value off. The director group is only touched when it is in here.</summary>
    public Dictionary<string, int> actorGroupDefault { get; set; } = [];

    /// <summary>The tracks of a group, as a list, that are switched on or off by <see cref="actorOperationTrackCode"/> instead.</summary>
    public Dictionary<string, string> actorOperationTracks { get; set; } = [];

    /// <summary>1, or no entry, switches the group's listed tracks on, any other value off.</summary>
    public Dictionary<string, int> actorOperationTrackCode { get; set; } = [];

    public Dictionary<string, KZSkillReelDataActorClip> actorClips { get; set; } = [];

    /// <summary>Applied last, each to the group and track that it names.</summary>
    public List<KZReelClipData> replaceActorClips { get; set; } = [];

    /// <summary>Applied after the group's own clips.</summary>
    public Dictionary<string, KZReelClipReset> actorClipResets { get; set; } = [];

    // All that the clips refer to, by their ids or paths.
    public Dictionary<string, KZReelClipData> usingClips { get; set; } = [];
    public Dictionary<string, KZReelClipConfigData> usingClipConfigs { get; set; } = [];
    public Dictionary<string, KZAnimCurveComponent> usingAnimCurves { get; set; } = [];
    public Dictionary<string, KZAttachDataPrefab> usingDataPrefabs { get; set; } = [];
    public Dictionary<string, KZAudioConfig> usingAudioConfigs { get; set; } = [];

    /// <summary>The animation that a group's track "PlayAnimation" plays.</summary>
    public Dictionary<string, string> enterAnimations { get; set; } = [];

    /// <summary>The animation with which the actor goes on after it.</summary>
    public Dictionary<string, string> exitAnimations { get; set; } = [];

    /// <summary>The first one goes to the group's track "PlayEffect_1", and so on.</summary>
    public Dictionary<string, KZAttachDataPrefabs> playEffects { get; set; } = [];

    /// <summary>A list of audio ids. The first one goes to the group's track "PlayAudio_1", and so on.</summary>
    public Dictionary<string, string> playAudios { get; set; } = [];

    // Adding a key that is there already throws.
    public void AddActorGroupDefault(string key, int value) => actorGroupDefault.Add(key, value);
    public void AddActorOperationTrack(string key, string value) => actorOperationTracks.Add(key, value);
    public void AddActorOperationTrackCode(string key, int value) => actorOperationTrackCode.Add(key, value);
    public void AddActorClip(string key, KZSkillReelDataActorClip value) => actorClips.Add(key, value);
    public void AddReplaceActorClip(KZReelClipData value) => replaceActorClips.Add(value);
    public void AddActorClipReset(string key, KZReelClipReset value) => actorClipResets.Add(key, value);
    public void AddUsingClip(string key, KZReelClipData value) => usingClips.Add(key, value);
    public void AddUsingClipConfig(string key, KZReelClipConfigData value) => usingClipConfigs.Add(key, value);
    public void AddUsingAnimCurve(string key, KZAnimCurveComponent value) => usingAnimCurves.Add(key, value);
    public void AddUsingDataPrefab(string key, KZAttachDataPrefab value) => usingDataPrefabs.Add(key, value);
    public void AddUsingAudioConfig(string key, KZAudioConfig value) => usingAudioConfigs.Add(key, value);
    public void AddEnterAnimation(string key, string value) => enterAnimations.Add(key, value);
    public void AddExitAnimation(string key, string value) => exitAnimations.Add(key, value);
    public void AddPlayEffect(string key, KZAttachDataPrefabs value) => playEffects.Add(key, value);
    public void AddPlayAudio(string key, string value) => playAudios.Add(key, value);

    // These replace the whole content.
    public void SetActorGroupDefault(string[] keys, int[] values) => Replace(actorGroupDefault, keys, values);
    public void SetActorOperationTracks(string[] keys, string[] values) => Replace(actorOperationTracks, keys, values);
    public void SetActorOperationTrackCode(string[] keys, int[] values) => Replace(actorOperationTrackCode, keys, values);
    public void SetActorClips(string[] keys, KZSkillReelDataActorClip[] values) => Replace(actorClips, keys, values);
    public void SetActorClipResets(string[] keys, KZReelClipReset[] values) => Replace(actorClipResets, keys, values);
    public void SetUsingClips(string[] keys, KZReelClipData[] values) => Replace(usingClips, keys, values);
    public void SetUsingClipConfigs(string[] keys, KZReelClipConfigData[] values) => Replace(usingClipConfigs, keys, values);
    public void SetUsingAnimCurves(string[] keys, KZAnimCurveComponent[] values) => Replace(usingAnimCurves, keys, values);
    public void SetUsingDataPrefabs(string[] keys, KZAttachDataPrefab[] values) => Replace(usingDataPrefabs, keys, values);
    public void SetUsingAudioConfigs(string[] keys, KZAudioConfig[] values) => Replace(usingAudioConfigs, keys, values);
    public void SetEnterAnimations(string[] keys, string[] values) => Replace(enterAnimations, keys, values);
    public void SetExitAnimations(string[] keys, string[] values) => Replace(exitAnimations, keys, values);
    public void SetPlayEffects(string[] keys, KZAttachDataPrefabs[] values) => Replace(playEffects, keys, values);
    public void SetPlayAudios(string[] keys, string[] values) => Replace(playAudios, keys, values);

    public void SetReplaceActorClips(KZReelClipData[] values)
    {
        replaceActorClips.Clear();
        replaceActorClips.AddRange(values);
    }

    /// <summary>Throws, and the map stays as it was, when the arrays differ in length or a key occurs twice.</summary>
    static void Replace<T>(Dictionary<string, T> map, string[] keys, T[] values)
    {
        if (keys.Length != values.Length) throw new ArgumentException($"There are {keys.Length} keys, but {values.Length} values");
        var pairs = new Dictionary<string, T>();
        for (var i = 0; i < keys.Length; i++) pairs.Add(keys[i], values[i]);
        map.Clear();
        foreach (var (key, value) in pairs) map.Add(key, value);
    }
}
