/*
 * Steps a lightning component through flashes and pauses and reads the visible bolts and the
 * wall's brightness after each stretch of time. The constructor writes the settings before it adds
 * the component, then gives it bolts and a wall and lets one frame pass. The tests start and close
 * it and move on with After, which returns the brightness at that moment.
 */
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Flashes of a second, with pauses of three.</summary>
public sealed class LightningTests : RenderedGame
{
    readonly SceneObject[] _bolts = [new("West"), new("East"), new("Middle")];
    readonly MeshRenderer _wall = engine.rendering.Stage.Mesh(Color.White);
    readonly Material _shared;
    readonly KZLevelLightning _lightning;

    public LightningTests() : base(8, 4)
    {
        (string Key, float Value)[] settings =
            [("MinRandomTime", 3), ("MaxRandomTime", 1), ("LightningDuration", 1), ("LightningBrightness", 2)];
        foreach (var (key, value) in settings) SDLightning.GetElement(key)!.Value = value;
        // The material is kept from before the component exists, so that a test can tell whether
        // the shared one was changed.
        _shared = _wall.SharedMaterial!;
        _lightning = new SceneObject("Lightning").Add<KZLevelLightning>();
        _lightning.lightingGameObjects = _bolts;
        _lightning.meshGameObjects = [_wall.Object];
        Game.Step();
    }

    int Seen => _bolts.Count(bolt => bolt.Active);
    float Brightness => _wall.SharedMaterial!.GetFloat("_LightenBrightness");

    [Fact]
    public void A_flash_brightens_and_fades_and_the_next_one_comes_after_the_pause()
    {
        _lightning.StartLightning();
        // A second start while it is running must not add another series of flashes.
        _lightning.StartLightning();
        Assert.Equal(0, Seen);
        for (var flash = 0; flash < 2; flash++)
        {
            // Four samples of 8 frames cover the flash of a second. It rises to the set brightness
            // of 2 at the middle and falls back to 0.
            float[] light = [.. Enumerable.Range(0, 4).Select(_ => After(8f / 30))];
            Assert.All(light.Zip([1f, 2f, 1f, 0f]), pair => Assert.Equal(pair.Second, pair.First, 0.3f));
            Assert.Equal((0, 0), (After(0.2f), Seen));
            // The samples, the 0.2 seconds and this stretch make 32 + 6 + 52 = 90 thirtieths, so
            // the next round begins 3 seconds after the last.
            After(52f / 30);
        }
        Assert.Equal(0, _shared.GetFloat("_LightenBrightness"));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void Closed_in_a_pause_it_stays_dark_until_it_is_started_again()
    {
        _lightning.StartLightning();
        After(2);
        _lightning.CloseLightning();
        // These 5 seconds reach beyond the time of the next flash, which would show if closing
        // hadn't stopped it.
        After(5);
        Assert.Equal((0, 0), (Seen, Brightness));
        _lightning.StartLightning();
        After(0.2f);
        Assert.Equal(1, Seen);
    }

    [Fact]
    public void Without_lightnings_nothing_is_drawn()
    {
        _lightning.lightingGameObjects = [];
        // The random generator is shared, so with no bolts to choose from not even a number may be
        // drawn.
        var draws = KZElementRandom.mtRandom.Draws;
        _lightning.StartLightning();
        After(1);
        Assert.Equal(draws, KZElementRandom.mtRandom.Draws);
        Assert.Empty(Game.Errors);
    }

    float After(float seconds)
    {
        // Rounding keeps a quotient such as 7.9999 from losing a frame.
        Game.Step((int)System.MathF.Round(seconds / TestGame.Frame));
        return Brightness;
    }
}
