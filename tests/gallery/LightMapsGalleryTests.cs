/*
 * Lets the light-map scene run through its weather and compares three fixed pixels by day and by
 * night. The time is cumulative: the checks look at 8, 14 and 18 seconds after the start, so
 * changing one wait shifts all later ones.
 */
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests.gallery;

public sealed class LightMapsGalleryTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Fact]
    public void The_quay_goes_through_day_night_with_rain_and_a_day_with_snow()
    {
        using var game = new TestGame(o => o with
        {
            Package = sample.File, Scene = "gallery/light-maps", Display = Display.OffScreen, Width = 320, Height = 180,
        });
        // Away from the lantern; in the sky; on the large crate.
        (int X, int Y)[] points = [(300, 30), (20, 170), (98, 60)];
        // Moves the game on first, then returns red + green + blue, 0 to 765, for each point in
        // the order of the list. The 320 is the width of the game's picture.
        int[] LightAfter(float seconds)
        {
            game.Step((int)(seconds / TestGame.Frame));
            var picture = Screen.Capture();
            return [.. points.Select(point => picture[point.Y * 320 + point.X]).Select(color => color.r + color.g + color.b)];
        }

        var day = LightAfter(8);
        Assert.False(DynamicWeather.instance!.RainEffect!.Enabled);
        var night = LightAfter(6);
        Assert.True(DynamicWeather.instance.RainEffect.Enabled);
        // Each point must lose more than a fifth of its light: 300 by day demands less than 240 by
        // night.
        Assert.All(day.Zip(night),
            pair => Assert.True(pair.Second < pair.First * 0.8f, $"{string.Join(' ', day)} by day, {string.Join(' ', night)} by night"));
        LightAfter(4);
        Assert.Equal((false, true), (DynamicWeather.instance.RainEffect.Enabled, DynamicWeather.instance.SnowEffect!.Enabled));
        Assert.Empty(game.Complaints);
    }
}
