/*
 * Times a physics step over a scene that has already settled, so that it shows the cost of rest
 * and not of falling.
 */
using Engine;

namespace Bench.engine.physics;

public sealed class StepMeasures : MeasuredGame
{
    /// <summary>A floor on which 200 bodies rest, each in a zone of its own.</summary>
    public StepMeasures()
    {
        // Centred at -0.5 with a height of 1, so the floor's top lies at 0.
        New(new(10, -0.5f, 5)).Size = new(100, 1, 100);
        for (int i = 0; i < 200; i++)
        {
            var place = new Vector3(i % 20 * 1.5f, 0.6f, i / 20 * 1.5f);
            New(place).Object.Add<Body>();
            New(place).IsTrigger = true;
        }
        // Gives the bodies 60 steps to drop and settle before the first measure.
        for (int i = 0; i < 60; i++)
            Game.Step(Time.FixedDelta);
    }

    [Measure("A physics step, 200 resting bodies and 200 zones", TargetBytes = 0)]
    public void Step() => Physics.Step();

    private static BoxCollider New(Vector3 position)
    {
        var o = new SceneObject();
        o.Transform.Position = position;
        return o.Add<BoxCollider>();
    }
}
