/*
 * Plays the sample movie, about a second long, through VideoPlayerHelper and MoviePlay and checks
 * picture, sound, callbacks and cleanup. The movie package is written once and shared by the tests
 * of the class, while each test starts its own game from it. NewScreen builds a black image with a
 * player on it, and End makes callbacks that add their name to _ends, so that list shows which
 * movies ended, in what order and how often.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;
using KZ;
using Tests.engine.sound;
using Tests.engine.video;
using Xunit;

namespace Tests.client.render;

public sealed class MovieTests(MovieContent content) : IClassFixture<MovieContent>, IDisposable
{
    readonly TestGame _game = new(o => o with { Package = content.Package });
    readonly List<string> _ends = [];

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// In bundle mode the folder is ignored and the last part of the path names the movie.
    /// Otherwise the path counts, but its mp4 ending still finds the packed avi.
    /// </summary>
    [Theory]
    [InlineData("Any/Folder/Intro", true, "true", 0.8)]
    [InlineData("Movies/Intro.mp4", false, "true", 0.8)]
    [InlineData("Intro", true, "false", 0)]
    public void A_movie_shows_in_the_image_at_the_musics_volume_and_ends_once(string path, bool isBundleMode, string isOn, double volume)
    {
        Utils.SetPrefString("MusicIsOn", isOn);
        var heard = new Recording();
        var screen = NewScreen<VideoPlayerHelper>();
        var image = screen.Get<RawImage>()!;
        screen.Play(path, End("end"), isBundleMode);
        Assert.Equal(Color.Black, image.Color);
        _game.Step(28);
        Assert.Equal((Color.White, SampleMovie.Side, 0), (image.Color, image.Texture!.Width, _ends.Count));
        _game.Step(10);
        // The movie is already over, so stopping it now must not call the callback a second time.
        screen.StopCurrentMovie();
        Assert.Equal(["end"], _ends);
        Assert.Single(_game.Log, line => line.Text == "_movieFinishCallback");
        // The sound is measured between 0.31 and 0.39 s, inside the fourth tenth of the movie.
        // With music on, 0.49 * 0.8 gives 0.392; with music off, silence.
        Assert.Equal(0.49 * volume, heard.Loudness(SampleMovie.Pitch(3), 0.31, 0.39), 0.02);
        Assert.Empty(_game.Complaints);
    }

    /// <summary>
    /// The fourth path would lead back to an existing movie but is refused for leaving the assets
    /// folder. The callback must wait for the next frame, so a caller never gets it from inside
    /// Play.
    /// </summary>
    [Theory]
    [InlineData("Outro", true, "movie Outro is not exist")]
    [InlineData(null, true, "is not exist")]
    [InlineData("Movies/Outro.mp4", false, "assets/Movies/Outro.mp4 is not exist")]
    [InlineData("../assets/Movies/Intro.mp4", false, "is not exist")]
    [InlineData("Movies/Damaged.mp4", false, "Damaged.mp4")]
    public void A_movie_that_cant_be_played_is_logged_and_ends_in_the_next_frame(string? path, bool isBundleMode, string line)
    {
        NewScreen<VideoPlayerHelper>().Play(path, End("end"), isBundleMode);
        Assert.Empty(_ends);
        _game.Step();
        Assert.Single(_ends);
        _game.Step(3);
        Assert.Single(_ends);
        Assert.Contains(line, Assert.Single(_game.Complaints));
    }

    [Fact]
    public void A_movie_hides_the_views_of_live_figures_until_it_ends()
    {
        var view = new SceneObject();
        view.Add<Camera>();
        EngineUtils.AddChild(view, null).Add<UILive2D>();
        var screen = NewScreen<VideoPlayerHelper>();
        screen.Play("Intro", End("end"), true);
        Assert.False(view.Active);
        _game.Step(60);
        Assert.True(view.Active);

        screen.Play("Intro", End("end"), true);
        Assert.False(view.Active);
        // Switching the screen off in mid-movie must bring the view back at once, without another
        // frame.
        screen.Object.SetActive(false);
        Assert.True(view.Active);
    }

    [Fact]
    public void Each_screen_keeps_its_own_callback_also_for_a_movie_started_from_one()
    {
        var first = NewScreen<VideoPlayerHelper>();
        var second = NewScreen<VideoPlayerHelper>();
        // The callback starts the next movie on the same screen, so ending the first must not wipe
        // the callback just set for the sequel. The other movie starts at frame 10 and ends before
        // the sequel does.
        first.Play("Intro", () => first.Play("Intro", End("sequel"), true), true);
        _game.Step(10);
        second.Play("Intro", End("second"), true);
        _game.Step(60);
        Assert.Equal(["second", "sequel"], _ends);
    }

    [Fact]
    public void A_movie_that_is_replaced_or_stopped_falls_silent()
    {
        var heard = new Recording();
        var screen = NewScreen<VideoPlayerHelper>();
        screen.Play("Intro", End("replaced"), true);
        _game.Step(5, 0.1f);
        screen.Play("Intro", End("stopped"), true);
        _game.Step(2, 0.1f);
        Assert.Single(screen.Object.GetAll<VideoPlayer>());
        screen.StopCurrentMovie();
        Assert.Equal(Color.Black, screen.Get<RawImage>()!.Color);
        _game.Step(10, 0.1f);
        Assert.Equal(["stopped"], _ends);
        // The replaced movie would be at 0.6 s here. The new one began at 0.5 s, so its second
        // tenth is heard instead, at 0.49 * 0.8. Stopped at 0.7 s, it would have reached its
        // fourth tenth at 0.8 s.
        Assert.Equal(0, heard.Loudness(SampleMovie.Pitch(6), 0.6, 0.7), 0.01);
        Assert.Equal(0.39, heard.Loudness(SampleMovie.Pitch(1), 0.61, 0.69), 0.02);
        Assert.Equal(0, heard.Loudness(SampleMovie.Pitch(3), 0.8, 0.9), 0.01);
    }

    [Fact]
    public void A_ready_made_player_destroys_its_object_at_the_end_and_the_next_loads_the_bundle_again()
    {
        for (var round = 0; round < 2; round++)
        {
            var player = NewScreen<MoviePlay>();
            player.moviePath = "Movies/Intro.mp4";
            player.movieObj = player.Object;
            _game.Step(28);
            // A destroyed component converts to false, so the player must live through frame 28
            // and be gone by frame 34.
            Assert.True(player);
            _game.Step(6);
            Assert.False(player);
        }
        Assert.Empty(_game.Complaints);
    }

    static T NewScreen<T>() where T : VideoPlayerHelper, new()
    {
        var screen = new SceneObject();
        screen.Add<RawImage>().Color = Color.Black;
        return screen.Add<T>();
    }

    Action End(string name) => () => _ends.Add(name);
}
