namespace Engine;

/// <summary>A playing sound, as the main thread controls it. Repeating an order changes nothing.</summary>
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

    /// <summary>While paused, the voice keeps its position, its clock stands still, and it doesn't end.</summary>
    public bool Paused
    {
        get => _paused;
        set
        {
            if (value) Pause();
            else Resume();
        }
    }

    /// <summary>
    /// True once the voice has run out or was stopped, and its last sample has gone to the output. Changes only in the mixer's step,
    /// see <see cref="Mixer.StepOrder"/>.
    /// </summary>
    public bool Ended { get; internal set; }

    /// <summary>The voice's clock. Between two requests of the device it advances in real time.</summary>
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
