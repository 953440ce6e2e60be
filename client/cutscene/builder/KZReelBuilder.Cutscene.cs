using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Reel;
using Reel.ActionClips;

namespace KZ;

// Applies a KZSkillReelData, here called the record, to a copy of its template.
public static partial class KZReelBuilder
{
    const string DIRECTOR_GROUP_CONFIG_NAME = "DirectorCamera";
    const string PLAY_ANIMATOR_STATE_KEY = "PlayAnimation";
    const string PLAY_EFFECT_KEY = "PlayEffect_";
    const string PLAY_AUDIO = "PlayAudio_";

    /// <summary>The length of a frame in seconds.</summary>
    const float REEL_INTERVAL = 1 / 30f;

    /// <summary>
    /// Sets up a new copy of the record's template. Animations and effects only go to groups that have an actor already, so a template
    /// gives an empty stand-in to those whose actor is set later. Throws for faulty records; what was set up before the fault stays.
    /// </summary>
    public static void BuildReel(Cutscene cutscene, KZSkillReelData data)
    {
        var root = cutscene.groupsRoot;
        for (var i = 0; i < root.ChildCount; i++)
        {
            var group = root.GetChild(i).Get<CutsceneGroup>();
            if (group is ActorGroup) AssembleGroup(group, group.name, data);
            else if (group is DirectorGroup && data.actorGroupDefault.ContainsKey(DIRECTOR_GROUP_CONFIG_NAME))
                AssembleGroup(group, DIRECTOR_GROUP_CONFIG_NAME, data);
        }
    }

    static void AssembleGroup(CutsceneGroup group, string name, KZSkillReelData data)
    {
        var isOn = data.actorGroupDefault.GetValueOrDefault(name) == 1;
        var operatedTracks = Parts(data.actorOperationTracks.GetValueOrDefault(name));
        var isOperatedOn = data.actorOperationTrackCode.GetValueOrDefault(name, 1) == 1;
        foreach (var track in group.tracks)
        {
            if (operatedTracks.Contains(track.name)) track.isActive = isOperatedOn;
            else if (group is ActorGroup) track.isActive = isOn;
            if (!track.isActive || track.clips is not [var clip, ..]) continue;
            try
            {
                AssembleClip(clip, name, track.name, data, group is DirectorGroup);
                if (group is ActorGroup) AssemblePerformance(clip, name, track.name, data);
            }
            catch (Exception fault)
            {
                throw new InvalidDataException($"{group.root?.context.Name}, {name}/{track.name}: {fault.Message}", fault);
            }
        }
    }

    /// <summary>Each step may override what the one before has set. The director's clips only get their times.</summary>
    static void AssembleClip(ActionClip clip, string group, string track, KZSkillReelData data, bool isDirector)
    {
        if (data.actorClips.TryGetValue(group, out var own))
            ApplyClip(own.clipIds.Select(id => Entry(data.usingClips, id)).FirstOrDefault(one => one.TrackName == track));
        if (data.actorClipResets.TryGetValue(group, out var resets)
            && resets.reelClipResetDataList.Find(one => one.TrackName == track) is { } reset)
        {
            SetTimes(clip, reset.ClipInOut);
            if (!isDirector && !SDHelper.GetSDIsZeroString(reset.Initialize)) _AssembleClipReset(clip, data, reset);
        }
        ApplyClip(data.replaceActorClips.Find(one => one.ActorName == group && one.TrackName == track));

        void ApplyClip(KZReelClipData? clipData)
        {
            if (clipData is null) return;
            SetTimes(clip, clipData.ClipInOut);
            if (!isDirector && !SDHelper.GetSDIsZeroString(clipData.Reset))
                _AssembleClipConfig(clip, data, Entry(data.usingClipConfigs, clipData.Reset));
        }
    }

    /// <summary>Sets the animation, effect or sound that the skill's performance has for the clip. The track's name says which.</summary>
    static void AssemblePerformance(ActionClip clip, string group, string track, KZSkillReelData data)
    {
        if (track == PLAY_ANIMATOR_STATE_KEY)
        {
            var enter = data.enterAnimations.GetValueOrDefault(group);
            var exit = data.exitAnimations.GetValueOrDefault(group);
            SetAnimations((PlayAnimatorStateClip)clip, enter, exit);
        }
        else if (track.StartsWith(PLAY_EFFECT_KEY, StringComparison.Ordinal) && data.playEffects.TryGetValue(group, out var effects))
            SetAttachData((AttachDataPrefab)clip, effects.attachDataList.ElementAtOrDefault(IndexOf(track)));
        else if (track.StartsWith(PLAY_AUDIO, StringComparison.Ordinal) && data.playAudios.TryGetValue(group, out var audios))
            SetAudio((PlayWWiseAudio)clip, data, Parts(audios).ElementAtOrDefault(IndexOf(track)));
    }

    /// <summary>The index that the track's name stands for: 0 for "PlayEffect_1".</summary>
    static int IndexOf(string track) => ConvertHelper.AToI(track.Split('_')[1]) - 1;

    /// <param name="clipInOut">The first frame and the count of frames.</param>
    static void SetTimes(ActionClip clip, string? clipInOut)
    {
        if (SDHelper.GetSDIsZeroString(clipInOut)) return;
        if (ConvertHelper.AToRangeArray(clipInOut) is not [var start, var count, ..])
            throw new InvalidDataException($"'{clipInOut}' is no first frame and count of frames");
        clip.startTime = start * REEL_INTERVAL;
        clip.endTime = (start + count) * REEL_INTERVAL;
    }

    static T Entry<T>(Dictionary<string, T> map, string key) =>
        map.TryGetValue(key, out var entry) ? entry : throw new InvalidDataException($"there is no {typeof(T).Name} '{key}'");

    static string[] Parts(string? list) => ConvertHelper.AToStrArray(list ?? "");
}
