using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>A player of plain audio clips, without events or banks: one sound at a time, and a stack of music. Nothing uses it.</summary>
public sealed class KZSoundManager : SingletonMono<KZSoundManager>
{
    /// <summary>In seconds: a clip this close to its end is treated as finished.</summary>
    const float EndTolerance = 0.003f;

    readonly Dictionary<KZSoundType, AudioSource> _audioSourceDict = [];
    readonly Dictionary<KZSoundType, SoundClip> _soundClipDict = [];
    readonly Stack<SoundClip> _loopSoundStack = [];

    /// <summary>Plays the asset "Sounds/" + <paramref name="path"/> in place of what the channel plays.</summary>
    public SoundClip Play(KZSoundType type, string path, float volume, Action? callback)
    {
        var clip = new SoundClip
        {
            audioClip = ResourcesLoad.LoadObject($"Sounds/{path}") as AudioClip,
            clipVolume = volume,
            onCompleteCallback = callback,
        };
        PlaySoundClip(type, clip);
        return clip;
    }

    public void PlaySoundClip(KZSoundType type, SoundClip? clip)
    {
        Stop(type);
        if (clip is null) return;
        _soundClipDict[type] = clip;
        var source = _audioSourceDict[type];
        source.Clip = clip.audioClip;
        source.Volume = clip.clipVolume;
        source.Play();
    }

    public void Stop(KZSoundType type)
    {
        var source = _audioSourceDict[type];
        source.Stop();
        source.Clip = null;
        source.Volume = 1;
        // Cleared before the call: a callback that plays the next clip comes through here again.
        var clip = _soundClipDict[type];
        var callback = clip.onCompleteCallback;
        clip.onCompleteCallback = null;
        callback?.Invoke();
    }

    public void PlayOneShot(SDSound sound, Action? callback) => Play(KZSoundType.SHOT, sound.EventName, 1, callback);

    public void PushBGM(SDSound sound, Action? callback) => _loopSoundStack.Push(Play(KZSoundType.BGM, sound.EventName, 1, callback));

    /// <summary>Goes back to the music before, from its beginning. Throws when the stack is empty.</summary>
    public void PopBGM()
    {
        _loopSoundStack.Pop();
        _loopSoundStack.TryPeek(out var previous);
        PlaySoundClip(KZSoundType.BGM, previous);
    }

    public void Pause(KZSoundType type) => _audioSourceDict[type].Pause();

    public void Resume(KZSoundType type) => _audioSourceDict[type].Resume();

    public void SetVolume(KZSoundType type, float volume) => _soundClipDict[type].clipVolume = volume;

    protected override void OnInit()
    {
        var root = EngineUtils.AddChild(Object, null);
        root.Name = "AudioSources";
        for (var type = KZSoundType.SHOT; type < KZSoundType.COUNT; type++)
        {
            var source = root.Add<AudioSource>();
            source.PlayOnEnable = false;
            source.Loop = type == KZSoundType.BGM;
            _audioSourceDict[type] = source;
            _soundClipDict[type] = new();
        }
    }

    protected override void FrameStep()
    {
        foreach (var (type, source) in _audioSourceDict)
        {
            if (!source.Clip) continue;
            var volume = _soundClipDict[type].clipVolume;
            if (source.Volume != volume) source.Volume = volume;
            if (!source.Loop && source.Time + EndTolerance >= source.Clip.Length) Stop(type);
        }
    }
}
