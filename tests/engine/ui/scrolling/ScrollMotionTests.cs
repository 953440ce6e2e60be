/*
 * Checks the arithmetic of scrolling without a game or a canvas: ScrollMotion gets rectangles, a
 * place and a speed, and returns the new place. Speed goes in by reference, so a test that glides
 * over several frames has to pass the same variable on. The expected numbers hold for frames of a
 * thirtieth of a second.
 */
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui.scrolling;

public sealed class ScrollMotionTests
{
    const float Frame = 1f / 30;

    /// <summary>
    /// The upper edge is at 250 and that of Content at 250 plus the distance passed, so the limits
    /// are 0, where the tops meet, and 500, where the bottoms meet.
    /// </summary>
    static readonly Rect s_view = new(-250, -250, 500, 500);

    /// <summary>Content of 1,000 units, scrolled down by the given distance.</summary>
    static Rect Content(float passed) => new(-250, -750 + passed, 500, 1000);

    [Theory]
    [InlineData(1, 49.5f)]
    [InlineData(2, 99.1f)]
    public void Pulled_content_gives_way(float scale, float expected)
    {
        var motion = new ScrollMotion { RubberScale = scale };
        // A pull of 100 beyond a limit moves the content by 49.5, and twice the scale by about
        // twice as much. The lower limit mirrors the upper one.
        Assert.Equal(expected, motion.Drag(s_view, Content(0), default, new(0, -100)).y * -1, 0.05f);
        Assert.Equal(500 + expected, motion.Drag(s_view, Content(500), new(0, 500), new(0, 600)).y, 0.05f);
    }

    [Fact]
    public void Let_go_it_slows_down_and_stops()
    {
        var motion = new ScrollMotion();
        var speed = new Vector2(0, 1000);
        var place = motion.Glide(s_view, Content(100), new(0, 100), ref speed, Frame);
        Assert.Equal(935.4f, speed.y, 0.05f);
        // The place uses the speed already slowed down: 100 + 935.4 / 30 = 131.2.
        Assert.Equal(100 + speed.y * Frame, place.y, 1e-3f);
        // The same slowing would leave 0.98, and so small a speed becomes zero.
        speed.y = 1.05f;
        motion.Glide(s_view, Content(100), new(0, 100), ref speed, Frame);
        Assert.Equal(0, speed.y);
    }

    [Fact]
    public void A_spring_takes_it_back()
    {
        var motion = new ScrollMotion();
        var speed = Vector2.Zero;
        var place = new Vector2(0, -100);
        foreach (var expected in (float[])[85.57f, 61.51f])
        {
            // The rectangle must be built anew from the last place. The steps grow from 14.43 to
            // 24.06 as the spring gains speed.
            place = motion.Glide(s_view, Content(place.y), place, ref speed, Frame);
            Assert.Equal(-expected, place.y, 0.01f);
        }
    }

    [Theory]
    [InlineData(ScrollView.MovementType.Clamped, -50, 0)]
    [InlineData(ScrollView.MovementType.Clamped, 600, 500)]
    [InlineData(ScrollView.MovementType.Elastic, -50, -50)]
    [InlineData(ScrollView.MovementType.Unrestricted, 600, 600)]
    public void Only_a_clamped_wheel_stops_at_the_limits(ScrollView.MovementType movement, float to, float expected)
    {
        var motion = new ScrollMotion { Horizontal = false, Movement = movement, Sensitivity = 50 };
        // The wheel's turn times the sensitivity gives the wanted distance: -3 * 50 = -150 leads
        // from 100 to -50.
        Assert.Equal(expected, motion.Turn(s_view, Content(100), new(0, 100), new((to - 100) / 50, 0.1f)).y, 1e-3f);
    }

    [Fact]
    public void A_frame_without_length_changes_nothing()
    {
        var speed = new Vector2(0, 300);
        Assert.Equal(speed, ScrollMotion.Follow(speed, default, 0));
        // The content is 100 beyond its limit, yet no time means no spring.
        Assert.Equal(new Vector2(0, -100), new ScrollMotion().Glide(s_view, Content(-100), new(0, -100), ref speed, 0));
        Assert.Equal(300, speed.y);
    }
}
