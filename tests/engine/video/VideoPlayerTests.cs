using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Threading;
using Engine;
using Tests.engine.graphics;
using Tests.engine.sound;
using Xunit;

namespace Tests.engine.video;

public sealed class VideoPlayerTests
{
    const float Frame = TestGame.Frame;

    /// <summary>Game frames for each picture.</summary>
    const int Frames = 3;

    [Theory]
    [InlineData("clip")]
    [InlineData("bundle unloaded")]
    [InlineData("streaming")]
    [InlineData("without sound")]
    public void Each_picture_comes_with_its_sound(string source)
    {
        using var content = new TemporaryContent { ["art/bundle.txt"] = "_movie_bundle" };
        Directory.CreateDirectory(content.Source + "/movies");
        foreach (var folder in new[] { "art", "movies" })
            File.WriteAllBytes($"{content.Source}/{folder}/Intro.avi", SampleMovie.Write(sound: source != "without sound"));
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package, Display = Display.OffScreen });
        var heard = new Recording();
        var player = new SceneObject().Add<VideoPlayer>();
        var bundle = AssetBundle.LoadFromFile($"{Application.StreamingPath}/Bundles/Android/_movie_bundle", 10)!;
        if (source == "streaming") player.Url = Application.StreamingPath + "/Movies/Intro.mp4";
        else player.Clip = bundle.LoadAsset<VideoClip>("Intro");
        player.Prepared += () => Assert.True(player.IsPrepared);
        player.Prepared += player.Play;

        player.Prepare();
        Assert.False(player.IsPrepared || player.IsPlaying);
        if (source == "bundle unloaded") bundle.Unload(true);
        for (var frame = 1; frame < SampleMovie.Count * Frames; frame++)
        {
            game.Step();
            Assert.True(player.IsPlaying);
            Assert.Equal(frame * Frame, player.Time, 3);
            Assert.Equal($"{frame}: {SampleMovie.Grey(frame / Frames)} over 0", $"{frame}: {Seen(player)}");
        }
        game.Step(2);
        Assert.Equal((false, true, player.Length, 1f), (player.IsPlaying, player.IsPrepared, player.Time, player.Length));
        Assert.Equal($"{SampleMovie.Grey(9)} over 0", Seen(player));
        for (var i = 0; i < SampleMovie.Count; i++)
        {
            var loudness = heard.Loudness(SampleMovie.Pitch(i), i / 10.0 + 0.01, i / 10.0 + 0.09);
            Assert.Equal(source == "without sound" ? 0 : 0.49, loudness, 0.02);
        }
        Assert.Empty(game.Log);
    }

    [Fact]
    public void A_pause_of_any_kind_stops_picture_and_sound_and_is_no_end()
    {
        using var game = new TestGame();
        var player = Open(game, SampleMovie.Write());
        var heard = new Recording();
        player.Play();
        game.Step(4);
        (Action Begin, Action End)[] pauses =
        [
            (player.Pause, player.Play),
            (() => player.Object.SetActive(false), () => player.Object.SetActive(true)),
            (() => Application.Pause(true), () => Application.Pause(false)),
        ];
        foreach (var (begin, end) in pauses)
        {
            var time = player.Time;
            begin();
            game.Step(30);
            Assert.True(player.IsPlaying && player.IsPrepared);
            Assert.Equal(time, player.Time, 0.011);
            end();
            game.Step(2);
            Assert.InRange(player.Time - time, Frame - 0.001, 2 * Frame + 0.011);
        }
        Time.Scale = 0;
        game.Step(30);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void Stop_lets_go_of_everything_and_another_play_begins_anew()
    {
        using var game = new TestGame();
        var heard = new Recording();
        var player = Open(game, SampleMovie.Write());
        player.Output = new SceneObject().Add<AudioSource>();
        player.Volume = 0.5f;
        player.Output.Volume = 0.5f;
        player.Play();
        game.Step(5);
        player.Stop();
        Assert.Equal((false, false, 0f, false), (player.IsPlaying, player.IsPrepared, player.Time, (bool)player.Texture));
        game.Step(4);
        Assert.InRange(heard.Loudness(SampleMovie.Pitch(0), 0.05, 0.1), 0.11, 0.13);
        Assert.Equal(0, heard.Loudness(SampleMovie.Pitch(1), 0.25, 0.3), 0.001);

        for (var round = 0; round < 2; round++)
        {
            player.Play();
            game.Step(2);
            Assert.Equal(SampleMovie.Grey(0), ((Color32)player.Texture!.GetPixel(0, SampleMovie.Side - 1)).r);
            game.Step(40);
            Assert.False(player.IsPlaying);
        }
    }

    [Fact]
    public void Without_waiting_every_due_picture_comes_in_the_end()
    {
        var pictures = new MoviePictures(new Movie(SampleMovie.Write()));
        var texture = new Texture2D(1, 1);
        pictures.ShowFirst(texture);
        foreach (var due in new[] { 0, 1, 2, 7, 8 })
            Assert.True(SpinWait.SpinUntil(() =>
            {
                // The second time is estimated from the last frame's length. Picture 1 follows a frame of a second.
                pictures.Show(texture, due * 0.1, due * 0.1 + (due == 1 ? 1 : Frame), waits: false);
                Assert.InRange(texture.GetPixels()[^1].r, 0, SampleMovie.Grey(due));
                return texture.GetPixels()[^1].r == SampleMovie.Grey(due);
            }, TimeSpan.FromSeconds(20)), $"picture {due}");
    }

    [Fact]
    public void Empty_and_damaged_pictures_leave_the_last_one_standing()
    {
        using var game = new TestGame();
        var player = Open(game, SampleMovie.Write(change: pictures =>
        {
            pictures[0] = pictures[0][..40];
            pictures[3] = [];
            pictures[5] = pictures[5][..^30];
        }));
        player.Play();
        var seen = new List<int>();
        for (var i = 0; i < SampleMovie.Count; i++, game.Step(Frames)) seen.Add((player.Texture!.GetPixels()[^1].r - 20) / 20);
        Assert.Equal([1, 1, 2, 2, 4, 4, 6, 7, 8, 9], seen);
    }

    public static TheoryData<string, byte[]> Faulty => new()
    {
        { "find file", [] },
        { "expected an AVI file", "no movie"u8.ToArray() },
        { "with room for", SampleMovie.Write()[..^100] },
        { "no pictures", SampleMovie.Write(change: pictures => Array.Fill(pictures, [])) },
        { "can be decoded", SampleMovie.Write(change: pictures => Array.Fill(pictures, [1, 2, 3])) },
        { "found \"H264\"", Replace(SampleMovie.Write(), "MJPG", "H264") },
        { "can't be played", Replace(SampleMovie.Write(), "\u0001\0\u0001\0\u0044\u00ac", "\u0055\0\u0001\0\u0044\u00ac") },
    };

    [Theory]
    [MemberData(nameof(Faulty))]
    public void What_cannot_be_played_fails_once_with_the_reason(string reason, byte[] file)
    {
        using var game = new TestGame();
        var player = new SceneObject().Add<VideoPlayer>();
        player.Url = game.Folder + "/test.mp4";
        if (file.Length > 0) File.WriteAllBytes(player.Url, file);
        var faults = new List<string>();
        player.Failed += faults.Add;
        player.Play();
        Assert.True(player.IsPlaying);
        game.Step(3);
        Assert.Contains(reason, Assert.Single(faults));
        Assert.Contains(faults[0], Assert.Single(game.Log).Text);
        Assert.False(player.IsPlaying || player.IsPrepared);
    }

    [Fact]
    public void Large_movies_go_on_in_further_parts()
    {
        using var game = new TestGame();
        var path = game.Folder + "/large.avi";
        var movie = SampleMovie.Write();
        var content = movie[(Find(movie, "movi") - 8)..];
        using (var file = File.Create(path))
        {
            file.Write(movie);
            // Two parts that begin with almost 4 GB of nothing, which take no room on the disk.
            for (var part = 0; part < 2; part++)
            {
                const uint Nothing = 0xf000_0000;
                file.Write("RIFF"u8);
                file.Write(BitConverter.GetBytes(Nothing + 12 + (uint)content.Length));
                file.Write("AVIXJUNK"u8);
                file.Write(BitConverter.GetBytes(Nothing));
                file.Position += Nothing;
                file.Write(content);
            }
        }
        var player = new SceneObject().Add<VideoPlayer>();
        player.Url = path;
        player.Play();
        game.Step(2 + 25 * Frames);
        Assert.Equal(3, player.Length);
        Assert.Equal(SampleMovie.Grey(5), player.Texture!.GetPixels()[^1].r);
    }

    static int Find(byte[] bytes, string text) => bytes.AsSpan().IndexOf(Encoding.Latin1.GetBytes(text));

    static byte[] Replace(byte[] bytes, string text, string other)
    {
        for (int at; (at = Find(bytes, text)) >= 0;) Encoding.Latin1.GetBytes(other).CopyTo(bytes, at);
        return bytes;
    }

    static VideoPlayer Open(TestGame game, byte[] movie)
    {
        var player = new SceneObject().Add<VideoPlayer>();
        player.Url = game.Folder + "/movie.mp4";
        File.WriteAllBytes(player.Url, movie);
        player.Prepare();
        game.Step(seconds: 0);
        return player;
    }

    /// <summary>The grey in the upper and in the lower half of the player's texture, as "40 over 0".</summary>
    static string Seen(VideoPlayer player)
    {
        var target = new RenderTexture(SampleMovie.Side, SampleMovie.Side);
        Graphics.Blit(player.Texture, target);
        var pixels = Pixels.Read(target);
        SceneObject.DestroyNow(target);
        return $"{pixels[^1].r} over {pixels[0].r}";
    }
}
