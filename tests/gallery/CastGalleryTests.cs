using Xunit;

namespace Tests.gallery;

/// <summary>Opens each tab of the scene "gallery/cast" and works its controls.</summary>
public sealed class CastGalleryTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    [Fact]
    public void Every_tab_does_what_its_controls_say()
    {
        using var walk = new CastWalk(sample);
        walk.ThroughAllTabs();
    }

    [Fact]
    public void After_the_walk_no_static_remembers_the_run() => Statics.AssertForgottenAfter(sample, static package =>
    {
        using var walk = new CastWalk(package);
        walk.ThroughAllTabs();
        // The game ends in the middle of a level, with an event and effects under way.
        walk.Tap("Walk", "Tilt", "Lantern_Raise", "Shake");
    });
}
