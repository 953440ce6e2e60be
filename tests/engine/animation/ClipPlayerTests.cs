/*
 * Checks how a ClipPlayer takes an object through a clip: where it starts, ends, repeats and gives
 * way to another clip. The tests start a TestGame, call Play and then advance the frames
 * themselves with Step. Results are read from the transform, since the clips move one component in
 * a straight line and so reveal their time. The first frame after Play shows the starting time
 * itself, so n frames cover n - 1 quarters of a second.
 */
using System;
using Engine;
using Xunit;

namespace Tests.engine.animation;

public class ClipPlayerTests
{
    /// <summary>
    /// A power of two, so that sums of frames are exact and times can be compared without a
    /// tolerance.
    /// </summary>
    const float Quarter = 0.25f;

    static ClipPlayer Player(params AnimationClip[] clips)
    {
        var player = new SceneObject("player").Add<ClipPlayer>();
        foreach (var clip in clips) player.Add(clip, clip.Name);
        return player;
    }

    [Theory]
    // Frames of a quarter second; the clip runs from 0 to 4 in one second. Expected: place, time, still playing.
    [InlineData("forwards", 1, 0, 0, true)]
    [InlineData("forwards", 3, 2, 0.5, true)]
    [InlineData("forwards", 5, 4, 1, false)]
    [InlineData("forwards", 9, 4, 1, false)]
    [InlineData("from a set time", 2, 3, 0.75, true)]
    [InlineData("backwards from the end", 1, 4, 1, true)]
    [InlineData("backwards from the end", 4, 1, 0.25, true)]
    [InlineData("backwards from the end", 9, 0, 0, false)]
    [InlineData("again after the end", 7, 1, 0.25, true)]
    [InlineData("again after the end, from a set time", 7, 3, 0.75, true)]
    [InlineData("again backwards after the end", 7, 3, 0.75, true)]
    [InlineData("again while it plays", 3, 2, 0.5, true)]
    [InlineData("looped", 8, 3, 1.75, true)]
    [InlineData("to and fro", 8, 1, 1.75, true)]
    public void Plays_from_where_its_time_stands_and_keeps_its_end(string how, int frames, float place, float time, bool playing)
    {
        using var game = new TestGame();
        var player = Player(Clips.Moving("move", 0, 4));
        var state = player["move"]!;
        if (how == "from a set time") state.Time = 0.5f;
        if (how == "backwards from the end")
        {
            state.NormalizedTime = 1;
            state.Speed = -1;
        }
        // Eight frames bring the time to 1.75 in both modes. A loop reads the clip at 0.75, place
        // 3; to and fro reads it on the way back at 0.25, place 1.
        if (how == "looped") state.Wrap = WrapMode.Loop;
        if (how == "to and fro") state.Wrap = WrapMode.PingPong;
        player.Play("move");
        for (var i = 0; i < frames; i++)
        {
            // The clip ended in the fifth frame. Played again, frame 6 shows time 0 and frame 7
            // shows 0.25, place 1. With speed -1 it starts over from 1, so frame 7 shows 0.75,
            // place 3.
            if (i == 5 && how.StartsWith("again", StringComparison.Ordinal))
            {
                if (how.EndsWith("set time", StringComparison.Ordinal)) state.Time = 0.5f;
                if (how.Contains("backwards")) state.Speed = -1;
                player.Play("move");
            }
            // Playing a clip that already plays must not rewind it, or the time would still be 0
            // after three frames.
            if (how == "again while it plays") player.Play("move");
            game.Step(seconds: Quarter);
        }
        Assert.Equal((place, time, playing), (player.Transform.LocalPosition.x, state.Time, player.IsPlaying));
    }

    [Fact]
    public void Playing_one_clip_stops_the_others_and_leaves_what_they_moved()
    {
        using var game = new TestGame();
        var player = Player(Clips.Moving("move", 0, 4), Clips.Moving("turn", 1, 5, member: "scale"));
        player.Play("move");
        game.Step(3, Quarter);
        player.Play("turn");
        game.Step(2, Quarter);
        // The first clip stopped at 0.5 and leaves x at 2; the second is at 0.25, which makes the
        // scale 1 + 0.25 * 4 = 2.
        Assert.Equal((false, true, 2, 2),
            (player["move"]!.IsPlaying, player["turn"]!.IsPlaying, player.Transform.LocalPosition.x, player.Transform.LocalScale.x));
        Assert.False(player.Play("fly"));
        Assert.True(player["turn"]!.IsPlaying);
    }

    [Fact]
    public void Parts_without_a_curve_are_left_to_others()
    {
        using var game = new TestGame();
        var player = Player(Clips.Moving("move", 0, 4));
        player.Play("move");
        game.Step(2, Quarter);
        // The clip has a curve for x only: the next frame overwrites x with 2 and must keep y and
        // z.
        player.Transform.LocalPosition = new(9, 9, 9);
        game.Step(seconds: Quarter);
        Assert.Equal(new Vector3(2, 9, 9), player.Transform.LocalPosition);
    }

    [Fact]
    public void The_default_clip_plays_with_the_object_and_starts_anew_each_time()
    {
        using var game = new TestGame();
        var template = new SceneObject(new Transform());
        var written = new ClipPlayer { Clip = Clips.Moving("open", 0, 4) };
        template.AttachRaw(written);
        var player = SceneObject.Copy(written);
        Assert.True(player.IsPlaying);
        game.Step(3, Quarter);
        player.Object.SetActive(false);
        Assert.False(player.IsPlaying);
        player.Object.SetActive(true);
        // Two frames from the start reach 0.25 and x = 1. Had the clip gone on from 0.5, x would
        // be at least 2.
        game.Step(2, Quarter);
        Assert.Equal(1, player.Transform.LocalPosition.x);
    }
}
