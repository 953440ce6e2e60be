/*
 * Taps on the corners of the start screen are played over a whole start, and the tests look at
 * what they leave: a file, served documents or overlays. Each test starts a Road, sets a code in
 * Deployment.Current where it needs one, goes on to the title and only then presses the corners.
 */
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Services;
using Xunit;

namespace Tests.player;

/// <summary>The commands behind the corners of the start screen, over the whole start.</summary>
public sealed class HiddenCommandTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>
    /// Tap counts by corner: one on the left top, two on the right top, none on the other two.
    /// s_taps plays just this, so both must change together.
    /// </summary>
    static readonly int[] s_code = [1, 2, 0, 0];
    static readonly string[] s_taps = ["CornerLeftTop", "CornerRightTop", "CornerRightTop"];

    [Fact]
    public void The_white_list_code_gives_the_next_run_the_white_list_documents()
    {
        using var road = new Road(sample, "nothing");
        (string, int)[] expected = [("first", 0), ("white list", 2), ("after it", 0)];
        foreach (var (run, documents) in expected)
        {
            // The services outlive the three runs, so without this the third would count the two
            // documents of the second again.
            road.Services.Served.Clear();
            road.Start();
            Deployment.Current = Deployment.Current with { WhiteListCode = s_code };
            road.ToTitle();
            Assert.Equal((run, documents), (run, road.Services.Served.Count(exchange => exchange.Path.Contains("/white_"))));
            // The file is gone by the title in each run, so the mark left by the first serves the
            // second alone.
            Assert.False(File.Exists(road["_WHITE"]));
            if (run != "first") continue;
            road.Press(s_taps);
            Assert.Equal("WHITE_", File.ReadAllText(road["_WHITE"]));
        }
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Without_the_code_or_the_services_consent_nothing_is_written(bool hasCode, bool isAllowed)
    {
        using var road = new Road(sample, "nothing").Start();
        if (hasCode) Deployment.Current = Deployment.Current with { WhiteListCode = s_code };
        road.ToTitle();
        // The &= can only withdraw the consent: true leaves whatever the start has set.
        KZNetWorkContext.IsEnableForceLogin &= isAllowed;
        road.Press(s_taps);
        Assert.False(File.Exists(road["_WHITE"]));
    }

    [Fact]
    public void A_skill_test_starts_the_scripts_anew_in_the_running_client()
    {
        using var road = new Road(sample, "nothing").Start();
        road.ToTitle();
        new SceneObject("Tests").Add<UILoadSettingHigh>().ShowSkillTestScene();
        road.Until(() => Road.Text("Card/Values")?.StartsWith("5\n1\n") == true);
        Assert.Empty(road.Errors);
    }

    /// <summary>
    /// Either IsDebug or the tapped code keeps the overlays; with neither, they go after the
    /// sign-in.
    /// </summary>
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(false, true, true)]
    public void The_overlays_outlive_the_start_screen_for_developers_only(bool isDebug, bool usesCode, bool remain)
    {
        using var road = new Road(sample, "nothing") { IsDebug = isDebug }.Start();
        Deployment.Current = Deployment.Current with { OverlayCode = s_code };
        road.ToTitle();
        Assert.True(SceneObject.FindFirst<LogViewer>());
        if (usesCode) road.Press(s_taps);
        road.Press("SignIn", "Enter");
        road.Until(() => Finger.Reach("Account") is not null);
        Assert.Equal(remain, (bool)SceneObject.FindFirst<LogViewer>());
        Assert.Equal(remain ? 1 : 0, SceneObject.FindAll<FPS>(inactive: true).Length);
    }
}
