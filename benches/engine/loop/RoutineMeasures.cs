/*
 * Compares 1,000 routines driven by Game.Step with a plain loop over 1,000 iterators of the same
 * kinds.
 */
using System.Collections;
using System.Linq;
using Engine;

namespace Bench.engine.loop;

public sealed class RoutineMeasures : MeasuredGame
{
    sealed class Runner : ScriptComponent;

    /// <summary>
    /// A set apart from the one the runner gets, so that neither measure moves the other's
    /// iterators on.
    /// </summary>
    readonly IEnumerator[] bare = [.. Enumerable.Range(0, 1000).Select(Steps)];

    public RoutineMeasures()
    {
        var runner = new SceneObject().Add<Runner>();
        for (int i = 0; i < bare.Length; i++)
            runner.Run(Steps(i));
    }

    [Measure("1,000 routines that yield each frame", Peer = nameof(MoveNext), Target = 5)]
    public void Frame() => Game.Step(0);

    public void MoveNext()
    {
        foreach (var steps in bare)
            steps.MoveNext();
    }

    /// <summary>Of several classes, as in a game: with a single one the runtime would get rid of the peer's calls.</summary>
    static IEnumerator Steps(int number) => (number % 4) switch
    {
        0 => EachFrame<int>(),
        1 => EachFrame<long>(),
        2 => EachFrame<float>(),
        _ => EachFrame<double>(),
    };

    /// <summary>
    /// The body doesn't use TKind: it only makes the iterator classes differ.
    /// </summary>
    static IEnumerator EachFrame<TKind>()
    {
        // Endless, so that no iterator runs out, however often the measures run.
        while (true)
            yield return null;
    }
}
