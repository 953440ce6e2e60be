using System;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.particles;

public sealed class ParticleSystemTests : IDisposable
{
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Nothing is left to chance: one point, one speed, a birth every tenth of a second.</summary>
    static ParticleSystem System(Action<ParticleSystem>? change = null)
    {
        var o = new SceneObject("Sparks");
        o.SetActive(false);
        var system = o.Add<ParticleSystem>();
        (system.Shape, system.Speed, system.Lifetime, system.Rate, system.Duration) = (ParticleShape.Point, 2, 1, 10, 1);
        change?.Invoke(system);
        o.SetActive(true);
        return system;
    }

    [Theory]
    [InlineData(0.02f)]
    [InlineData(0.1f)]
    [InlineData(0.3f)]
    public void TheLengthOfFramesChangesNothing(float frame)
    {
        var system = System(s => (s.Gravity, s.Lifetime, s.Bursts) = (4, 5, [new() { time = 0.25f, count = 2 }]));
        _game.Step();
        _game.Step((int)MathF.Round(1.2f / frame), frame);

        // After one round and a fifth of the second.
        float[] ages = [.. Enumerable.Range(0, 12).Select(i => 1.15f - i * 0.1f), 0.95f, 0.95f];
        Assert.Equal(ages.Order(), system.Particles.ToArray().Select(p => p.age).Order(), (a, b) => MathF.Abs(a - b) < 1e-4f);
        foreach (var p in system.Particles) Assert.Equal(2 * p.age - 2 * p.age * p.age, p.position.y, 1e-4f);
    }

    [Theory]
    [InlineData(0.2f, 25, 20)] // some are born and die within the long frame
    [InlineData(1, 100, 34)]
    public void AfterALongFrameNoneAreMissing(float lifetime, int most, int expected)
    {
        var system = System(s => (s.Rate, s.Lifetime, s.MaxCount, s.Duration) = (100, lifetime, most, 0.2f));
        _game.Step();
        // The second frame begins where the time left in the round, added to the time passed, falls short of the round.
        _game.Step(1, 0.04f);
        _game.Step(1, 0.3f);
        Assert.Equal(expected, system.Count);
    }

    [Fact]
    public void EndsAfterItsLastParticleAndStartsAgainWithItsObject()
    {
        var system = System(s => (s.Loop, s.Delay) = (false, 0.5f));
        _game.Step(13);
        Assert.Equal(0, system.Count);
        _game.Step(33);
        Assert.Equal(10, system.Count);
        system.Play();
        Assert.True(system.IsPlaying);
        system.Object.SetActive(false);
        Assert.False(system.IsPlaying);
        system.Object.SetActive(true);
        _game.Step(46);
        Assert.Equal(10, system.Count);
        _game.Step(29);
        Assert.False(system.IsPlaying);
    }

    [Fact]
    public void PlaysStopsAndClearsWithAllBelow()
    {
        var (above, below) = (System(s => s.AutoPlay = false), System(s => s.AutoPlay = false));
        below.Transform.SetParent(above.Transform);
        _game.Step(10);
        Assert.False(above.IsPlaying || below.IsPlaying);
        above.Play();
        _game.Step(16);
        Assert.Equal((5, 5), (above.Count, below.Count));
        above.Play(); // changes nothing
        above.Stop();
        _game.Step(10);
        Assert.Equal((5, 5), (above.Count, below.Count));
        above.Clear();
        Assert.False(above.IsPlaying || below.IsPlaying);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LeavesATrailOnlyInTheScene(bool inWorld)
    {
        var system = System(s => (s.InWorld, s.Speed) = (inWorld, 0));
        system.Object.Add<Runner>();
        _game.Step(5, 0.2f);
        // Two births in a frame are spread over the way.
        float[] trail = [0.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f];
        Assert.Equal(inWorld ? trail : new float[8], system.Particles.ToArray().Select(p => p.position.x), (a, b) => MathF.Abs(a - b) < 1e-3f);
    }

    /// <summary>Moves ten units in a second, from the second frame on.</summary>
    sealed class Runner : ScriptComponent
    {
        int _steps;

        protected override void LateStep() => Transform.LocalPosition = new(_steps++ * 2, 0, 0);
    }

    [Fact]
    public void PrewarmedItLooksFromTheStartAsItAlwaysWill()
    {
        var system = System(s => (s.Prewarm, s.Lifetime, s.Delay) = (true, 3, 5));
        _game.Step();
        Assert.Equal(30, system.Count);
        Assert.Equal(2.95f, system.Particles[0].age, 1e-3f);
        Assert.Equal(5.9f, system.Particles[0].position.y, 1e-3f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void AParticleThatIsNoNumberDiesAndIsToldOnce(int member)
    {
        var system = System(s => s.Lifetime = 100);
        _game.Step(31);
        foreach (ref var p in system.Particles[3..5])
        {
            if (member == 0) p.position.x = float.NaN;
            if (member == 1) p.velocity.z = float.PositiveInfinity;
            if (member == 2) p.lifetime = float.NaN;
            if (member == 3) p.size = float.NaN;
        }
        system.Rate = 0;
        _game.Step();
        Assert.Equal(8, system.Count);
        Assert.Single(_game.Log, l => l.Text.Contains("Sparks: ParticleSystem"));
    }

    [Theory]
    [InlineData(float.MaxValue, 500)]
    [InlineData(float.NaN, 0)]
    [InlineData(float.PositiveInfinity, 0)]
    public void WarmingUpEndsHoweverLongTheyLive(float lifetime, int expected)
    {
        var system = System(s => (s.Prewarm, s.Lifetime) = (true, lifetime));
        _game.Step();
        Assert.Equal(expected, system.Count);
    }

    [Theory]
    [InlineData(1e9f, 50)]
    [InlineData(float.PositiveInfinity, 0)]
    public void NoMoreLiveThanAllowed(float rate, int expected)
    {
        var system = System(s => (s.Rate, s.MaxCount) = (rate, 50));
        _game.Step(40);
        Assert.Equal(expected, system.Count);
    }

    [Fact]
    public void ASeedRepeatsTheRunAndWithoutOneAllDiffer()
    {
        ParticleSystem[] systems = [.. new[] { 7, 7, 0, 0 }.Select(seed => System(s => (s.Seed, s.Shape) = (seed, ParticleShape.Sphere)))];
        _game.Step(10);
        Vector3[] places = [.. systems.Select(s => s.Particles[0].position)];
        Assert.Equal(places[0], places[1]);
        Assert.Equal(3, places.Distinct().Count());
    }

    [Fact]
    public void CopiesKeepWhatTemplatesSet()
    {
        var system = System(s =>
        {
            s.ColorOverLife = new(new(1, Color.Red), new(0, Color.Blue));
            s.VelocityOverLife = new() { x = Curve.Constant(3) };
            s.Speed = new(1, 2);
        });
        var copy = SceneObject.Copy(system.Object).Get<ParticleSystem>()!;
        Assert.Equal(new Color(0.5f, 0, 0.5f), copy.ColorOverLife!.Evaluate(0.5f));
        Assert.Equal(new Vector3(3, 0, 0), copy.VelocityOverLife!.Evaluate(0));
        Assert.Equal(new Range<float>(1, 2), copy.Speed);
    }
}
