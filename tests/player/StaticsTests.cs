/*
 * Plays the game twice over different distances, to the menu and into a called-off skirmish, and
 * has Statics check that no static field still holds on to the run. The lambdas are static and get
 * the package as a parameter, so they capture nothing of the test.
 */
using Engine;
using Player;
using Xunit;

namespace Tests.player;

public class StaticsTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Fact]
    public void After_the_road_to_the_menu_no_static_remembers_the_run() => Statics.AssertForgottenAfter(sample, static package =>
    {
        // The road is disposed of when the lambda ends, thus before the check for what is
        // remembered.
        using var road = new Road(package);
        road.Start().ToTitle();
        road.Press("SignIn");
        road.Until(() => Road.Text("ServerState")!.Contains("Connected"));
        road.Press("Enter");
        road.Until(() => Finger.Reach("Account") is not null);
    });

    [Fact]
    public void After_a_skirmish_no_static_remembers_the_run() => Statics.AssertForgottenAfter(sample, static package =>
    {
        using Road road = new(package, "nothing") { IsDebug = false };
        road.Start().ToTitle();
        road.Press("SignIn", "Enter", "Skirmish", "Toads");
        Assert.True(new BattlePlayer(road.Game).AwaitTurn(static () => Application.HasQuit));
        road.Press("Leave", "CallOff");
        road.Until(static () => Road.Text("Toads/Result") == "Called off");
    });
}
