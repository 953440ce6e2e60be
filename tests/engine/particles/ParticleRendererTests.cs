/*
 * Draws a single motionless particle on a stage of a few pixels and compares the colours shown,
 * written as words, with the expected ones. One supplies the particle and its renderer; the tests
 * then change a curve or a renderer setting and read stage.Shown again. The stage is opened first,
 * so that the game exists when One creates its object.
 */
using Engine;
using Tests.engine.graphics;
using Tests.engine.rendering;
using Xunit;

namespace Tests.engine.particles;

public sealed class ParticleRendererTests
{
    /// <summary>One particle that stands still and covers the whole stage, or the middle of a larger one.</summary>
    static (ParticleSystem, ParticleRenderer) One(float size, Texture picture)
    {
        var o = new SceneObject("Spark");
        // Inactive during the setup, so that the system starts with its one burst and no rate
        // instead of its default settings.
        o.SetActive(false);
        var system = o.Add<ParticleSystem>();
        var renderer = o.Add<ParticleRenderer>();
        system.Shape = ParticleShape.Point;
        system.Rate = 0;
        system.Speed = 0;
        system.Size = size;
        system.Lifetime = 4;
        system.Bursts = [new() { count = 1 }];
        renderer.SharedMaterial = new(Shader.Find("Engine/Particle")) { MainTexture = picture };
        o.SetActive(true);
        return (system, renderer);
    }

    // Lower left, lower right, upper left, upper right.
    static Texture2D Corners => Pixels.Picture(2, Color.Red, Color.Green, Color.Blue, Color.White);

    [Fact]
    public void TurnsTintsAndGrowsOverItsLife()
    {
        using var stage = new Stage(2, 2);
        var (system, _) = One(2, Corners);
        Assert.Equal("red green blue white", stage.Shown);
        // A positive angle turns clockwise: green moves from lower right to lower left, red from
        // there to upper left.
        system.RotationOverLife = Curve.Constant(90);
        Assert.Equal("green white red blue", stage.Shown);
        system.RotationOverLife = null;
        // The tint multiplies the picture: white and red keep their red part, green and blue have
        // none and turn black.
        system.ColorOverLife = new(new GradientKey(0, Color.Red));
        Assert.Equal("red black black red", stage.Shown);
        system.ColorOverLife = null;
        // 2 * 0.1 leaves a square that reaches 0.1 from the middle, while the pixel centres lie
        // 0.5 away.
        system.SizeOverLife = Curve.Constant(0.1f);
        Assert.Equal("black black black black", stage.Shown);
    }

    [Fact]
    public void ShowsTheFramesOfItsPictureInTurn()
    {
        using var stage = new Stage(1, 1);
        var (_, renderer) = One(1, Corners);
        (renderer.Columns, renderer.Rows) = (2, 2);
        var shown = stage.Shown;
        for (var i = 0; i < 3; i++)
        {
            // Four frames share a life of 4 seconds, so about one second (3 * 0.33) leads to the
            // next; the upper row comes first.
            stage.Game.Step(3, 0.33f);
            shown += " " + stage.Shown;
        }
        Assert.Equal("blue white red green", shown);
    }

    [Fact]
    public void StretchesBackAlongItsWay()
    {
        using var stage = new Stage(6, 1);
        var (system, renderer) = One(1, Texture2D.White);
        stage.Game.Step();
        // By reference, so that the writes reach the system's own particle. The step before has to
        // create it first.
        ref var particle = ref system.Particles[0];
        particle.position = new(1.5f, 0, 0);
        particle.velocity = new(3, 0, 0);
        // The square covers 1 to 2; speed 3 times stretch 1 adds 3 units behind it, so -2 to 2 is
        // white: four of six pixels.
        renderer.Stretch = 1;
        stage.Game.Step(1, 0);
        Assert.Equal("black white white white white black", stage.Shown);
    }

    [Fact]
    public void LiesBelowOrAboveASpriteAsItsOrderSays()
    {
        using var stage = new Stage(1, 1);
        var (system, renderer) = One(1, Texture2D.White);
        system.Transform.LocalPosition = new(0, 0, 5);
        Stage.Sprite(Color.Red, -1, -1, 2, 2).SortingOrder = 3;
        Assert.Equal("red", stage.Shown);
        // Nothing has moved since the last look, so the order alone, 4 against 3, brings the
        // particle to the front.
        renderer.SortingOrder = 4;
        Assert.Equal("white", stage.Shown);
    }
}
