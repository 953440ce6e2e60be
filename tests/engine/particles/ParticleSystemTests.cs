/*
 * Runs particle systems frame by frame in a TestGame and checks how many particles live, how old
 * they are and where they are. System builds one with regular, predictable births, and each test
 * changes only the settings it is about. Two facts explain most of the expected numbers: the first
 * frame of a started system takes no time, and with a rate of 10 the births fall in the middle of
 * each tenth, at 0.05, 0.15 and so on. Thirty frames of default length make one second.
 */
using System;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.particles;

public sealed class ParticleSystemTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no game is shared. It
    /// exists before System creates objects, and Dispose ends it after the case.
    /// </summary>
    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>A system without random values: one point, one speed, a new particle every tenth of a second.</summary>
    static ParticleSystem System(Action<ParticleSystem>? change = null)
    {
        var o = new SceneObject("Sparks");
        // The object stays inactive until the change has been applied. Settings that matter at the
        // start, such as Prewarm, Delay, Seed and AutoPlay, would come too late on an active
        // object.
        o.SetActive(false);
        var system = o.Add<ParticleSystem>();
        system.Shape = ParticleShape.Point;
        system.Speed = 2;
        system.Lifetime = 1;
        system.Rate = 10;
        system.Duration = 1;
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
        var system = System(s =>
        {
            s.Gravity = 4;
            s.Lifetime = 5;
            s.Bursts = [new() { time = 0.25f, count = 2 }];
        });
        // Starts the system at time zero; the 1.2 seconds are counted from the next frame on, as
        // 60, 12 or 4 frames.
        _game.Step();
        _game.Step((int)MathF.Round(1.2f / frame), frame);

        // The ages after 1.2 rounds, each of which lasts a second.
        float[] ages = [.. Enumerable.Range(0, 12).Select(i => 1.15f - i * 0.1f), 0.95f, 0.95f];
        // Sorted on both sides, because the order of the particles may depend on how births and
        // bursts share a frame. The burst at 0.25 gives the two ages of 0.95; its repeat in the
        // second round, at 1.25, is not due yet.
        Assert.Equal(ages.Order(), system.Particles.ToArray().Select(p => p.age).Order(), (a, b) => MathF.Abs(a - b) < 1e-4f);
        // Speed 2 upwards and gravity 4 give 2t - 4t²/2. Long frames must meet this curve as
        // closely as short ones, so a motion that is merely summed up per frame would fail here.
        foreach (var p in system.Particles) Assert.Equal(2 * p.age - 2 * p.age * p.age, p.position.y, 1e-4f);
    }

    [Theory]
    [InlineData(0.2f, 25, 20)] // some are born and die within the long frame
    [InlineData(1, 100, 34)]
    public void AfterALongFrameNoneAreMissing(float lifetime, int most, int expected)
    {
        var system = System(s =>
        {
            s.Rate = 100;
            s.Lifetime = lifetime;
            s.MaxCount = most;
            s.Duration = 0.2f;
        });
        _game.Step();
        // Rounding: when the second frame begins, the time passed plus the time left is a little less than the round.
        _game.Step(1, 0.04f);
        // The time is now 0.34, with 34 births at a rate of 100 and the end of a round at 0.2
        // inside this frame. With a lifetime of 0.2 only the last 20 are still alive, and the
        // limit of 25 must not be used up by those that died on the way. With a lifetime of 1 all
        // 34 remain.
        _game.Step(1, 0.3f);
        Assert.Equal(expected, system.Count);
    }

    [Fact]
    public void EndsAfterItsLastParticleAndStartsAgainWithItsObject()
    {
        var system = System(s =>
        {
            s.Loop = false;
            s.Delay = 0.5f;
        });
        // 12 frames that count make 0.4 seconds, which is still within the delay of 0.5.
        _game.Step(13);
        Assert.Equal(0, system.Count);
        // At 1.5 seconds the only round has just ended. Its ten particles were born from 0.55 to
        // 1.45, and the first one lives until 1.55.
        _game.Step(33);
        Assert.Equal(10, system.Count);
        // Play on a system that is already playing does not restart it. Switching the object off
        // and on does, and the delay then counts anew.
        system.Play();
        Assert.True(system.IsPlaying);
        system.Object.SetActive(false);
        Assert.False(system.IsPlaying);
        system.Object.SetActive(true);
        _game.Step(46);
        Assert.Equal(10, system.Count);
        // 74 frames that count make 2.467 seconds. The last particle, born at 1.45, died at 2.45,
        // and only then does the system count as ended.
        _game.Step(29);
        Assert.False(system.IsPlaying);
    }

    [Fact]
    public void PlaysStopsAndClearsWithAllBelow()
    {
        var above = System(s => s.AutoPlay = false);
        var below = System(s => s.AutoPlay = false);
        below.Transform.SetParent(above.Transform);
        _game.Step(10);
        Assert.False(above.IsPlaying || below.IsPlaying);
        above.Play();
        // Half a second with births at 0.05 to 0.45 gives five particles in each system, although
        // Play was called on the upper one only.
        _game.Step(16);
        Assert.Equal((5, 5), (above.Count, below.Count));
        above.Play(); // changes nothing
        // Stop ends the births but lets living particles go on: at 0.83 seconds the oldest is 0.78
        // old and has a lifetime of 1.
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
        var system = System(s =>
        {
            s.InWorld = inWorld;
            s.Speed = 0;
        });
        system.Object.Add<Runner>();
        // The first frame takes no time, the other four make 0.8 seconds and eight births. In the
        // scene, a birth at 0.05 lies at 10 * 0.05 = 0.5, between the places of two frames; in the
        // object's own space all stay at zero.
        _game.Step(5, 0.2f);
        // The two particles of a frame start at different places along the way.
        float[] trail = [0.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f];
        var places = system.Particles.ToArray().Select(p => p.position.x);
        Assert.Equal(inWorld ? trail : new float[8], places, (a, b) => MathF.Abs(a - b) < 1e-3f);
    }

    /// <summary>Moves ten units in a second, from the second frame on.</summary>
    sealed class Runner : ScriptComponent
    {
        /// <summary>
        /// Counts the frames so far. It is raised after use, so the first frame leaves the object
        /// at zero; after that, 2 units per frame of 0.2 seconds make the speed of 10.
        /// </summary>
        int _steps;

        protected override void LateStep() => Transform.LocalPosition = new(_steps++ * 2, 0, 0);
    }

    [Fact]
    public void PrewarmedItLooksFromTheStartAsItAlwaysWill()
    {
        var system = System(s =>
        {
            s.Prewarm = true;
            s.Lifetime = 3;
            s.Delay = 5;
        });
        // One frame suffices: the system appears as if it had run for a whole lifetime, 3 seconds
        // * 10 births, and the delay of 5 is passed over. The oldest particle comes first: age
        // 2.95, height 2 * 2.95.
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
        // Spoils two of the ten particles, by reference so that the system sees it. Two die, yet
        // the log gets a single entry.
        foreach (ref var p in system.Particles[3..5])
        {
            if (member == 0) p.position.x = float.NaN;
            if (member == 1) p.velocity.z = float.PositiveInfinity;
            if (member == 2) p.lifetime = float.NaN;
            if (member == 3) p.size = float.NaN;
        }
        // Without new births the count shows the deaths alone: 10 - 2 = 8.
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
        var system = System(s =>
        {
            s.Prewarm = true;
            s.Lifetime = lifetime;
        });
        // The warm-up must not be as long as the lifetime, or this frame would not end. The
        // largest finite value fills the system up to 500, with no MaxCount set here; a lifetime
        // that is not finite yields no particles.
        _game.Step();
        Assert.Equal(expected, system.Count);
    }

    [Theory]
    [InlineData(1e9f, 50)]
    [InlineData(float.PositiveInfinity, 0)]
    public void NoMoreLiveThanAllowed(float rate, int expected)
    {
        var system = System(s =>
        {
            s.Rate = rate;
            s.MaxCount = 50;
        });
        // A huge but finite rate fills the system to its limit within a bearable time, while an
        // infinite one creates nothing.
        _game.Step(40);
        Assert.Equal(expected, system.Count);
    }

    [Fact]
    public void ASeedRepeatsTheRunAndWithoutOneAllDiffer()
    {
        ParticleSystem[] systems = [.. new[] { 7, 7, 0, 0 }.Select(seed => System(s =>
        {
            s.Seed = seed;
            s.Shape = ParticleShape.Sphere;
        }))];
        _game.Step(10);
        Vector3[] places = [.. systems.Select(s => s.Particles[0].position)];
        Assert.Equal(places[0], places[1]);
        // Three different places among four systems: one shared by both with seed 7, and one for
        // each with seed 0, which stands for no fixed seed.
        Assert.Equal(3, places.Distinct().Count());
    }

    [Fact]
    public void CopiesKeepWhatTemplatesSet()
    {
        var system = System(s =>
        {
            // The keys are given in reverse order on purpose of the check: halfway, the copy must
            // still mix half red and half blue.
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
