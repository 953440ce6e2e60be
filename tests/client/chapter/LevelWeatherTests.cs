/*
 * Drives a level's clock by hand and checks the light maps, the rain and the snow that follow from
 * it. The constructor builds a camera with both effects, a DynamicWeather with one road material,
 * and table rows with known hours. A test enters a level with Enter and then moves on with After,
 * which sets the hour, ticks the level second by second and returns the light. Light is read from
 * the road's material and Sky from the two effects, so the tests see what would be drawn and not
 * the controller's own state.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Xunit;

namespace Tests;

/// <summary>The hours and the weather of a level. The tests set the clock, and a game minute lasts a second.</summary>
public sealed class LevelWeatherTests : RenderedGame
{
    readonly Camera _camera = engine.rendering.Stage.Look(4);
    readonly Material _road = new(Shader.Find("Looks/LightMaps"));
    readonly KZLevelController _level = KZLevelController.getInstance;

    public LevelWeatherTests() : base(8, 4)
    {
        _camera.Object.Add<Rain>().Enabled = false;
        _camera.Object.Add<Snow>().Enabled = false;
        var scenery = new SceneObject();
        // The object stays inactive until camera and materials are set, because the component
        // would otherwise wake without them.
        scenery.SetActive(false);
        var weather = scenery.Add<DynamicWeather>();
        weather.m_MainCamera = _camera;
        // The first material is missing.
        weather.m_Materials = [null!, _road];
        scenery.SetActive(true);

        var (rain, snow) = (SDWeather.GetElement(1)!, SDWeather.GetElement(3)!);
        rain.TryHours = "20,21";
        rain.ContinueDuration = 150;
        // The snow thickens and thins out again within 300 minutes.
        snow.TryHours = "0,1";
    }

    static DynamicWeather Weather => DynamicWeather.instance!;

    /// <summary>The light map to which the road's material is blending, and how far it has got.</summary>
    (string Map, float Share) Light
    {
        get
        {
            // A frame has to pass before the material is read, so that it carries the latest
            // values.
            Game.Step(1, 0);
            // The map's name is the second part of the texture's name between underscores.
            return (_road.GetTexture("_NextLightmap")!.Name.Split('_')[1], _road.GetFloat("_Progress"));
        }
    }

    /// <summary>R for rain and S for snow, when they fall.</summary>
    static string Sky => (Weather.RainEffect!.Enabled ? "R" : "") + (Weather.SnowEffect!.Enabled ? "S" : "");

    [Fact]
    public void The_clock_shows_the_levels_hour_and_the_light_follows_it()
    {
        AppHelper.gameWorldZeroBasedHour = 5;
        // The clock stood at 5, and entering sets it to the level's hour. The light is complete at
        // once, without a blend from the old hour.
        Enter(17);
        Assert.Equal((17, "bright", 1), (AppHelper.gameWorldHour, Light.Map, Light.Share));

        Assert.Equal(("dark", 0), After(hours: 1, seconds: 1));
        // A full blend takes 40 seconds, so 10 seconds make a quarter. The tick that notices the
        // new hour still shows 0.
        Assert.Equal(("dark", 0.25f), After(0, 10));
        Assert.Equal(("dark", 1), After(0, 30));
        // The share stops at 1 when time goes on.
        Assert.Equal(("dark", 1), After(0, 15));

        // The level didn't tick during a battle from 18 to 7 o'clock, but its clock went on.
        Assert.Equal(("bright", 0), After(13, 1));
        // It is 8 o'clock now, but the blend begun at 7 goes on without a restart: 20 of 40
        // seconds make a half.
        Assert.Equal(("bright", 0.5f), After(1, 20));
    }

    [Theory]
    [InlineData(6, "dark")]
    [InlineData(7, "bright")]
    [InlineData(18, "dark")]
    public void A_level_opens_in_the_light_of_its_hour(int hour, string map)
    {
        Enter(hour);
        Assert.Equal((map, 1), Light);
    }

    [Fact]
    public void Without_a_duration_the_light_changes_at_once()
    {
        SDConfig.GetElement("EveningDuration")!.ConfigValue = "0";
        Enter(17);
        // The first tick already gives 1, where a blend with a duration would still be at 0.
        Assert.Equal(("dark", 1), After(1, 1));
    }

    [Fact]
    public void Rain_is_followed_by_a_clear_spell_and_snow()
    {
        var clear = SDWeather.GetElement(2)!;
        clear.WeatherType = 1;
        clear.CrossPreviousDuration = 5;
        Enter(19, "1");
        float thickest = 0;
        // Each round is one hour with 60 ticks, beginning at 20 o'clock. The rain lasts 150
        // minutes and is seen at 60 and 120, but not at 180. Snow begins at 0 o'clock, the fifth
        // round, and its 300 minutes fill five rounds.
        string[] skies = [.. Enumerable.Range(0, 14).Select(_ =>
        {
            After(1, 60);
            thickest = Math.Max(thickest, Weather.SnowEffect!.m_Layers);
            return Sky;
        })];
        Assert.Equal(["R", "R", "", "", "S", "S", "S", "S", "S", "", "", "", "", ""], skies);
        var snow = Weather.SnowEffect!;
        Assert.Equal((0.1f, 0.5f, 60), (snow.m_HorizonSpeed, snow.m_DownSpeed, thickest));
        Assert.InRange(snow.m_Layers, 0, 3);
        _level.OnExitLevel();
        // The clock stands at 9, and 11 more hours bring it to 20, when the rain would begin.
        // After the exit nothing may start.
        After(11, 60);
        Assert.Equal("", Sky);
    }

    [Fact]
    public void A_slow_change_starts_from_what_falls_already()
    {
        var row = SDWeather.GetElement(1)!;
        row.CrossPreviousDuration = 5;
        row.WeatherParam = "2,1,0";
        Enter(20, "1");
        After(0, 50);
        // The change is still under way. A jump would show the row's own 2, 1 and 0, but 0.65 and
        // 0.67 are values on the way.
        Assert.Equal((0.65f, 1, 0.67f),
            (Weather.RainEffect!.m_HorizonSpeed, Weather.RainEffect.m_WindSpeed, Weather.RainEffect.m_DownSpeed));
    }

    [Fact]
    public void A_weather_without_a_duration_is_over_at_once_and_the_next_one_comes()
    {
        SDWeather.GetElement(1)!.ContinueDuration = 0;
        SDWeather.GetElement(1)!.LinkNextID = 3;
        // With this link type the next weather comes at once, although 20 o'clock isn't among the
        // hours of the snow. Rain is still falling at that moment, hence both letters.
        SDWeather.GetElement(1)!.LinkNextType = 1;
        Enter(20, "1");
        After(0, 3);
        Assert.Equal("RS", Sky);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void A_weather_that_is_neither_rain_nor_snow_only_takes_its_time(int crossDuration)
    {
        var row = SDWeather.GetElement(1)!;
        row.WeatherType = 0;
        row.CrossPreviousDuration = crossDuration;
        row.LinkNextType = 1;
        row.LinkNextID = 3;
        Enter(20, "1");
        // These ticks are just the rain row's duration of 150 minutes. The snow must not come
        // before they are over, whether or not the row has a cross duration.
        After(0, 150);
        Assert.Equal("", Sky);
        After(0, 3);
        Assert.Equal("S", Sky);
    }

    [Theory]
    [InlineData("99", "1", "SDWeather, 99")]
    [InlineData("x", "1", "'x'")]
    [InlineData("1", "1,2", "SDWeather, 1: WeatherParam")]
    [InlineData("1", "1,2,x", "SDWeather, 1:")]
    public void A_weather_that_cannot_be_read_is_logged_and_the_others_go_on(string id, string param, string error)
    {
        SDWeather.GetElement(1)!.WeatherParam = param;
        // It is 1 o'clock, an hour of the snow but not of row 1. The faulty entry is therefore
        // reported without its hour having come, and the snow behind it in the list still falls.
        Enter(1, $"{id},3");
        After(0, 3);
        Assert.Equal("S", Sky);
        Assert.Contains(error, Assert.Single(Game.Errors));
    }

    [Fact]
    public void A_level_runs_without_light_maps_and_effects()
    {
        SceneObject.DestroyNow(Weather.Object);
        Enter(20, "1");
        // After reads only the road's material, which is still there when the weather object is
        // gone.
        After(2, 10);
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void The_weather_falls_in_front_of_the_camera_that_draws()
    {
        KZCameraManager.InitCamera();
        Game.Step();
        // The dry picture is taken before the level starts its rain, as a reference for the last
        // check.
        var dry = Screen.Capture();
        Enter(20, "1");
        After(0, 1);
        Weather.RainEffect!.m_Intensity = 50;
        Game.Step(20);
        Assert.Equal(DirectorCamera.cam, Weather.RainEffect.Get<Camera>());
        Assert.NotEqual(dry, Screen.Capture());
    }

    [Fact]
    public void The_result_of_a_battle_is_told_once()
    {
        string told = "";
        _level.finishBattleCallback = isWin =>
        {
            told += isWin;
            // The callback sets its successor while it is being called. FinishBattle must
            // therefore clear the old one before the call, or it would wipe the new one and the
            // second result would be lost. The third result finds no callback.
            _level.finishBattleCallback = isNextWin => told += $" next {isNextWin}";
        };
        _level.FinishBattle(true);
        _level.FinishBattle(false);
        _level.FinishBattle(true);
        Assert.Equal("True next False", told);
    }

    void Enter(int hour, string weather = "") => _level.OnEnterLevel(new() { ID = "Test", StartHour = hour, WeatherIDs = weather });

    (string, float) After(int hours, int seconds)
    {
        // The hour wraps at 24, so 13 hours after 18 it is 7. It is set before the ticks, which
        // then all see the same hour.
        AppHelper.gameWorldZeroBasedHour = (AppHelper.gameWorldZeroBasedHour + hours) % 24;
        for (int i = 0; i < seconds; i++) _level.TickLevel(1);
        return Light;
    }
}
