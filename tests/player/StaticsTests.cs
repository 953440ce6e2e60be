using Engine;
using Xunit;

namespace Tests.player;

public class StaticsTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Fact]
    public void After_the_road_to_the_menu_no_static_remembers_the_run() => Statics.AssertForgottenAfter(sample, static package =>
    {
        using var road = new Road(package);
        road.Start().ToTitle();
        road.Press("SignIn");
        road.Until(() => Road.Text("ServerState")!.Contains("Connected"));
        road.Press("Enter");
        road.Until(() => Finger.Reach("Account") is not null);
    });
}
