/*
 * Writes the text values of a clip's configuration into the fields of that clip.
 * _AssembleClipConfig picks a setter from s_mFuncs by the configuration's Type, and
 * _AssembleClipReset takes the same path after recasting a script's reset as a configuration.
 * Setters made by Setter<T> assign the curve and then parse Initialize, while kinds that need more
 * than one text or a lookup have their own. Curves, audio settings and prefabs are only looked up
 * in the KZSkillReelData, so they have to be in there before a setter runs.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Reel;
using Reel.ActionClips;

namespace KZ;

// Sets the fields of clips from their configurations.
public static partial class KZReelBuilder
{
    public delegate void DelegateClipSetFunc(ActionClip clip, KZSkillReelData data, KZReelClipConfigData config);

    /// <summary>The setters by <see cref="KZReelClipConfigData.Type"/>.</summary>
    static readonly Dictionary<string, DelegateClipSetFunc> s_mFuncs = new()
    {
        ["MoveBy"] = Setter<CTranslateBy>(static (clip, text) => clip.translation = SDHelper.GetSDVector3(text)),
        ["MoveTo"] = Setter<CTranslateTo>(static (clip, text) => clip.targetPosition = SDHelper.GetSDVector3(text)),
        ["MoveOffset"] = SetMoveOffset,
        ["MoveAxis"] = Setter<CTranslateAxisOffset>(static (clip, text) => SetAxis(Parts(text), ref clip.axis, ref clip.offsetPosition)),
        ["MatchAxis"] = Setter<CMatchAxisToTarget>(static (clip, text) =>
            SetAxis(SetTarget(clip, text), ref clip.matchAxis, ref clip.positionOffset)),
        ["MatchRotate"] = Setter<CMatchRotateToTarget>(static (clip, text) =>
            SetAxis(SetTarget(clip, text), ref clip.matchAxis, ref clip.rotationOffset)),
        ["RotateBy"] = Setter<CRotateBy>(static (clip, text) => clip.rotation = SDHelper.GetSDVector3(text)),
        ["RotateTo"] = Setter<CRotateTo>(static (clip, text) => clip.targetRotation = SDHelper.GetSDVector3(text)),
        ["Animation"] = static (clip, _, config) =>
        {
            // With a single part the exit name is null, which SetAnimations takes as "keep the
            // template's", so a short text is no error.
            var states = Parts(config.Initialize);
            SetAnimations((PlayAnimatorStateClip)clip, states.ElementAtOrDefault(0), states.ElementAtOrDefault(1));
        },
        ["Audio"] = static (clip, data, config) => SetAudio((PlayWWiseAudio)clip, data, config.Initialize),
        ["CameraSize"] = static (clip, data, config) =>
        {
            // A clip of another class is skipped silently here, whereas the casts in the other
            // setters throw.
            if (clip is not LensClip lens) return;
            lens.curve = _GetCurve(data, config.CurveType, config.Curve);
            lens.fovSize = ConvertHelper.AToF(config.Initialize ?? "");
        },
        ["BulletTime"] = Setter<TimeScaleLerp>(static (clip, text) => clip.scale = ConvertHelper.AToF(text)),
        ["TimeScale"] = Setter<CTimeScaleLerp>(static (clip, text) => clip.scale = ConvertHelper.AToF(text)),
        ["DataPrefab"] = static (clip, data, config) =>
            SetAttachData((AttachDataPrefab)clip, Entry(data.usingDataPrefabs, config.Initialize ?? "")),
        ["ScaleTo"] = Setter<CScaleTo>(static (clip, text) => clip.targetScale = SDHelper.GetSDVector3(text)),
        ["ScaleBy"] = Setter<CScaleBy>(static (clip, text) => clip.scale = SDHelper.GetSDVector3(text)),
        ["OperateNode"] = Setter<OperateChildNode>(SetOperation),
        ["OM_Node"] = Setter<OperateModelNode>(SetOperation),
        ["Event"] = Setter<PushActorEvent>(SetEvents),
        ["Transparent"] = Setter<ShaderTransparent>(static (clip, text) => clip.transparent = ConvertHelper.AToF(text)),
    };

    /// <summary>
    /// Setters assign field after field, so a fault midway leaves the clip partly changed. The
    /// rethrown exception names the configuration and keeps the cause as its inner exception.
    /// </summary>
    static void _AssembleClipConfig(ActionClip clip, KZSkillReelData data, KZReelClipConfigData config)
    {
        try
        {
            Entry(s_mFuncs, config.Type ?? "")(clip, data, config);
        }
        catch (Exception fault)
        {
            // A configuration made by _AssembleClipReset carries no id, hence the substitute text.
            var id = config.EventConfigID ?? "of a reset";
            var description = $"the configuration {id} ({config.Type}: '{config.Initialize}')";
            throw new InvalidDataException($"{description} can't be applied: {fault.Message}", fault);
        }
    }

    /// <summary>
    /// A reset has no curve type, so it is derived: no path gives 0, the straight line, and a path
    /// gives 1, a lookup in usingAnimCurves. The fields of the second movement stay unset, and the
    /// reset's track and times aren't read here.
    /// </summary>
    static void _AssembleClipReset(ActionClip clip, KZSkillReelData data, KZReelClipResetData reset) =>
        _AssembleClipConfig(clip, data, new()
        {
            Type = reset.Type,
            Initialize = reset.Initialize,
            CurveType = string.IsNullOrEmpty(reset.Curve) ? 0 : 1,
            Curve = reset.Curve,
        });

    /// <summary>Makes the setter of a clip whose configuration is one text and optionally a curve.</summary>
    static DelegateClipSetFunc Setter<T>(Action<T, string> set) where T : ActionClip => (clip, data, config) =>
    {
        // Casting first makes a clip of the wrong class throw before any of its fields is touched.
        var kind = (T)clip;
        var curve = _GetCurve(data, config.CurveType, config.Curve);
        // These classes have no common member for the curve, so each is tested in turn. For other
        // clips the curve is dropped.
        if (clip is CurveClip moving) moving.curve = curve;
        else if (clip is CurveMatchClip matching) matching.curve = curve;
        else if (clip is CTimeScaleLerp scaling) scaling.curve = curve;
        set(kind, config.Initialize ?? "");
    };

    /// <summary>
    /// For a type other than 0, a path that isn't in usingAnimCurves gives null instead of an
    /// exception, and the caller decides what that means.
    /// </summary>
    static Curve? _GetCurve(KZSkillReelData data, int type, string? path)
    {
        if (type == 0) return Curve.Linear(0, 0, 1, 1);
        return data.usingAnimCurves.TryGetValue(path ?? "", out var holder) ? holder.curve : null;
    }

    /// <summary>
    /// Written out instead of made by Setter&lt;T&gt;, because it also reads the four fields of the
    /// second movement.
    /// </summary>
    static void SetMoveOffset(ActionClip clip, KZSkillReelData data, KZReelClipConfigData config)
    {
        var move = (CTranslateOffset)clip;
        move.curve = _GetCurve(data, config.CurveType, config.Curve);
        move.offsetPosition = SDHelper.GetSDVector3(config.Initialize ?? "");
        // Without a second movement only this flag is cleared. The window, offset and curve of the
        // second one keep their values.
        move.hasTwo = !SDHelper.GetSDIsZeroString(config.SecondEvent);
        if (!move.hasTwo) return;

        // Both shares are required, as a lone one throws at window[1]. A second movement over the
        // latter half of the clip has the parts 0.5 and 1.
        var window = Parts(config.SecondEvent);
        move.startPercent = ConvertHelper.AToF(window[0]);
        move.endPercent = ConvertHelper.AToF(window[1]);
        move.offset2Positon = SDHelper.GetSDVector3(config.SecondInitialize ?? "");
        // A second curve that isn't found leaves the template's own in place.
        move.curve2 = _GetCurve(data, config.SecondCurveType, config.SecondCurve) ?? move.curve2;
    }

    /// <summary>Sets the target from the first part of the text, the name of an actor group, and returns the other parts.</summary>
    static ReadOnlySpan<string> SetTarget(MatchClip clip, string text)
    {
        var parts = Parts(text);
        // The object set in the template is cleared, so that the target is given by the group's
        // name alone.
        clip.targetObject = null;
        clip.targetObjectActorName = parts[0];
        return parts.AsSpan(1);
    }

    /// <param name="parts">An axis and the value on it, or "ALL" and three values.</param>
    static void SetAxis(ReadOnlySpan<string> parts, ref MatchAxisEnum axis, ref Vector3 offset)
    {
        // Upper case lets "x" or "all" match the enum's names. The parts Y and 2 give (0, 2, 0),
        // and ALL, 1, 2 and 3 give (1, 2, 3).
        axis = Enum.Parse<MatchAxisEnum>(parts[0].ToUpperInvariant());
        var value = ConvertHelper.AToF(parts[1]);
        offset = axis switch
        {
            MatchAxisEnum.X => new(value, 0, 0),
            MatchAxisEnum.Y => new(0, value, 0),
            MatchAxisEnum.Z => new(0, 0, value),
            MatchAxisEnum.ALL => new(value, ConvertHelper.AToF(parts[2]), ConvertHelper.AToF(parts[3])),
            _ => offset,
        };
    }

    /// <summary>Null leaves a name as the template has it.</summary>
    static void SetAnimations(PlayAnimatorStateClip clip, string? enter, string? exit)
    {
        // Names are only applied to a clip with an actor. Without one, a clip that removes its
        // prefab on exit is emptied, and any other is left alone.
        if (((ActionClip)clip).actor)
        {
            clip.animationStateName = enter ?? clip.animationStateName;
            clip.animationStateExitName = exit ?? clip.animationStateExitName;
        }
        else if (clip.removePrefabWhenExit)
        {
            clip.animationStateName = clip.animationStateExitName = clip.animationPath = "";
            clip.animationClip = null;
        }
    }

    static void SetAudio(PlayWWiseAudio clip, KZSkillReelData data, string? id)
    {
        // An unknown id leaves the clip as it is. For configurations from the tables,
        // AddClipConfig has already stored the audio row under this id.
        if (!data.usingAudioConfigs.TryGetValue(id ?? "", out var audio)) return;
        clip.audioEventName = audio.AudioName;
        clip.isStopOnExit = audio.AutoExit == 1;
        clip.volume = audio.Volume;
        clip.stereoPan = audio.Stereo;
        clip.isOnActor = audio.OnActor == 1;
    }

    /// <param name="attachData">Null leaves the clip as the template has it.</param>
    static void SetAttachData(AttachDataPrefab clip, KZAttachDataPrefab? attachData)
    {
        // Without an actor the attach data is ignored, even when it was found.
        if (!clip.actor)
        {
            if (clip.removePrefabWhenExit) clip.targetPrefab = null;
            return;
        }
        if (attachData is null) return;
        // The prefab is tested first, because Transform can't be read from a missing one.
        clip.targetPrefab = attachData.targetPrefab ? attachData.targetPrefab.Transform : null;
        clip.isBind = attachData.IsBind == 1;
        clip.bindNodeName = attachData.BindNodeName ?? "";
        clip.isBindRotation = attachData.BindRotation == 1;
        clip.isInsideBip = attachData.InsideBip == 1;
        clip.positionOffset = Offset(attachData.PositionOffset);
        clip.localRotation = Offset(attachData.RotationOffset);
        clip.localScale = Offset(attachData.ScaleOffset);
    }

    /// <summary>
    /// Numbers after the third are ignored, so 1, 2, 3 and 4 give (1, 2, 3). A null text counts as
    /// an empty one.
    /// </summary>
    static Vector3 Offset(string? text) => ConvertHelper.AToFloatArray(text ?? "") is [var x, var y, var z, ..]
        ? new(x, y, z)
        : throw new InvalidDataException($"the offset '{text}' has fewer than three numbers");

    /// <param name="text">A node and a code, and optionally a fade mode and its seconds. Code and mode count from 1.</param>
    static void SetOperation(OperateNodeClip clip, string text)
    {
        var parts = Parts(text);
        clip.nodeName = parts[0];
        // The code 1 becomes the enum value 0. The cast accepts numbers that the enum doesn't
        // name.
        clip.opCode = (OperateOpCode)(int.Parse(parts[1]) - 1);
        // Two parts reset the mode to None but keep the fade duration. A mode without seconds,
        // that is three parts, throws at parts[3].
        clip.fadeMode = parts.Length > 2 ? (FadeMode)(int.Parse(parts[2]) - 1) : FadeMode.None;
        if (parts.Length > 2) clip.fadeDuration = ConvertHelper.AToF(parts[3]);
    }

    /// <param name="text">Event, parameter and time of each event. An incomplete last one is ignored.</param>
    static void SetEvents(PushActorEvent clip, string text)
    {
        // Seven parts make two events, and the seventh part is dropped.
        string[][] events = [.. Parts(text).Chunk(3).Where(static parts => parts.Length == 3)];
        // The three arrays run in parallel: the same index in each belongs to the same event.
        // Unlike in SetAxis, the event's name has to match in case.
        clip.actorEventTypes = Array.ConvertAll(events, static parts => Enum.Parse<ActorEventType>(parts[0]));
        clip.actorEventParams = Array.ConvertAll(events, static parts => parts[1]);
        clip.actorEventPoss = Array.ConvertAll(events, static parts => ConvertHelper.AToF(parts[2]));
    }
}
