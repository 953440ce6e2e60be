/*
 * Compares a frame step over 10,000 components with a plain loop that calls the same components,
 * which shows what the engine adds to each call.
 */
using Engine;

namespace Bench.engine.loop;

public sealed class StepMeasures : MeasuredGame
{
    /// <summary>Several classes, as in a game: with a single one the runtime would get rid of the peer's calls.</summary>
    sealed class Stepping<TKind> : ScriptComponent
    {
        /// <summary>
        /// Empty, so that the call itself is all there is to time.
        /// </summary>
        protected override void FrameStep() { }
    }

    readonly ScriptComponent[] components = new ScriptComponent[10_000];

    public StepMeasures()
    {
        for (int i = 0; i < components.Length; i++)
        {
            var o = new SceneObject();
            // Gives each of the four classes 2,500 components, in turn, so that the class changes
            // from one call to the next.
            components[i] = (i % 4) switch
            {
                0 => o.Add<Stepping<int>>(),
                1 => o.Add<Stepping<long>>(),
                2 => o.Add<Stepping<float>>(),
                _ => o.Add<Stepping<double>>(),
            };
        }
    }

    [Measure("10,000 components with an empty frame step", Peer = nameof(Calls), Target = 1.5)]
    public void Frame() => Game.Step(0);

    public void Calls()
    {
        foreach (var component in components)
            component.CallFrame();
    }
}
