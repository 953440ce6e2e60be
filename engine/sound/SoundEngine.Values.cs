using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Engine;

public static partial class SoundEngine
{
    static readonly Dictionary<BankName, float> s_values = [];
    static readonly Dictionary<BankName, BankName> s_states = [];

    /// <summary>They go with their object.</summary>
    static readonly ConditionalWeakTable<SceneObject, Dictionary<BankName, float>> s_ownValues = [];

    /// <summary>Sets a parameter everywhere or for one object, whose own value then counts for it. Without one it has its bank's.</summary>
    public static int SetParameter(string name, float value, SceneObject? target = null)
    {
        if (!s_isOn) return SoundResult.Off;
        if (!float.IsFinite(value) || s_initBank?.File.Parameters.ContainsKey(name) != true)
        {
            TellOnce(float.IsFinite(value) ? $"There is no sound parameter \"{name}\"" : $"Sound parameter \"{name}\" can't be {value}");
            return SoundResult.NotFound;
        }
        // An object that was destroyed equals null too, but it must not stand for all the others.
        if (ReferenceEquals(target, null)) s_values[name] = value;
        else if (target) s_ownValues.GetOrCreateValue(target)[name] = value;
        else return SoundResult.NoObject;
        TurnVolumes(isState: false);
        return SoundResult.Success;
    }

    public static int SetState(string group, string state)
    {
        if (!s_isOn) return SoundResult.Off;
        if (s_initBank?.File.States.TryGetValue(group, out var states) != true || Array.IndexOf(states!, state) < 0)
        {
            TellOnce($"There is no sound state \"{group}/{state}\"");
            return SoundResult.NotFound;
        }
        s_states[group] = state;
        TurnVolumes(isState: true);
        return SoundResult.Success;
    }

    static void TurnVolumes(bool isState)
    {
        foreach (var played in s_playing)
        {
            var sound = played.Sound.Notes;
            played.Voice.FadeVolume(VolumeOf(sound, played.Posting.Object), isState && BusOf(sound) is { } bus ? bus.Fade / 1000 : 0);
        }
    }

    static BankBus? BusOf(BankSound sound) => sound.Bus is { } name ? s_initBank?.File.Buses.GetValueOrDefault(name) : null;

    /// <summary>The file's own loudness apart, how loud a sound is on an object right now.</summary>
    static float VolumeOf(BankSound sound, SceneObject target)
    {
        var volume = sound.Volume;
        if (BusOf(sound) is not { } bus) return volume;
        foreach (var (parameter, points) in bus.By) volume *= BankBus.Volume(points, ValueOf(parameter, target));
        foreach (var (state, factor) in bus.In)
            if (Holds(state.Text)) volume *= factor;
        return volume;
    }

    static float ValueOf(BankName parameter, SceneObject target) =>
        s_ownValues.TryGetValue(target, out var own) && own.TryGetValue(parameter, out var value) || s_values.TryGetValue(parameter, out value)
            ? value : s_initBank!.File.Parameters.GetValueOrDefault(parameter);

    /// <summary>Takes "Group/State".</summary>
    static bool Holds(string state)
    {
        var (group, name) = state.Split('/') is [var first, var second] ? (first, second) : ("", "");
        return s_initBank!.File.States.TryGetValue(group, out var states) && s_states.GetValueOrDefault(group, states[0]) == name;
    }
}
