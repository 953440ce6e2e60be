using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;

namespace Tests.engine.objects;

// What the run knows of the tree, and the promises that hold whenever no step is under way.
sealed partial class RandomRun
{
    /// <summary>All objects ever seen, and those that were alive at the last check.</summary>
    readonly List<SceneObject> _objects = [], _living = [];
    readonly List<Actor> _actors = [];
    readonly HashSet<EngineObject> _met = [];

    /// <summary>The arguments of all calls of Destroy and DestroyNow.</summary>
    readonly HashSet<EngineObject> _targets = [];

    /// <summary>
    /// The objects that could be destroyed at the last check: targets, what is below them, and objects of an unloading scene.
    /// </summary>
    readonly HashSet<SceneObject> _endangered = [];

    readonly List<(AsyncOperation Load, SceneMode Mode, int Frame)> _loads = [];

    /// <summary>For frame and late steps: the place in the order of the actor that had the latest one in this frame.</summary>
    readonly Dictionary<string, int> _lastInOrder = [];

    int _enabled;
    bool _quitting;

    void Meet(SceneObject o)
    {
        if (_met.Add(o))
        {
            _objects.Add(o);
            _living.Add(o);
            if (IsEndangered(o)) _endangered.Add(o);
        }
        foreach (var component in o.ComponentList)
            if (component is Actor actor && _met.Add(actor)) _actors.Add(actor);
    }

    /// <summary>
    /// Checks the tree before and after every operation: which objects are new, which are destroyed, and which may be next.
    /// </summary>
    void Observe()
    {
        foreach (var o in _living)
            if (!o) Expect(_endangered.Contains(o), o, "destroyed only for a reason; one that was taken out of a dying tree lives on");
        _living.RemoveAll(o => !o);
        foreach (var root in SceneManager.AllRoots())
            if (root) Meet(root);
        for (var i = 0; i < _living.Count; i++)
        {
            var o = _living[i];
            Meet(o);
            foreach (var child in o.Transform.ChildList) Meet(child.Object);
            if (IsEndangered(o)) _endangered.Add(o);
            else _endangered.Remove(o);
        }
        ObserveRoutines();
    }

    bool IsEndangered(SceneObject o)
    {
        if (_quitting || _targets.Contains(o)) return true;
        if (o.Transform.Parent) return IsEndangered(o.Transform.Parent.Object);
        // An object that is neither a child nor a root is being destroyed and has left the tree.
        if (!o.Scene!.RootList.Contains(o)) return _endangered.Contains(o);
        return o.Scene != SceneManager.Kept && _loads.Exists(asked => asked.Mode == SceneMode.Single && !asked.Load.IsDone);
    }

    bool MayDie(EngineObject target) =>
        _targets.Contains(target) || _endangered.Contains(target is Component component ? component.Owner : (SceneObject)target);

    void CheckAtRest()
    {
        Observe();
        CheckTree();
        CheckActors();
        CheckRoutines();
        CheckLog();
    }

    void CheckTree()
    {
        var placed = new HashSet<SceneObject>();
        foreach (var root in SceneManager.AllRoots()) CheckBelow(root, null, placed);
        foreach (var o in _living) Expect(placed.Contains(o), o, "a living object stands in a loaded scene");
        foreach (var name in (string[])["a", "b", "c"])
        {
            var exists = _living.Exists(o => o.ActiveInScene && o.Name == name);
            Expect(SceneObject.Find(name) == exists, name, "found by name just while an object of that name is active");
        }
        var canvases = _living.SelectMany(o => o.GetAll<Canvas>()).Where(canvas => canvas.ActiveAndEnabled);
        Expect(canvases.ToHashSet().SetEquals(Canvas.On), "the canvases", "just those that are on are drawn");
    }

    void CheckBelow(SceneObject o, SceneObject? parent, HashSet<SceneObject> placed)
    {
        Expect(o && placed.Add(o), o, "the tree holds only living objects, each once");
        if (!o) return;
        Expect(ReferenceEquals(o.Transform.Parent, parent ? parent.Transform : null), o, "knows the parent that has it as a child");
        Expect(parent ? o.Scene == parent.Scene : o.Scene!.IsLoaded && o.Scene.RootList.Contains(o), o, "knows its scene");
        Expect(o.ActiveInScene == (o.Active && (!parent || parent.ActiveInScene)), o, "active when it and all above it are switched on");
        foreach (var component in o.GetAll<Component>()[1..])
        {
            var shouldBeOn = o.ActiveInScene && component is not Behaviour { Enabled: false };
            Expect(component.IsOn == shouldBeOn, component, "works just while it is active and enabled");
        }
        foreach (var child in o.Transform.ChildList) CheckBelow(child.Object, o, placed);
    }

    void CheckActors()
    {
        foreach (var actor in _actors)
        {
            if (actor)
            {
                Expect(actor.Created || !actor.Object.ActiveInScene, actor, "created once its object is active");
                Expect(actor.On == actor.ShouldBeOn, actor, "has had an enable or disable step for every change");
                Expect(!actor.Destroyed, actor, "is null after its destroy step");
            }
            else
            {
                Expect(_targets.Contains(actor) || !actor.Owner, actor, "destroyed only by itself or with its object");
                Expect(!actor.On && actor.Destroyed == actor.Created, actor, "has had its disable and destroy steps if it was created");
            }
        }
    }

    void CheckLog()
    {
        foreach (var (_, text) in _game.Log) Expect(text.Contains(OnPurpose), "the log", text);
        _game.Log.Clear();
    }

    void CheckFrame()
    {
        foreach (var actor in _actors) actor.CheckFrame();
        foreach (var target in _targets) Expect(!target, target, "destroyed at the end of the frame");
        foreach (var (load, _, frame) in _loads) Expect(load.IsDone || frame == Time.Frame, "the scene", "loaded in the next frame");
        CheckWaitsOfFrame();
    }

    void CheckEnd()
    {
        foreach (var o in _objects) Expect(!o, o, "destroyed at the end of the game");
        Expect(Canvas.On.Count == 0, "the canvases", "none is left for the next game");
        CheckActors();
        CheckRoutines();
        CheckLog();
    }
}
