using System;

namespace Engine;

/// <summary>
/// Plays a movie into a texture. Its sound is the clock, so it runs in real time whatever the game's time scale. It pauses while the
/// component is disabled or its object is inactive.
/// </summary>
public sealed partial class VideoPlayer : Behaviour
{
    VideoClip? _clip;
    string _url = "";

    /// <summary>A movie from a bundle. Setting another one stops the movie that plays.</summary>
    [Saved("clip")]
    public VideoClip? Clip
    {
        get => _clip;
        set
        {
            if (ReferenceEquals(_clip, value)) return;
            Stop();
            _clip = value;
        }
    }

    /// <summary>The file to stream when there is no clip: a path as <see cref="PackageFile.Open"/> takes it.</summary>
    public string Url
    {
        get => _url;
        set
        {
            if (_url == value) return;
            Stop();
            _url = value;
        }
    }

    /// <summary>An audio source whose volume and mute apply too. It needs no clip of its own.</summary>
    [Saved("output")] public AudioSource? Output { get; set; }

    [Saved("volume")] public float Volume { get; set; } = 1;

    /// <summary>True once the movie is opened and its first picture is in the texture.</summary>
    public bool IsPrepared { get; private set; }

    /// <summary>True from <see cref="Play"/> until the last picture's time is over, also while paused.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Null before the movie is prepared. The last picture stays until the movie is stopped.</summary>
    public Texture2D? Texture => _texture ? _texture : null;

    /// <summary>The position in seconds; after the end it stays at <see cref="Length"/>.</summary>
    public float Time => (float)_time;

    /// <summary>In seconds, once the movie is prepared.</summary>
    public float Length => (float)(_pictures?.Movie.Length ?? 0);

    /// <summary>Raised at the start of a frame, together with <see cref="IsPrepared"/>.</summary>
    public event Action? Prepared;

    /// <summary>Raised once, with the reason, when the movie is missing or can't be played. It is stopped then.</summary>
    public event Action<string>? Failed;

    public void Prepare()
    {
        RequireAlive();
        if (_request is null) Open();
    }

    /// <summary>Starts as soon as the movie is prepared, or resumes after a pause.</summary>
    public void Play()
    {
        Prepare();
        _paused = false;
        Hold();
        if (IsPlaying) return;
        IsPlaying = true;
        if (IsPrepared) Begin();
    }

    public void Pause()
    {
        RequireAlive();
        _paused = true;
        Hold();
    }

    /// <summary>Closes the movie and destroys its texture.</summary>
    public void Stop()
    {
        End();
        _pictures?.Movie.Dispose();
        if (_texture) SceneObject.DestroyNow(_texture);
        _request = null;
        _pictures = null;
        _texture = null;
        _time = 0;
        _paused = false;
        IsPrepared = false;
    }
}
