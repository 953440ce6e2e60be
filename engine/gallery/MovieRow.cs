namespace Engine;

/// <summary>Plays a movie out of a bundle and one out of the package.</summary>
public sealed class MovieRow : MediaRow
{
    static readonly Rect s_picture = new(2, 2, 288, 162);

    /// <summary>The bundle's file and the movie in it.</summary>
    public string bundle = "", clip = "";

    /// <summary>The other movie's file, also below the streaming folder.</summary>
    public string file = "";

    VideoPlayer _player = null!;
    string _fault = "";

    protected override void CreateStep()
    {
        _player = Object.Add<VideoPlayer>();
        _player.Failed += reason => _fault = reason;
    }

    public override void Draw()
    {
        Gui.Draw(s_picture, _player.Texture ? Color.White : Color.Black, _player.Texture);
        using var area = Gui.Area(new(s_picture.XMax + 14, 0, 600, s_picture.height));
        using (Gui.Row())
        {
            if (Gui.Button("From the bundle")) Show(Load(), "");
            if (Gui.Button("From the package")) Show(null, $"{Application.StreamingPath}/{file}");
        }
        using (Gui.Row())
        {
            if (Gui.Button("Play")) _player.Play();
            if (Gui.Button("Pause")) _player.Pause();
            if (Gui.Button("Stop")) _player.Stop();
        }
        var state = _player.IsPlaying ? "under way" : _player.IsPrepared ? "ended" : "stopped";
        Say(_fault != "" ? _fault : $"{_player.Time:0.0} of {_player.Length:0.0} s, {state}");
    }

    /// <summary>Loads the clip and unloads its bundle again; the clip stays usable.</summary>
    VideoClip? Load()
    {
        var opened = AssetBundle.LoadFromFile($"{Application.StreamingPath}/{bundle}");
        if (!opened) return null;
        var movie = opened.LoadAsset<VideoClip>(clip);
        opened.Unload(false);
        return movie;
    }

    void Show(VideoClip? movie, string path)
    {
        _fault = "";
        _player.Stop();
        _player.Clip = movie;
        _player.Url = path;
        _player.Play();
    }
}
