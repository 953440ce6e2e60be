using System;

namespace Engine;

/// <summary>
/// Plays a movie into a texture. The movie goes by its sound, so in real time, whatever the game's time does. While the
/// component is switched off or its object isn't active, the movie stands still.
/// </summary>
public sealed partial class VideoPlayer : Behaviour
{
    VideoClip? _clip;
    string _url = "";

    /// <summary>The movie, from a bundle. Another one stops the one that plays.</summary>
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

    /// <summary>Where the movie lies if there is no clip: a path as <see cref="PackageFile.Open"/> takes it. It is read piece by piece.</summary>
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

    /// <summary>Its volume and its mute count too. It needs no clip of its own.</summary>
    [Saved("output")] public AudioSource? Output { get; set; }

    [Saved("volume")] public float Volume { get; set; } = 1;

    /// <summary>The movie is read, and its first picture is in the texture.</summary>
    public bool IsPrepared { get; private set; }

    /// <summary>From the call of <see cref="Play"/> until the last picture's time is over, also during a pause.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>None before the movie is prepared. The last picture stays until the movie is stopped.</summary>
    public Texture2D? Texture => _texture ? _texture : null;

    /// <summary>In seconds; after the end that of the end.</summary>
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

    /// <summary>Begins, as soon as the movie is prepared, or goes on after a pause.</summary>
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

    /// <summary>Lets go of the movie and of its last picture.</summary>
    public void Stop()
    {
        End();
        _pictures?.Movie.Dispose();
        if (_texture) SceneObject.DestroyNow(_texture);
        (_request, _pictures, _texture, _time, _paused, IsPrepared) = (null, null, null, 0, false, false);
    }
}
