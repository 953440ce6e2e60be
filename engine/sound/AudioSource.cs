using System;

namespace Engine;

/// <summary>Plays one clip at a time, in real time: the game's time scale doesn't affect it.</summary>
public sealed class AudioSource : AudioComponent
{
    /// <summary>The fade-in, in seconds, that avoids a click when playback starts in the middle of the clip.</summary>
    const float SoftStart = 0.01f;

    AudioClip? _clip;
    Voice? _voice;
    bool _loop, _mute;
    float _volume = 1;

    /// <summary>The position in seconds at which the voice started; without a voice, where the next play starts.</summary>
    double _start;

    /// <summary>Plays whenever the component becomes active and enabled.</summary>
    [Saved] public bool PlayOnEnable { get; set; } = true;

    /// <summary>Setting another clip stops the one that plays.</summary>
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
            // Setting the time restarts the voice at the same position, with the new loop flag.
            var time = Time;
            _loop = value;
            if (IsUnderWay) Time = time;
        }
    }

    /// <summary>From 0 to 1; NaN is treated as 0.</summary>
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

    /// <summary>The position in seconds. After the end it stays at the clip's length until the next play or stop.</summary>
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
            var isUnderWay = IsUnderWay;
            var isPaused = _voice is { Paused: true };
            Stop();
            _start = _clip ? Math.Clamp(value, 0, _clip.Length) : 0;
            if (isUnderWay) Begin(SoftStart, isPaused);
        }
    }

    /// <summary>True from <see cref="Play"/> until the end, except while paused.</summary>
    public bool IsPlaying => IsUnderWay && !_voice!.Paused;

    bool IsUnderWay => _voice is { Ended: false };

    /// <summary>Starts from the beginning, or from the <see cref="Time"/> that was set since the last stop.</summary>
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
