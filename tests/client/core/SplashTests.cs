/*
 * Boots a small package made on the spot, with the splash of the case in its boot prefab, and
 * counts frames until the launcher scene has its object. That count gives the time the splash
 * took, and the log tells whether it complained.
 */
using System.Linq;
using Engine;
using Xunit;

namespace Tests.client.core;

/// <summary>The first scene with other splashes than the sample's.</summary>
public sealed class SplashTests
{
    [Theory]
    [InlineData("<DefaultSplashImage/>", 2, null)]
    [InlineData("<RawImage/><DefaultMoviePlay moviePath='Movies/Lost.mp4'/>", 0.2, "movie Movies/Lost.mp4 is not exist")]
    public void The_launcher_scene_follows_a_still_picture_and_a_missing_movie(string splash, double seconds, string? error)
    {
        using var content = new TemporaryContent
        {
            ["settings/game.txt"] = "start.scene = Boot",
            ["scenes/Boot.scene"] = "<Scene><Object><KZGameBooter/></Object></Scene>",
            ["scenes/KZLauncher_Lua.scene"] = "<Scene><Object name='Launcher'/></Scene>",
            ["templates/bundle.txt"] = "_boot_bundle",
            ["templates/UIBootMovie.prefab"] = $"<Object>{splash}</Object>",
            ["templates/start/bundle.txt"] = "_default_bundle",
            ["templates/start/LoginMainScene.prefab"] = "<Object/>",
        };
        content.Pack();
        using var game = new TestGame(o => o with { Package = content.Package });
        var frames = 0;
        // A hundred frames of 0.1 s bound the wait, so a launcher that never comes fails the range
        // check at 10 s instead of hanging the test.
        for (; frames < 100 && !SceneObject.Find("Launcher"); frames++) game.Step(seconds: 0.1f);
        Assert.InRange(frames * 0.1, seconds, seconds + 0.25);
        Assert.Equal(error, game.Log.SingleOrDefault(line => line.Kind != LogKind.Log).Text);
    }
}
