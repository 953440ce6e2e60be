/*
 * Times a lookup by name at two scene sizes, to show how far its cost grows with the number of
 * objects.
 */
using Engine;

namespace Bench.engine.objects;

public sealed class FindMeasures : MeasuredGame
{
    readonly string name;

    public FindMeasures(int size)
    {
        for (int i = 0; i < size; i++)
            new SceneObject($"Object {i}");
        // From the middle: with 100 objects it is "Object 50".
        name = $"Object {size / 2}";
    }

    [Measure("Find among 10,000 objects, and among 100", Size = 10_000, PeerSize = 100, Target = 1.25)]
    public void Find() => SceneObject.Find(name);
}
