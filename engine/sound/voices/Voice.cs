namespace Engine;

/// <summary>A sound on its way through the mixer, as the main thread steers it. What it is told again changes nothing.</summary>
sealed partial class Voice
{
    float _volume;
    bool _paused;

    /// <summary>Changes within 10 ms; <see cref="FadeVolume"/> takes longer.</summary>
    public float Volume
    {
        get => _volume;
        set => FadeVolume(value, 0);
    }

    /// <summary>Its place and its clock stand still meanwhile, and it doesn't end.</summary>
    public bool Paused
    {
        get => _paused;
        set
        {
            if (value) Pause();
            else Resume();
        }
    }

    /// <summary>It ran out or was stopped, and the last of it was given to the output. Changes in <see cref="Mixer.StepOrder"/> only.</summary>
    public bool Ended { get; internal set; }

    /// <summary>How much of it has been heard. Between two requests of the device it follows real time.</summary>
    public double SecondsHeard => Mixer.Heard(this);

    /// <summary>Whether it may be stopped for a new one when all voices are busy.</summary>
    internal bool GivesWay { get; init; }

    public void FadeVolume(float volume, float seconds)
    {
        if (volume == _volume) return;
        _volume = volume;
        Mixer.Send(new(this, VoiceOrder.Kind.Volume, volume, seconds));
    }

    public void Pause(float fade = 0)
    {
        if (_paused) return;
        _paused = true;
        Mixer.Send(new(this, VoiceOrder.Kind.Pause, 0, fade));
    }

    public void Resume(float fade = 0)
    {
        if (!_paused) return;
        _paused = false;
        Mixer.Send(new(this, VoiceOrder.Kind.Resume, 1, fade));
    }

    public void Stop(float fade = 0) => Mixer.Send(new(this, VoiceOrder.Kind.Stop, 0, fade));
}
