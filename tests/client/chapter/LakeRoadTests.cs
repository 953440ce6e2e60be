/*
 * Plays the LakeRoad scene of the sample package and checks where its layers lie, which shader
 * keywords its materials carry and how bright its frames are. Start builds a new game for each
 * test, loads the scene and steps it twice, and the test disposes of that game at its end. The
 * first two tests run without a display, while the third draws off screen because it measures
 * pixels.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public sealed class LakeRoadTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>Layers move with the camera. One that begins at a wrong height is missing on its floor, or hangs in the sky.</summary>
    [Theory]
    [InlineData("Harbour", 0)]
    [InlineData("Marsh", 100)]
    [InlineData("Shrine", 200)]
    public void All_layers_of_a_place_are_there_when_the_camera_comes_to_it(string name, float height)
    {
        using var game = Start();
        var camera = Camera.Main!.Transform;
        camera.Position = camera.Position with { x = 0, y = camera.Position.y + height };
        game.Step(2);
        var place = SceneObject.Find(name)!.Transform;
        // Inactive layers are left out. The others must sit at x 0 and at the camera's added
        // height, so for Marsh at (0, 100, 0), within a hundredth.
        Assert.All(Enumerable.Range(0, place.ChildCount).Select(place.GetChild).Where(layer => layer.Object.Active),
            layer => Assert.True((layer.Position - new Vector3(0, height, 0)).Length < 0.01f, $"{layer.Name} is at {layer.Position}"));
    }

    [Fact]
    public void Places_keep_no_light_of_the_hour_for_other_scenes()
    {
        using var game = Start();
        // The materials are fetched before the scene changes, since the second check needs the
        // same ones after LakeRoad has gone.
        var materials = DynamicWeather.instance!.m_Materials;
        Assert.All(materials, material => Assert.Contains("LIGHTMAP_SWITCH", material.Keywords));
        Assert.True(ResourcesLoad.LoadScene("Arena"));
        game.Step(2);
        Assert.All(materials, material => Assert.DoesNotContain("LIGHTMAP_SWITCH", material.Keywords));
    }

    /// <summary>The director draws with a copy of the level's camera, and so with copies of its rain and snow.</summary>
    [Fact]
    public void Night_and_rain_are_seen_once_the_director_has_taken_the_camera()
    {
        using var game = Start(Display.OffScreen);
        KZCameraManager.InitCamera();
        var level = SDSceneLevel.GetElement("LakeRoad")!;
        KZLevelController.getInstance.OnEnterLevel(level);
        int evening = Brightness();
        // The hour is changed in the table row itself, and the level is entered again to take it
        // up.
        level.StartHour = 21;
        KZLevelController.getInstance.OnEnterLevel(level);
        int night = Brightness();
        Assert.True(night < evening * 0.8f, $"{evening} in the evening, {night} by night");

        // The night is measured before this first tick, so the rain that the tick brings is the
        // difference between the two sums.
        KZLevelController.getInstance.TickLevel(TestGame.Frame);
        int rain = Brightness();
        Assert.True(rain > night * 1.02f, $"{night} by night, {rain} with rain");

        int Brightness()
        {
            game.Step(2);
            return Screen.Capture().Sum(static color => color.r + color.g + color.b);
        }
    }

    TestGame Start(Display display = Display.None)
    {
        var game = new TestGame(options => options with
        {
            Package = sample.File, Scene = "", Display = display, Width = 320, Height = 180,
        });
        // The tables must be marked before LoadScene, or they would go with the empty first scene.
        SceneObject.KeepAcrossScenes(TestTables.Start().Object);
        Assert.True(ResourcesLoad.LoadScene("LakeRoad"));
        game.Step(2);
        return game;
    }
}
