/*
 * Tests how objects form a tree: moves and turns, changes of parent, templates, searches by name,
 * path and type, calls from other threads, and the replacement of a transform. Each test opens its
 * own TestGame before it makes objects and disposes it at the end, while New builds the small
 * trees. Refused changes of parent are counted as errors in the game's log; refused calls from
 * another thread are expected to throw.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Engine;
using Xunit;

namespace Tests.engine.objects;

public class TreeTests
{
    static SceneObject New(string name, SceneObject? parent = null)
    {
        var o = new SceneObject(name);
        // With false the child keeps its local values instead of its place in the world.
        if (parent != null) o.Transform.SetParent(parent.Transform, false);
        return o;
    }

    [Theory]
    [InlineData(Space.Self, 1, 0, 0, 0, -1, 0)]
    [InlineData(Space.World, 0, 0, 1, 1, 0, 0)]
    public void Moves_and_turns_go_by_the_own_axes_or_those_of_the_scene(Space space, int x, int y, int z, int lookX, int lookY, int lookZ)
    {
        using var game = new TestGame();
        var turned = New("turned").Transform;
        // A quarter turn about y points the object's own forward axis along the scene's x axis, so
        // the step forward ends at (1, 0, 0) in Space.Self and at (0, 0, 1) in Space.World.
        turned.EulerAngles = new(0, 90, 0);
        turned.Translate(Vector3.Forward, space);
        // About its own x axis the turn tips the look from x down to -y; about the scene's x axis
        // a look along x stays as it is.
        turned.Rotate(new(90, 0, 0), space);
        Assert.True(turned.Position == new Vector3(x, y, z) && turned.Forward == new Vector3(lookX, lookY, lookZ),
            $"at {turned.Position}, looking {turned.Forward}");
    }

    [Fact]
    public void A_child_keeps_its_place_or_its_local_values()
    {
        using var game = new TestGame();
        var parent = New("parent");
        parent.Transform.LocalPosition = new(10, 0, 0);
        parent.Transform.LocalEulerAngles = new(0, 90, 0);
        // The negative z mirrors the space below the parent, so keeping a child's place has to
        // undo a move, a turn, a scale and a reflection.
        parent.Transform.LocalScale = new(2, 2, -2);
        var child = New("child");
        child.Transform.LocalPosition = new(1, 2, 3);
        child.Transform.LocalEulerAngles = new(30, 0, 0);

        // Without the second argument the place in the world is kept and the local values are
        // recalculated.
        child.Transform.SetParent(parent.Transform);
        Assert.True(child.Transform.Position == new Vector3(1, 2, 3));
        Assert.True(child.Transform.ToWorldPoint(Vector3.Zero) == new Vector3(1, 2, 3));
        // Setting Parent keeps the place as well, so going in and out again must restore the first
        // position and a scale of one. The scale is compared with a tolerance for rounding.
        child.Transform.Parent = null;
        Assert.True(child.Transform.LocalPosition == new Vector3(1, 2, 3));
        Assert.True((child.Transform.LocalScale - Vector3.One).Length < 1e-4f, child.Transform.LocalScale.ToString());

        child.Transform.SetParent(parent.Transform, false);
        Assert.True(child.Transform.LocalPosition == new Vector3(1, 2, 3));
        Assert.True((parent.Transform.Scale - new Vector3(2, 2, -2)).Length < 1e-4f, parent.Transform.Scale.ToString());
        // By hand: scaled (2, 4, -6), turned a quarter about y, moved by 10.
        Assert.True((child.Transform.Position - new Vector3(4, 4, -2)).Length < 1e-4f, child.Transform.Position.ToString());
    }

    [Fact]
    public void An_object_cannot_go_below_itself()
    {
        using var game = new TestGame();
        var a = New("a");
        // The inner call runs first, which makes the chain a(b(c)).
        var c = New("c", New("b", a));
        // One loop through a descendant and one directly onto itself; each is refused with one
        // error, hence the count of 2.
        a.Transform.SetParent(c.Transform);
        a.Transform.SetParent(a.Transform);
        Assert.True(a.Transform.Parent == null);
        Assert.Equal(2, game.Log.Count(line => line.Kind == LogKind.Error));
    }

    [Fact]
    public void A_template_stays_out_of_the_scene()
    {
        using var game = new TestGame();
        // An object made from a transform instead of a name is a template, and it can be neither
        // child nor parent of an object in the scene.
        var template = new SceneObject(new Transform());
        var o = New("o");
        template.Transform.SetParent(o.Transform);
        o.Transform.SetParent(template.Transform);
        Assert.True(template.IsTemplate);
        Assert.True(o.ActiveInScene);
        Assert.Equal(2, game.Log.Count(line => line.Kind == LogKind.Error));
    }

    [Fact]
    public void Objects_are_found_by_name_and_path_while_they_are_active()
    {
        using var game = new TestGame();
        var a = New("A");
        var b = New("B", a);
        var inner = New("B", New("C", b));
        var kept = New("Kept");
        SceneObject.KeepAcrossScenes(kept);
        (string Path, SceneObject? Found)[] rows =
        [
            ("B", b), ("A/B", b), ("C/B", inner), ("B/C/B", inner), ("/A/B/C/B", inner),
            ("/B", null), ("/C/B", null), ("A/C", null), ("Kept", kept), ("b", null),
        ];
        // A path without a leading slash may begin at any depth, while a slash ties it to a root,
        // so C/B is found and /C/B is not. B fits two objects and gives the outer one.
        // ReferenceEquals bypasses the engine's own comparison with null.
        Assert.All(rows, row => Assert.True(ReferenceEquals(row.Found, SceneObject.Find(row.Path)), row.Path));
        b.Name = "D";
        Assert.Same(inner, SceneObject.Find("B"));
        a.SetActive(false);
        Assert.Null(SceneObject.Find("B"));
        // The search from a transform also finds inactive objects, unlike SceneObject.Find just
        // before.
        Assert.Same(inner.Transform, a.Transform.Find("D/C/B"));
    }

    [Fact]
    public void Other_threads_cannot_change_the_tree()
    {
        using var game = new TestGame();
        SceneObject a = New("a"), b = New("b");
        Action[] changes =
        [
            () => New("c"), () => a.Add<Probe>(), () => SceneObject.Copy(a), () => SceneObject.Destroy(a), () => SceneObject.DestroyNow(a),
            () => a.Transform.SetParent(b.Transform), () => a.SetActive(false), () => SceneObject.KeepAcrossScenes(a),
        ];
        var refused = new List<Exception?>();
        // Record.Exception keeps each exception for the test, as one that escaped on this thread
        // would end the process. AddRange runs the lazy Select here, so the changes are really
        // made on the other thread.
        var other = new Thread(() => refused.AddRange(changes.Select(Record.Exception)));
        other.Start();
        other.Join();
        // A change that was let through leaves null in the list and fails here.
        Assert.All(refused, fault => Assert.IsType<InvalidOperationException>(fault));
    }

    sealed class Marked : Transform
    {
        public int Moves;
        protected internal override void OnMoved() => Moves++;
    }

    [Fact]
    public void An_heir_of_the_transform_takes_its_place_and_hears_of_a_move_once_until_it_is_read()
    {
        using var game = new TestGame();
        var parent = New("parent");
        var before = New("before", parent);
        var o = New("o", parent);
        var child = New("child", o);
        o.Transform.LocalPosition = Vector3.One;
        var plain = o.Transform;

        var heir = o.Add<Marked>();
        // The replaced transform counts as destroyed, so the engine's comparison takes it for null
        // although the variable still holds a reference.
        Assert.True(plain == null);
        Assert.Same(heir, o.Transform);
        Assert.Equal(1, heir.SiblingIndex);
        Assert.Same(heir, child.Transform.Parent);
        Assert.True(heir.LocalPosition == Vector3.One);

        // Reading the child's position also brings the transforms above it up to date. Without
        // this, a move not yet read could swallow the notice that is counted next.
        _ = child.Transform.Position;
        heir.Moves = 0;
        parent.Transform.Position = Vector3.Up;
        parent.Transform.Position = Vector3.Right;
        // The second move adds no notice because nothing was read in between; after the read
        // below, the change of scale counts as a new one.
        Assert.Equal(1, heir.Moves);
        _ = heir.Position;
        heir.LocalScale = Vector3.One * 2;
        Assert.Equal(2, heir.Moves);
    }

    sealed class Probe : ScriptComponent;

    [Fact]
    public void Searches_by_type_follow_the_tree_and_mind_activity()
    {
        using var game = new TestGame();
        var a = New("a");
        var hidden = New("hidden", a);
        var deep = New("deep", hidden).Add<Probe>();
        var last = New("last", a).Add<Probe>();
        hidden.SetActive(false);
        // The search passes over deep, which comes first in the tree but lies below an inactive
        // object.
        Assert.Same(last, a.GetBelow<Probe>());
        Assert.Equal([deep, last], a.GetAllBelow<Probe>(inactive: true));
        Assert.Equal([last], SceneObject.FindAll<Probe>());
        var kept = New("kept").Add<Probe>();
        SceneObject.KeepAcrossScenes(kept);
        kept.Object.SetActive(false);
        // Objects of the scene come before kept ones, and each group follows the order of its
        // tree.
        Assert.Equal([deep, last, kept], SceneObject.FindAll<Probe>(inactive: true));
        // A search for a base type also finds its heirs.
        Assert.Same(last, SceneObject.FindFirst<ScriptComponent>());
        Assert.Same(last, New("below", last.Object).GetAbove<Probe>());
    }
}
