using System;

namespace Engine;

/// <summary>Plays one clip at a time. Real time counts, whatever the game's time does.</summary>
public sealed class AudioSource : AudioComponent
{
    /// <summary>In seconds: no sound begins with a click in the middle of its clip.</summary>
    const float SoftStart = 0.01f;

    AudioClip? _clip;
    Voice? _voice;
    bool _loop, _mute;
    float _volume = 1;

    /// <summary>Where the voice began; without one, where the next play begins.</summary>
    double _start;

    /// <summary>Starts whenever the component begins to work.</summary>
    [Saved] public bool PlayOnEnable { get; set; } = true;

    /// <summary>Another clip stops the one that plays.</summary>
    [Saved]
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (ReferenceEquals(_clip, value)) return;
            Stop();
            _clip = value;
        }
    }

    [Saved]
    public bool Loop
    {
        get => _loop;
        set
        {
            if (_loop == value) return;
            // The voice goes on in the same place with the other rule.
            var time = Time;
            _loop = value;
            if (IsUnderWay) Time = time;
        }
    }

    /// <summary>From 0 to 1; what is no number counts as 0.</summary>
    [Saved]
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value > 0 ? Math.Min(value, 1) : 0;
            _voice?.Volume = Loudness;
        }
    }

    [Saved]
    public bool Mute
    {
        get => _mute;
        set
        {
            _mute = value;
            _voice?.Volume = Loudness;
        }
    }

    /// <summary>Seconds into the clip. One that ran out keeps the clip's length until it is played or stopped.</summary>
    public float Time
    {
        get
        {
            if (_voice is null || !_clip) return (float)_start;
            var length = _clip.File.Seconds;
            var time = _start + _voice.SecondsHeard;
            return (float)(_loop ? time % length : _voice.Ended ? length : Math.Min(time, length));
        }
        set
        {
            var (isUnderWay, isPaused) = (IsUnderWay, _voice is { Paused: true });
            Stop();
            _start = _clip ? Math.Clamp(value, 0, _clip.Length) : 0;
            if (isUnderWay) Begin(SoftStart, isPaused);
        }
    }

    /// <summary>From the call of <see cref="Play"/> to the end; not while it is paused.</summary>
    public bool IsPlaying => IsUnderWay && !_voice!.Paused;

    bool IsUnderWay => _voice is { Ended: false };

    /// <summary>From the beginning, or from the time that was set since it last stopped.</summary>
    public void Play()
    {
        if (_voice is not null) Stop();
        Begin(_start > 0 ? SoftStart : 0, paused: false);
    }

    public void Pause() => _voice?.Pause();

    /// <summary>Goes on where it was paused.</summary>
    public void Resume() => _voice?.Resume();

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
        _start = 0;
    }

    internal override void OnSwitchedOn()
    {
        if (PlayOnEnable) Play();
    }

    internal override void OnSwitchedOff() => Stop();

    void Begin(float fade, bool paused)
    {
        if (!ActiveAndEnabled || !_clip) return;
        var reader = _clip.File.Play(_loop, (long)(_start * _clip.Rate));
        _voice = Mixer.Play(reader, Loudness, fade, givesWay: !_loop);
        if (paused) _voice.Pause();
    }

    float Loudness => _mute ? 0 : _volume;
}
