using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Engine;

public static partial class SoundEngine
{
    static readonly Dictionary<BankName, float> s_values = [];
    static readonly Dictionary<BankName, BankName> s_states = [];

    /// <summary>The parameter values of single objects. The table is weak, so they are freed with their object.</summary>
    static readonly ConditionalWeakTable<SceneObject, Dictionary<BankName, float>> s_ownValues = [];

    /// <summary>
    /// Sets a parameter globally, or for one object. An object's own value wins over the global one, and that over the bank's
    /// default.
    /// </summary>
    public static int SetParameter(string name, float value, SceneObject? target = null)
    {
        if (!s_isOn) return SoundResult.Off;
        if (!float.IsFinite(value) || s_initBank?.File.Parameters.ContainsKey(name) != true)
        {
            TellOnce(float.IsFinite(value) ? $"There is no sound parameter \"{name}\"" : $"Sound parameter \"{name}\" can't be {value}");
            return SoundResult.NotFound;
        }
        // A destroyed object equals null too, but it must not set the global value.
        if (ReferenceEquals(target, null)) s_values[name] = value;
        else if (target) s_ownValues.GetOrCreateValue(target)[name] = value;
        else return SoundResult.NoObject;
        TurnVolumes(isState: false);
        return SoundResult.Success;
    }

    /// <summary>Drops an object's own value of a parameter, so that the global one applies to it again.</summary>
    public static int ResetParameter(string name, SceneObject target)
    {
        if (!s_isOn) return SoundResult.Off;
        if (!target) return SoundResult.NoObject;
        if (s_ownValues.TryGetValue(target, out var own) && own.Remove(name)) TurnVolumes(isState: false);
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

    /// <summary>The current volume of a sound on an object: its own volume times all rules of its bus.</summary>
    static float VolumeOf(BankSound sound, SceneObject target)
    {
        var volume = sound.Volume;
        if (BusOf(sound) is not { } bus) return volume;
        foreach (var (parameter, points) in bus.By) volume *= BankBus.Volume(points, ValueOf(parameter, target));
        foreach (var (state, factor) in bus.In)
            if (Holds(state.Text)) volume *= factor;
        return volume;
    }

    static float ValueOf(BankName parameter, SceneObject target)
    {
        if (s_ownValues.TryGetValue(target, out var own) && own.TryGetValue(parameter, out var value)) return value;
        return s_values.TryGetValue(parameter, out value) ? value : s_initBank!.File.Parameters.GetValueOrDefault(parameter);
    }

    /// <summary>Whether a state, written "Group/State", is the current one of its group.</summary>
    static bool Holds(string state)
    {
        var (group, name) = state.Split('/') is [var first, var second] ? (first, second) : ("", "");
        return s_initBank!.File.States.TryGetValue(group, out var states) && s_states.GetValueOrDefault(group, states[0]) == name;
    }
}
