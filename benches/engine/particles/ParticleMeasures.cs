/*
 * Compares the engine's particle step with a loop over plain arrays that ages, drops, moves and
 * revives as many particles. The constructor prewarms the system and spreads the loop's ages. Draw
 * times a whole frame with the same system.
 */
using Engine;

namespace Bench.engine.particles;

/// <summary>5,000 particles that fly, fall, die and are born again.</summary>
public sealed class ParticleMeasures : MeasuredGame
{
    private const int Count = 5000;
    private const float Frame = 1 / 30f;

    private readonly Vector3[] positions = new Vector3[Count];
    private readonly Vector3[] velocities = new Vector3[Count];
    private readonly float[] ages = new float[Count];
    private readonly float[] lifetimes = new float[Count];
    private readonly Chance chance = new(1);

    public ParticleMeasures() : base(Display.OffScreen)
    {
        new SceneObject().Add<Camera>().Transform.LocalPosition = new(0, 1, -10);
        var o = new SceneObject();
        // Kept inactive until the settings and the renderer are in place, so that it starts with
        // all of them.
        o.SetActive(false);
        var system = o.Add<ParticleSystem>();
        system.MaxCount = Count;
        system.Lifetime = new(2, 3);
        // The count over the mean lifetime: 5000 / 2.5 = 2,000 births a second keep about 5,000
        // alive.
        system.Rate = Count / 2.5f;
        system.Gravity = 1;
        system.Prewarm = true;
        o.Add<ParticleRenderer>();
        o.SetActive(true);
        for (int i = 0; i < Count; i++)
        {
            lifetimes[i] = chance.Range(2f, 3f);
            // Ages below 2 lie under each lifetime, so all start alive and their deaths are spread
            // over many steps.
            ages[i] = chance.Range(0f, 2f);
        }
        Game.Step(Frame);
    }

    [Measure("5,000 particles stepped", Peer = nameof(Loop), Target = 2, TargetBytes = 0)]
    public void Step() => ParticleSystem.StepAll();

    [Measure("frame with 5,000 particles", TargetBytes = 0)]
    public void Draw()
    {
        Game.Step(Frame);
        FinishDrawing();
    }

    public void Loop()
    {
        var change = new Vector3(0, -Frame, 0);
        for (int i = 0; i < Count; i++)
        {
            ages[i] += Frame;
            velocities[i] += change;
            positions[i] += velocities[i] * Frame;
            if (ages[i] < lifetimes[i])
                continue;
            // Reborn in the same slot, so the count stays the same and nothing has to be moved in
            // the arrays.
            ages[i] = 0;
            lifetimes[i] = chance.Range(2f, 3f);
            positions[i] = chance.InSphere();
            velocities[i] = chance.OnSphere() * chance.Range(1f, 2f);
        }
    }
}
