using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Tests.engine.templates;

namespace Tests.engine.objects;

/// <summary>
/// One game of random operations on objects, made between frames and from inside the steps that they cause. Each
/// <see cref="Actor"/> checks the order of its own calls; the tree is checked whenever no step is under way.
/// </summary>
sealed partial class RandomRun
{
    const int Frames = 12, MostOperations = 200, DeepestNesting = 4;
    const string OnPurpose = "thrown on purpose";

    /// <summary>Scenes and the template have this shape: a(b(c), d), with d inactive and two actors on a.</summary>
    static readonly DraftTree s_tree = Tree();
    static readonly byte[] s_template = Packed.Bytes(s_tree);
    static readonly byte[] s_bundle = Bundle();
    static RandomRun s_current = null!;

    readonly TestGame _game;
    readonly Random _random;
    readonly SceneObject _template;

    /// <summary>How often a creation, enable, start, disable or destroy step makes an operation. Some runs are calm, others wild.</summary>
    readonly double _unrest;

    readonly List<string> _trace = [];
    string? _report;
    int _operations, _depth;

    RandomRun(TestGame game, int seed)
    {
        s_current = this;
        _game = game;
        _random = new(seed);
        _unrest = 0.05 + _random.NextDouble() * 0.5;
        _template = Packed.Template(s_template);
        var path = Path.Combine(game.Folder, "scenes");
        File.WriteAllBytes(path, s_bundle);
        AssetBundle.LoadFromFile(path);
    }

    /// <summary>Returns the first broken promise with all that led to it, or null.</summary>
    public static string? Play(int seed)
    {
        using var game = new TestGame();
        var run = new RandomRun(game, seed);
        try { run.Play(); }
        catch (Exception e) { run.Fail(e.ToString()); }
        return run._report;
    }

    void Play()
    {
        for (var frame = 0; frame < Frames && _report is null; frame++)
        {
            for (var left = _random.Next(frame == 0 ? 8 : 5); left > 0; left--)
            {
                Operate(null);
                CheckAtRest();
            }
            if (Happens(0.1)) Application.Pause(Happens(0.5));
            if (Happens(0.1)) Application.Focus(Happens(0.5));
            Step();
        }
        Trace("end of the game");
        _quitting = true;
        Observe();
        Game.End();
        CheckEnd();
    }

    void Step()
    {
        Trace($"frame {Time.Frame + 1}");
        foreach (var actor in _actors) actor.BeginFrame();
        _lastInOrder.Clear();
        // Frames of different lengths have none, one or two fixed steps.
        _game.Step(seconds: Pick([0.01f, TestGame.Frame, 0.06f]));
        CheckAtRest();
        CheckFrame();
    }

    /// <summary>Called inside a step: may make some operations.</summary>
    void Disturb(Actor actor, double chance)
    {
        while (_depth < DeepestNesting && _operations < MostOperations && _report is null && Happens(chance))
        {
            _depth++;
            Operate(actor);
            _depth--;
        }
    }

    bool Happens(double chance) => _random.NextDouble() < chance;

    T Pick<T>(IReadOnlyList<T> choices) => choices[_random.Next(choices.Count)];

    void Trace(string line) => _trace.Add(new string(' ', 4 * _depth) + line);

    void Expect(bool holds, object subject, string promise)
    {
        if (!holds) Fail($"{NameOf(subject)}: {promise}");
    }

    void Fail(string what) => _report ??= $"{what}\n{string.Join('\n', _trace)}";

    /// <summary>Objects are named by their number in the run, also after their destruction.</summary>
    string NameOf(object? subject) => subject switch
    {
        SceneObject o => $"{EngineObject.LastNameOf(o)}{_objects.IndexOf(o)}",
        Actor actor => $"{NameOf(actor.Owner)}.actor{_actors.IndexOf(actor)}",
        Component component => $"{NameOf(component.Owner)}.{component.GetType().Name}",
        _ => subject?.ToString() ?? "none",
    };

    static DraftTree Tree()
    {
        var actor = Packed.Record<Actor>();
        var tree = Packed.Tree(
            Packed.Object("a", -1, actor, actor), Packed.Object("b", 0, actor), Packed.Object("c", 1, actor), Packed.Object("d", 0, actor));
        tree.Objects[3].Active = false;
        return tree;
    }

    static byte[] Bundle()
    {
        var writer = new BundleWriter("scenes");
        var second = Packed.Object("e", -1, Packed.Record<Actor>());
        writer.AddScene("Scene.scene", Packed.Bytes(Packed.Tree([.. s_tree.Objects.Append(second)])));
        return writer.Write();
    }
}
