using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

public sealed partial class VideoPlayer
{
    static readonly List<VideoPlayer> s_playing = [];

    /// <summary>Set from <see cref="Prepare"/> until the movie is stopped.</summary>
    MovieRequest? _request;

    MoviePictures? _pictures;
    Texture2D? _texture;
    Voice? _voice;
    double _time;
    bool _paused;

    static VideoPlayer() => Game.Ended += s_playing.Clear;

    internal override void OnSwitchedOn() => Hold();
    internal override void OnSwitchedOff() => Hold();
    internal override void OnRemoved() => Stop();

    float Loudness => !Output ? Volume : Output.Mute ? 0 : Volume * Output.Volume;

    void Open()
    {
        var movie = _clip ? _clip.Movie : null;
        var url = _url;
        if (movie is null && url == "") url = "no movie";
        var request = _request = new(() => movie ?? new Movie(PackageFile.OpenOrThrow(url)));
        request.Completed += () => Take(request);
    }

    void Take(MovieRequest request)
    {
        if (request != _request || !this)
        {
            // The player was stopped or destroyed while the movie was being opened.
            request.Pictures?.Movie.Dispose();
            return;
        }
        if (request.Fault is { } fault)
        {
            Fail(fault);
            return;
        }
        _pictures = request.Pictures!;
        _texture = new(1, 1, mipMaps: false) { Name = "Movie", Wrap = TextureWrap.Clamp };
        _pictures.ShowFirst(_texture);
        IsPrepared = true;
        if (IsPlaying) Begin();
        Listeners.Tell(Prepared, this);
    }

    void Begin()
    {
        if (_time > 0) _pictures!.Restart();
        _time = 0;
        _voice = Mixer.Play(new AheadReader(new MovieSound(_pictures!.Movie)), Loudness);
        s_playing.Add(this);
        Hold();
    }

    /// <summary>Pauses or resumes the voice, and with it the movie.</summary>
    void Hold() => _voice?.Paused = _paused || !ActiveAndEnabled;

    void End()
    {
        _voice?.Stop();
        _voice = null;
        IsPlaying = false;
        s_playing.Remove(this);
    }

    void Fail(Exception fault)
    {
        var text = $"{(_clip ? _clip.Name : _url)}: {fault.Message}";
        Stop();
        Log.Error($"{Describe()}: {text}");
        Listeners.Tell(Failed, text);
    }

    /// <summary>Runs after the mixer has advanced the voices' clocks.</summary>
    [FramePart(Phase.Input, Mixer.StepOrder + 1)]
    static void StepAll()
    {
        for (var i = s_playing.Count - 1; i >= 0; i--)
        {
            // A listener of Failed may have stopped other players.
            if (i >= s_playing.Count) continue;
            if (s_playing[i]) s_playing[i].Step();
            else s_playing[i].End();
        }
    }

    void Step()
    {
        _voice!.Volume = Loudness;
        var length = _pictures!.Movie.Length;
        _time = _voice.Ended ? length : Math.Min(_voice.SecondsHeard, length);
        var isOver = _time > length - Engine.Time.Rounding;
        // The last picture stays on screen, so wait for it to be decoded.
        _pictures.Show(_texture!, _time, _time + Engine.Time.RealDelta, waits: isOver || Application.IsRepeatable);
        if (_pictures.Fault is { } fault) Fail(fault);
        else if (isOver) End();
    }
}
