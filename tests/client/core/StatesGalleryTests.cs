using System.Linq;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests;

/// <summary>The real states with their scenes and canvas, requested through the gallery's panel.</summary>
public sealed class StatesGalleryTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>
    /// The gallery begins by loading the state Login. The cases have the buttons that are tapped then, the current state and the one that
    /// is ticked, all scenes that were loaded, and the canvases that exist.
    /// </summary>
    [Theory]
    [InlineData("", "Loading Login", "KZLoading KZLogin", "UI_Canvas_KZLogin")]
    [InlineData("Go Go Force", "Login Login", "KZLoading KZLogin KZLogin KZLogin", "UI_Canvas_KZLogin")]
    [InlineData("Main Go", "Main Main", "KZLoading KZLogin KZMain", "")]
    [InlineData("Main Load Login BeginWith", "Login Login", "KZLogin KZLoading KZMain KZLogin", "UI_Canvas_KZLogin")]
    [InlineData("Main Swap", "Loading Main", "KZLoading KZLogin", "")]
    public void A_request_brings_its_scene_and_canvas(string taps, string states, string scenes, string canvases)
    {
        using var game = new TestGame(o => o with { Package = sample.File, Scene = "gallery/states" });
        game.Step(20);
        foreach (var control in taps.Split().Where(name => name != ""))
        {
            new Finger(game).Tap("Requests/" + control);
            game.Step(20);
        }
        Assert.Equal((states, scenes), ($"{Fact("Current")} {Fact("Ticked")}", Fact("Scenes").Replace("  ›  ", " ")));
        var shown = SceneObject.FindAll<Canvas>().Select(canvas => canvas.Name).Where(name => name.StartsWith("UI_"));
        Assert.Equal(canvases, string.Join(' ', shown));
        Assert.DoesNotContain(game.Log, line => line.Kind != LogKind.Log);
    }

    static string Fact(string name) => SceneObject.Find($"Facts/{name}/Value")!.Get<Label>()!.Text;
}
