using Engine;
using Xunit;
using static UITweenAnimation.AnimationType;

namespace Tests;

public sealed class TweenLibraryTests
{
    [Fact]
    public void Templates_are_kept_by_phase_and_name()
    {
        using var game = new TestGame();
        var library = DataAsset.Create<UITweenAnimationTemplateGroup>();
        UITweenAnimationTemplateGroup.ParseDefaultData(library);
        Assert.True(library.HasTemplateByName("Default", Out));

        var fly = new UITweenAnimationTemplate { Name = "Fly", MoveAnim = { Position = new(1, 2, 3), Duration = 4, IsRelative = true } };
        library.SaveAnimTemplate(fly, In);
        fly.MoveAnim.Duration = 5;
        Assert.Equal((4, true),
            (library.GetAnimationTeamplate(In, "Fly")!.MoveAnim.Duration, library.GetTemplateByName("Fly", In)!.MoveAnim.IsRelative));
        library.ReplaceAnimTemplate(fly, In);
        Assert.Equal(5, library.GetTemplateByName("Fly", In)!.MoveAnim.Duration);
        Assert.Equal(["Default", "Fly"], library.AnimNames(In));

        library.DeleteAnimTemplate("Default", In);
        Assert.Equal(["Fly"], library.AnimNames(In));
        Assert.Empty(game.Errors);
        library.SaveAnimTemplate(fly, In);
        Assert.Equal(["duplicated template name"], game.Errors);
    }
}
