using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Reel.ActionClips;

namespace KZ;

/// <summary>The animation clips of a model by name: the standard ones, custom ones, and chains of clips.</summary>
public sealed class KZPlayableGraphBindingComponent : ScriptComponent, PlayAnimatorStateQueryInterface
{
    public enum CommonPlaybaleClipType { Common_Idle, Common_Move, Common_Dead, Common_Move_Backward, Spawn_Idle, END }

    /// <summary>The name of the clip that plays when nothing else does.</summary>
    internal const string IdleClip = nameof(CommonPlaybaleClipType.Common_Idle);

    /// <summary>The names of <see cref="clips"/>.</summary>
    public CommonPlaybaleClipType[] clipTypes = [];

    public AnimationClip?[] clips = [];
    public string[] clipPaths = [];

    /// <summary>The names of <see cref="customBindValues"/>.</summary>
    public string[] customBindKeys = [];

    public AnimationClip?[] customBindValues = [];
    public string[] customBindPaths = [];
    public KZPlayableChainItem[] playableChains = [];

    readonly Dictionary<string, AnimationClip?> m_mBindingClips = [];
    readonly Dictionary<string, string> m_mAliasNames = [];
    KZPlayableChainItem? _lastItem;

    protected override void CreateStep()
    {
        foreach (var (type, clip) in clipTypes.Zip(clips)) m_mBindingClips.Add(type.ToString(), clip);
    }

    /// <summary>A standard or custom clip, after the name's alias has been applied. Chains aren't looked at.</summary>
    public AnimationClip? GetClipByName(string name)
    {
        name = m_mAliasNames.GetValueOrDefault(name, name);
        if (m_mBindingClips.TryGetValue(name, out var clip))
        {
            if (!clip) LogMissingClip(name);
            return clip;
        }
        var custom = Array.IndexOf(customBindKeys, name);
        return custom >= 0 && custom < customBindValues.Length ? customBindValues[custom] : null;
    }

    /// <summary>The clip of that name, else the one that the chain of that name plays at the time.</summary>
    public AnimationClip? GetClipByNameAndTime(string name, float time)
    {
        var clip = GetClipByName(name);
        if (clip) return clip;
        if (_lastItem?.chainName != name) _lastItem = FindChain(name);
        return _lastItem?.itemContent.GetClipByTime(time);
    }

    /// <summary>The length of the clip of that name, else of all chains of that name together.</summary>
    public float GetClipLengthByName(string name)
    {
        var clip = GetClipByName(name);
        if (clip) return clip.Length;
        var length = 0f;
        foreach (var chain in playableChains)
            if (chain.chainName == name) length += chain.itemContent.Length;
        return length;
    }

    public string GetClipName(string name)
    {
        var clip = GetClipByName(name);
        return clip ? clip.Name : "";
    }

    public List<string> GetAllNameFromBindingClips() =>
        [.. m_mBindingClips.Keys, .. customBindKeys, .. playableChains.Select(chain => chain.chainName)];

    public void AddAliasName(string name, string newName) => m_mAliasNames[name] = newName;

    public void RemoveAliasName(string name) => m_mAliasNames.Remove(name);

    KZPlayableChainItem? FindChain(string name)
    {
        foreach (var chain in playableChains)
            if (chain.chainName == name) return chain;
        return null;
    }

    void LogMissingClip(string name)
    {
        Logger.LogLine("----------KZPlayableGraphBindingComponent.GetClipByName: {0} is null, {1}", name, Name);
        foreach (var (key, clip) in m_mBindingClips) Logger.LogLine("BindingClips {0}:{1}", key, NameOf(clip));
        for (var i = 0; i < clips.Length; i++) Logger.LogLine("clips {0}:{1}", i, NameOf(clips[i]));

        static string NameOf(AnimationClip? clip) => clip ? clip.Name : "null";
    }
}
