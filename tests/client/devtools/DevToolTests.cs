/*
 * Checks the tools for developers inside a running debug game: the tap code, the marker file, the
 * log viewer, the frame and memory figures, screenshots and the effect viewers. Each test adds the
 * component in question to a scene object, steps the game by hand so that the component can work,
 * and then reads its fields, the log or the disk. xUnit makes a new instance for each case, so
 * each has its own game, which Dispose ends.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Engine.UI;
using KZ;
using KZ.StartGame;
using Services;
using Xunit;

namespace Tests.client.devtools;

public sealed class DevToolTests : IDisposable
{
    readonly TestGame _game = new(o => o with { Debug = true });

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// L taps the upper left corner and R the upper right one. "." lets 11 seconds pass, and "," 6. The code is one tap on the left and two
    /// on the right.
    /// </summary>
    [Theory]
    [InlineData("LRR", true)]
    [InlineData("RLR", true)]
    [InlineData("LLRR", false)]
    [InlineData("LR.R", false)]
    [InlineData("LLL.RRL", true)]
    [InlineData("L.,L,RR", true)]
    [InlineData("LLLLLLLLLLLLLLLLLLLLLLLLLLLL.LRR", true)]
    [InlineData("LLLLLLLLLLLLLLLLLLLLLLLLLLLLL.LRR", false)]
    public void A_pattern_of_taps_counts_for_ten_seconds_and_31_taps(string taps, bool runs)
    {
        // The first two numbers ask for one left and two right taps. In "LR.R" the first two taps
        // are 11 seconds old when the last comes, so one right tap remains and nothing runs. In
        // "L.,L,RR" the second L is 6 seconds old and still counts. The two long rows differ by a
        // single tap, one on either side of the limit of 31.
        Deployment.Current = Deployment.Current with { OverlayCode = [1, 2, 0, 0] };
        var plugins = new SceneObject("Plugins").Add<KZPluginObjectMgr>();
        var corners = new SceneObject("Corners").Add<UISetupCheat>();
        foreach (char tap in taps)
        {
            if (tap == 'L') corners.OnClickCheatLeftTop();
            else if (tap == 'R') corners.OnClickCheatRightTop();
            else _game.Step(seconds: tap == '.' ? 11 : 6);
        }
        Assert.Equal(runs, plugins.IsEnableInRelease);
        // Neither the code nor a count of taps may show up in the log, so a digit in any line
        // fails the test.
        Assert.DoesNotContain(_game.Log, line => line.Text.Any(char.IsDigit));
    }

    [Fact]
    public void A_foreign_marker_stays_and_a_full_disk_stops_nothing()
    {
        string marker = WJUtils.GetPersistentDataPath(KZCheat.CHEAT_FILE_NAME);
        File.WriteAllText(marker, "WHITE_ ");
        Assert.False(KZCheat.HasWhiteEnv());
        KZCheat.WriteWhiteEnv();
        Assert.Equal("WHITE_ ", File.ReadAllText(marker));
        // The foreign marker has to go first, as a write leaves it alone and so might never reach
        // the full disk below. The second call finds the files already cleared and must not log an
        // error either.
        KZCheat.ClearFiles();
        KZCheat.ClearFiles();
        Assert.Empty(_game.Errors);
        Disk.Current = new StoppedDisk(0);
        KZCheat.WriteWhiteEnv();
        // The failed write ends in one logged error and not in an exception, which would fail the
        // test before this line.
        Assert.Single(_game.Errors);
    }

    [Fact]
    public void The_log_viewer_keeps_the_last_lines_from_all_threads()
    {
        var viewer = new SceneObject("Reporter").Add<LogViewer>();
        // Four loops of 250 make 1000 lines, twice what the viewer keeps, and they may run on
        // several threads at once.
        Parallel.For(0, 4, _ =>
        {
            for (int i = 0; i < 250; i++) Log.Line("A line");
        });
        Log.Error(new string('x', 1_000_000));
        var finger = new Finger(_game);
        _game.Step();
        Tap(Screen.Width / 2, 15);
        Assert.True(viewer.show && viewer.Get<LogViewerGui>());
        _game.Step();
        List<LogEntry> entries = [];
        viewer.CopyTo(entries);
        // Of 1001 entries the newest 500 stay. The error was logged after the parallel loops had
        // ended, so it must be the last, and its million characters must be shortened for display.
        Assert.Equal(500, entries.Count);
        Assert.True(entries[^1].IsError && entries[^1].Details(500).Sum(line => line.Length) < 20_000);

        Tap(20, 14);
        Assert.False(viewer.show || viewer.Get<LogViewerGui>());

        void Tap(float x, float y)
        {
            // The callers count y from the top, while the finger counts from the bottom. The step
            // afterwards lets the viewer react before the test looks at it.
            finger.Tap(new Vector2(x, Screen.Height - y));
            _game.Step();
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Frame_rates_are_those_of_real_time(float scale)
    {
        Time.Scale = scale;
        var rate = new SceneObject("FPS").Add<FPS>();
        var display = new SceneObject("FrameTime").Add<FPSDisplay>();
        // Five steps make a quarter of a second, too little for a first figure. After 100 steps, 1
        // / 0.05 gives 20 frames a second. Scaled time would give 10 at scale 2 and no progress at
        // scale 0.
        _game.Step(5, 0.05f);
        Assert.Equal("", rate._FPSText);
        _game.Step(95, 0.05f);
        Assert.Equal("20.0", rate._FPSText);
        Assert.Equal(0.05f, display.deltaTime, 0.001f);
    }

    [Fact]
    public void The_memory_figure_is_taken_every_17_frames()
    {
        Phone.Install("");
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var label = ScreenParts.Place<Label>(canvas, "Memory", 100, 20);
        label.Object.Add<UIGm_System>().memText = label;
        // The query is lazy, so the frames run while the assertion reads it. Clearing the label
        // before each step makes a refresh visible even if the figure is unchanged.
        var refreshed = Enumerable.Range(1, 40).Where(_ =>
        {
            label.Text = "";
            _game.Step();
            return label.Text.StartsWith("Mem:");
        });
        // 2 + 17 = 19 and 19 + 17 = 36. The next refresh would fall on frame 53, beyond the 40
        // watched.
        Assert.Equal([2, 19, 36], refreshed);
    }

    [Fact]
    public void A_screenshot_takes_the_next_free_number()
    {
        string folder = WJUtils.GetPersistentDataPath("LocalData");
        Directory.CreateDirectory(folder);
        foreach (string name in new[] { "SavedScreen.png", "SavedScreen7.png", "SavedScreen-old.png", "Other9.png" })
            File.WriteAllText(Path.Combine(folder, name), "");
        new SceneObject("ScreenShot").Add<ScreenShot>();
        new Finger(_game).Key(KeyCode.M);
        // The highest number in use is 7, so 8 follows. The names without a number are passed
        // over, and "Other9.png" must not raise the result to 10.
        Assert.True(new FileInfo(Path.Combine(folder, "SavedScreen8.png")).Length > 0);
        string capture = new SceneObject("Tests").Add<UILoadSettingHigh>().CapturePic();
        // The path is returned at once, but the file is looked at only after a frame has passed.
        _game.Step();
        Assert.True(new FileInfo(capture).Length > 0);
        Disk.Current = new StoppedDisk(0);
        new Finger(_game).Key(KeyCode.M);
        // SavedScreen8 exists by now, so the failed attempt must name 9.
        Assert.Single(_game.Errors, error => error.Contains("SavedScreen9"));
    }

    [Fact]
    public void The_results_of_a_particle_check_are_saved()
    {
        var results = DataAsset.Create<ParticlePerformanceResultStorage>();
        results.checkingResult.Add("Too many");
        results.m_particlesGUIDToCheck.Add("7");
        var copy = SceneObject.Copy(results);
        Assert.Equal(["Too many", "7"], copy.checkingResult.Concat(copy.m_particlesGUIDToCheck));
    }

    [Fact]
    public void Particles_that_lack_a_material_are_logged_with_their_place()
    {
        var fire = new SceneObject("Fire");
        var sparks = new SceneObject("Sparks");
        sparks.Transform.SetParent(fire.Transform);
        sparks.Add<ParticleRenderer>().SharedMaterials = [new(Shader.Find("Engine/Unlit")), null];
        new SceneObject("Tests").Add<UILoadSettingHigh>().CheckParticleWithNull();
        // The place is read from the object upwards, its own name first and its parent's after it.
        // One missing material among two is enough for an error.
        Assert.Equal(["---Sparks---Fire"], _game.Errors);
    }

    [Fact]
    public void The_viewer_shows_each_effect_twice_and_goes_round()
    {
        foreach (string name in new[] { "Point_Left", "Point_Right", "Scenery" }) _ = new SceneObject(name);
        var effects = new SceneObject("Effects");
        foreach (string name in new[] { "Rain", "Snow" }) new SceneObject(name).Transform.SetParent(effects.Transform);
        new SceneObject("Viewer").Add<EffectShowComponent>().curShowEffectList = effects;
        _game.Step(2);
        // Starting the viewer takes other objects out of sight, the list of effects included,
        // while the two points stay.
        Assert.False(SceneObject.Find("Scenery") || SceneObject.Find("Effects"));
        (float Right, float Down, string Shown)[] taps =
        [
            (130, 40, "Rain Rain"), (130, 80, " "), (390, 40, "Snow "), (260, 40, "Snow Snow"),
            (130, 80, " "), (130, 40, "Rain Rain"), (130, 120, " "), (130, 40, "Snow Snow"),
        ];
        // The rows form one sequence, each tap starting from what the one before left. Going round
        // shows in the sixth row, where Rain follows Snow, the last effect.
        foreach (var (right, down, shown) in taps)
        {
            new Finger(_game).Tap(new Vector2(Screen.Width - right + 5, down - 5));
            _game.Step(2);
            Assert.Equal(shown, $"{ShownAt("Point_Left")} {ShownAt("Point_Right")}");
        }

        static string ShownAt(string point)
        {
            // The result includes the point's own transform, so a length of 1 means that nothing
            // is shown there. Two empty points therefore read " ".
            var shown = SceneObject.Find(point)!.GetAllBelow<Transform>();
            return shown.Length > 1 ? shown[^1].Object.Name : "";
        }
    }

    [Fact]
    public void A_character_takes_its_particles_along()
    {
        var character = new SceneObject("Wren");
        var particles = new SceneObject("Sparks").Add<ParticleSystem>();
        // One burst of three, without a rate or speed, gives exactly three particles that stand
        // still, so any shift seen later comes from the mover.
        particles.Bursts = [new() { count = 3 }];
        particles.Rate = 0;
        particles.Speed = 0;
        var mover = new SceneObject("Mover").Add<KZBattleEffectSyncerTester>();
        mover.character = character;
        mover.ps = particles;
        _game.Step(3);
        Vector3[] before = [.. particles.Particles.ToArray().Select(particle => particle.position)];
        Assert.Equal(3, before.Length);
        mover.waitSetPosition = new(4, 0, 1);
        _game.Step(2);
        Assert.Equal(new(4, 0, 1), character.Transform.Position);
        // The character moved from the origin to (4, 0, 1), and each particle must have moved by
        // the same amount from its earlier place.
        Assert.Equal(before.Select(place => place + new Vector3(4, 0, 1)),
            particles.Particles.ToArray().Select(particle => particle.position));
    }
}
