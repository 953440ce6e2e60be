using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using OrbFS;
using Veltra.Framework;

namespace KZ;

/// <summary>
/// Plays a movie in the raw image of its object, at the music's volume, and calls back once at its end. A movie that is missing
/// or damaged is logged and ends in the next frame. Starting a movie drops the one that plays, together with its callback.
/// </summary>
public class VideoPlayerHelper : ScriptComponent
{
    static AssetBundle? sMovieBundles;

    /// <summary>Optional. Its volume and mute apply to the movie's sound too.</summary>
    public AudioSource? source;

    /// <summary>The cameras of the 2D character views, which are hidden while a movie runs.</summary>
    readonly List<SceneObject> _activeLive2dObjs = [];

    RawImage? image;

    /// <summary>The image's own colour, which shows while there is no picture.</summary>
    Color _emptyColor;

    /// <summary>Null when the current movie is missing or has failed.</summary>
    VideoPlayer? vp;

    Action? _movieFinishCallback;

    /// <summary>The frame in which the current movie was started; null once its end has been reported.</summary>
    int? _startFrame;

    static VideoPlayerHelper() => Game.Ended += static () => sMovieBundles = null;

    /// <summary>In bundle mode the path's last segment names a clip of the movie bundle; else it is a file of the app package.</summary>
    public void Play(string? moviePath, Action? finishCallback, bool isBundleMode)
    {
        moviePath ??= "";
        if (isBundleMode) PlayClip(GetVideoClip(moviePath), moviePath, finishCallback);
        else PlayFile(moviePath, finishCallback);
    }

    public void Play(VideoClip? clip, Action? finishCallback) => PlayClip(clip, "(no clip)", finishCallback);

    /// <summary>Ends the movie now; its callback runs inside this call.</summary>
    public void StopCurrentMovie()
    {
        RemovePlayer();
        _FinishCallback();
    }

    /// <summary>Clips in bundles have no extension.</summary>
    private protected static string WithoutExtensions(string path) => path.Replace(".wav", "").Replace(".mp4", "");

    private protected static string ClipName(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>The path is only for the log, in case the clip is null.</summary>
    private protected void PlayClip(VideoClip? clip, string moviePath, Action? finishCallback)
    {
        var player = _Play(finishCallback, moviePath, isMovieExist: clip != null);
        if (!player) return;
        player.Clip = clip;
        player.Play();
    }

    protected override void CreateStep()
    {
        image = Get<RawImage>();
        if (image) _emptyColor = image.Color;
    }

    protected override void FrameStep()
    {
        if (_startFrame is null || _startFrame == Time.Frame) return;
        if (vp && vp.IsPrepared && image)
        {
            image.Texture = vp.Texture;
            image.Color = Color.White;
        }
        if (vp && vp.IsPlaying) return;
        Log.Line("_movieFinishCallback");
        _FinishCallback();
    }

    protected override void DisableStep() => ShowOrHideLive2D(show: true);

    protected override void DestroyStep()
    {
        RemovePlayer();
        if (sMovieBundles) sMovieBundles.Unload(false);
    }

    static VideoClip? GetVideoClip(string moviePath)
    {
        if (!sMovieBundles)
        {
            var path = OrbFSUtils.GetApplicationStreamPath() + KZAssetBundleUtils.GetPlatBundlePath("_movie_bundle");
            sMovieBundles = KZAssetBundleUtils.LoadABFromFile(path, isPreferFile: true);
        }
        return sMovieBundles ? sMovieBundles.LoadAsset<VideoClip>(ClipName(moviePath)) : null;
    }

    void PlayFile(string moviePath, Action? finishCallback)
    {
        var url = $"{Application.StreamingPath}/{moviePath}";
        // The entry's name must match exactly, so a path with ".." finds nothing.
        using var package = AppPackage.Open();
        var entry = package?.GetEntry("assets/" + moviePath);
        var player = _Play(finishCallback, url, isMovieExist: entry is not null);
        if (!player) return;
        player.Url = url;
        player.Play();
    }

    /// <summary>Begins a new play and returns its player, which still needs its movie; null when there is no such movie.</summary>
    VideoPlayer? _Play(Action? finishCallback, string moviePath, bool isMovieExist)
    {
        FindLive2D();
        ShowOrHideLive2D(show: false);
        RemovePlayer();
        _movieFinishCallback = finishCallback;
        _startFrame = Time.Frame;
        if (!isMovieExist)
        {
            Log.Error($"movie {moviePath} is not exist");
            return null;
        }
        vp = Object.Add<VideoPlayer>();
        vp.Output = source;
        vp.Volume = Utils.IsMusicOn() ? Utils.GetMusicVolume() / 100 : 0;
        vp.Failed += _ => RemovePlayer();
        return vp;
    }

    void RemovePlayer()
    {
        if (!vp) return;
        // The texture is destroyed with the player, and an image without a texture would flash white.
        if (image && image.Texture == vp.Texture) image.Color = _emptyColor;
        vp.Stop();
        SceneObject.Destroy(vp);
        vp = null;
    }

    void _FinishCallback()
    {
        ShowOrHideLive2D(show: true);
        // Cleared before the call, because the callback may start the next movie.
        var callback = _movieFinishCallback;
        _movieFinishCallback = null;
        _startFrame = null;
        callback?.Invoke();
    }

    /// <summary>The cameras above live figures, which would be drawn over the movie.</summary>
    void FindLive2D()
    {
        _activeLive2dObjs.RemoveAll(static view => !view);
        foreach (var figure in SceneObject.FindAll<UILive2D>())
        {
            var above = figure.Transform.Parent;
            if (above && above.Get<Camera>() && !_activeLive2dObjs.Contains(above.Object)) _activeLive2dObjs.Add(above.Object);
        }
    }

    void ShowOrHideLive2D(bool show)
    {
        foreach (var view in _activeLive2dObjs)
            if (view) view.SetActive(show);
    }
}
