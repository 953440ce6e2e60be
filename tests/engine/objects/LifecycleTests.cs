/*
 * Checks when components get their steps and in which order, also when a step itself hides, moves
 * or destroys objects. Talker writes its steps to a shared list and Tree builds the usual inactive
 * objects; a test then acts, reads the list, and mostly runs a frame with game.Step to see what
 * was put off. Parting lets a test act while an object is disabled or destroyed. Lists and hooks
 * are static, so they have to be cleared before the part that is measured.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using Xunit;

namespace Tests.engine.objects;

public class LifecycleTests
{
    class Talker : ScriptComponent
    {
        /// <summary>
        /// One list for all components, since the order between them is what counts. xUnit runs the
        /// tests of a class one after another, so they don't mix.
        /// </summary>
        public static readonly List<string> Calls = [];

        /// <summary>Called inside the creation step.</summary>
        public static Action<Talker>? InCreate;

        /// <summary>"a.F:enable" tells that the component First on the object "a" got its enable step.</summary>
        public void Say(string what) => Calls.Add($"{Name}.{GetType().Name[..1]}:{what}");

        /// <summary>
        /// The entry is written before the hook runs, so it stands even if the hook throws or
        /// destroys the object.
        /// </summary>
        protected override void CreateStep()
        {
            Say("create");
            InCreate?.Invoke(this);
        }

        protected override void EnableStep() => Say("enable");
        protected override void StartStep() => Say("start");
        protected override void DisableStep() => Say("disable");
        protected override void DestroyStep() => Say("destroy");
        protected override void PauseStep(bool paused) => Say("pause");
        protected override void QuitStep() => Say("quit");
    }

    /// <summary>
    /// Say shortens the type to its first letter, so another kind of Talker needs a letter of its
    /// own.
    /// </summary>
    sealed class First : Talker;

    sealed class Second : Talker;

    /// <summary>An inactive tree "a" with a First and a Second, and a child "b" with a First.</summary>
    static SceneObject Tree()
    {
        var a = new SceneObject("a");
        // Hidden before anything is added, so no creation step runs until a test activates the
        // tree. For the same reason b gets its parent before its component.
        a.SetActive(false);
        a.Add<First>();
        a.Add<Second>();
        var b = new SceneObject("b");
        b.Transform.SetParent(a.Transform);
        b.Add<First>();
        Talker.Calls.Clear();
        Talker.InCreate = null;
        return a;
    }

    /// <summary>
    /// Action, steps inside the call, steps in the next frame. Creation and enable steps come in
    /// pairs, component by component and parent before child, while start steps wait for the frame.
    /// A pause brings the start forward. A component switched off before its start loses it, and
    /// one that was never created gets no disable or destroy step either.
    /// </summary>
    public static readonly TheoryData<string, string, string> Cases = new()
    {
        { "activate", "a.F:create a.F:enable a.S:create a.S:enable b.F:create b.F:enable", "a.F:start a.S:start b.F:start" },
        { "activate switched off", "a.F:create a.S:create a.S:enable b.F:create b.F:enable", "a.S:start b.F:start" },
        {
            "switch in creation step",
            "a.F:create a.F:created a.F:enable a.S:create a.S:created a.S:enable b.F:create b.F:created b.F:enable",
            "a.F:start a.S:start b.F:start"
        },
        {
            "let child go in creation step",
            "a.F:create a.F:enable a.S:create a.S:enable b.F:create b.F:enable",
            "a.F:start a.S:start b.F:start"
        },
        { "keep in creation step", "a.F:create a.F:enable a.S:create a.S:enable b.F:create b.F:enable", "a.F:start a.S:start b.F:start" },
        { "pool child in disable step", "a.F:disable a.S:disable b.F:disable", "" },
        { "pause", "a.F:start a.F:pause a.S:start a.S:pause b.F:start b.F:pause", "" },
        { "hide in creation step", "a.F:create", "" },
        { "hide and activate again", "a.F:create a.F:enable a.S:create a.S:enable b.F:create b.F:enable", "a.F:start a.S:start b.F:start" },
        { "deactivate", "a.F:disable a.S:disable b.F:disable", "" },
        { "disable", "a.F:disable", "a.S:start b.F:start" },
        { "destroy", "", "a.F:start a.S:start b.F:start a.F:disable a.S:disable b.F:disable a.F:destroy a.S:destroy b.F:destroy" },
        { "destroy now", "a.F:disable a.S:disable b.F:disable a.F:destroy a.S:destroy b.F:destroy", "" },
        { "destroy unborn", "", "" },
        { "destroy component", "", "a.F:start a.S:start b.F:start a.F:disable a.F:destroy" },
        {
            "quit",
            "",
            "a.F:start a.S:start b.F:start a.F:quit a.S:quit b.F:quit"
            + " a.F:disable a.S:disable b.F:disable a.F:destroy a.S:destroy b.F:destroy"
        },
    };

    [Theory, MemberData(nameof(Cases))]
    public void Steps_run_once_and_in_order(string action, string inTheCall, string inTheNextFrame)
    {
        using var game = new TestGame();
        var a = Tree();
        // These actions need a tree that is already alive. Its start steps are still due, as no
        // frame has run, which is why they show up in the results. "destroy unborn" is left out on
        // purpose: it makes the same call as "destroy now", but on a tree without creation steps.
        if (action is "deactivate" or "disable" or "destroy" or "destroy now" or "destroy component" or "quit" or "pause"
            or "pool child in disable step")
        {
            a.SetActive(true);
            Talker.Calls.Clear();
        }
        switch (action)
        {
            case "activate": a.SetActive(true); break;
            case "activate switched off":
                a.Get<First>()!.Enabled = false;
                a.SetActive(true);
                break;
            case "switch in creation step":
                // Switching inside the creation step must cause no step at once: the enable step
                // follows a single time, after "created", and there is no disable step.
                Talker.InCreate = t =>
                {
                    t.Enabled = false;
                    t.Enabled = true;
                    t.Say("created");
                };
                a.SetActive(true);
                break;
            case "let child go in creation step":
                // The First on a sends b to the top level while a is still being activated. b must
                // get its steps once all the same, and after those of a. The later hooks find no
                // b, hence the check.
                Talker.InCreate = t =>
                {
                    var child = t.Transform.Find("b");
                    if (child) child.SetParent(null);
                };
                a.SetActive(true);
                break;
            case "keep in creation step":
                // Runs in three creation steps, each time for a, and must neither repeat nor drop
                // a step.
                Talker.InCreate = t => SceneObject.KeepAcrossScenes(t.Transform.Root);
                a.SetActive(true);
                break;
            case "pool child in disable step":
                var pool = new SceneObject("pool");
                pool.SetActive(false);
                // b moves from a parent that is being hidden to one that is hidden already, and
                // must still be disabled exactly once.
                a.Add<Parting>().Disabling = t => t.GetChild(0).SetParent(pool.Transform);
                a.SetActive(false);
                break;
            case "pause": Application.Pause(true); break;
            case "hide in creation step":
                // Stops the activation at once: the First gets no enable step, and the Second and
                // b aren't even created.
                Talker.InCreate = t => t.Object.SetActive(false);
                a.SetActive(true);
                break;
            case "hide and activate again":
                Talker.InCreate = t => t.Object.SetActive(false);
                a.SetActive(true);
                // Left in place, the hook would hide a again in the creation step of the Second.
                // The second activation goes on where the first stopped, without creating the
                // First anew.
                Talker.InCreate = null;
                a.SetActive(true);
                break;
            case "deactivate": a.SetActive(false); break;
            case "disable": a.Get<First>()!.Enabled = false; break;
            // Takes effect in the next frame, after the start steps, whereas DestroyNow below does
            // its work inside the call.
            case "destroy": SceneObject.Destroy(a); break;
            case "destroy now": SceneObject.DestroyNow(a); break;
            case "destroy unborn": SceneObject.DestroyNow(a); break;
            case "destroy component": SceneObject.Destroy(a.Get<First>()); break;
            case "quit": Application.Quit(); break;
        }
        Talker.InCreate = null;
        Assert.Equal(inTheCall, string.Join(' ', Talker.Calls));
        Talker.Calls.Clear();
        game.Step();
        Assert.Equal(inTheNextFrame, string.Join(' ', Talker.Calls));
        // Faults in steps can end up in the log instead of the caller, so matching lists alone
        // don't prove that all went well.
        Assert.DoesNotContain(game.Log, line => line.Kind is LogKind.Error or LogKind.Exception);
    }

    [Fact]
    public void A_fault_in_a_step_stops_only_that_step()
    {
        using var game = new TestGame();
        var a = Tree();
        // Both Firsts throw, hence two entries in the log. Each still gets its enable step, and
        // the Second between them isn't affected.
        Talker.InCreate = t => { if (t is First) throw new InvalidOperationException("broken on purpose"); };
        a.SetActive(true);
        Assert.Equal("a.F:create a.F:enable a.S:create a.S:enable b.F:create b.F:enable", string.Join(' ', Talker.Calls));
        Assert.Equal(2, game.Log.Count(line => line.Kind == LogKind.Exception));
        Assert.Contains(game.Log, line => line.Text.Contains("a/b: First"));
        Talker.InCreate = null;
    }

    sealed class Stepper : ScriptComponent
    {
        public static readonly List<string> Calls = [];
        public Action? InStep;

        protected override void FrameStep()
        {
            // The name is noted first because InStep may destroy this very object.
            Calls.Add(Name);
            InStep?.Invoke();
        }
    }

    [Fact]
    public void Steps_that_change_who_takes_part_neither_skip_nor_repeat_anybody()
    {
        using var game = new TestGame();
        Stepper.Calls.Clear();
        var steppers = new[] { "a", "b", "c", "d", "e" }.Select(n => new SceneObject(n).Add<Stepper>()).ToArray();
        steppers[0].InStep = () => SceneObject.DestroyNow(steppers[0].Object);
        // The first frame gives "a b d e": a has had its step before it goes, c is switched off
        // before its turn, d is destroyed only later, and the new one waits. The second gives "b c
        // e new", with c back in its old place.
        steppers[1].InStep = () =>
        {
            steppers[1].InStep = null;
            new SceneObject("new").Add<Stepper>();
            steppers[2].Enabled = false;
            SceneObject.Destroy(steppers[3].Object);
        };
        game.Step();
        steppers[2].Enabled = true;
        game.Step();
        Assert.Equal("a b d e b c e new", string.Join(' ', Stepper.Calls));
    }

    [Theory]
    [InlineData("destroy now", false)]
    [InlineData("destroy now", true)]
    [InlineData("take out and destroy", false)]
    [InlineData("take out and destroy", true)]
    [InlineData("take out", false)]
    [InlineData("take out", true)]
    public void A_component_may_clear_its_children_away_while_their_parent_is_destroyed(string how, bool late)
    {
        using var game = new TestGame();
        var parent = new SceneObject("parent").Add<Parting>();
        var children = new[] { "a", "b" }.Select(name => new SceneObject(name).Add<First>()).ToArray();
        foreach (var child in children) child.Transform.SetParent(parent.Transform);
        // With late the children are cleared in the destroy step, otherwise already in the disable
        // step.
        if (late) parent.Destroying = Clear;
        else parent.Disabling = Clear;
        Talker.Calls.Clear();

        SceneObject.DestroyNow(parent.Object);
        // Destroy, unlike DestroyNow, needs this frame before the children are gone.
        game.Step();
        Assert.All(children, child => Assert.Equal(how == "take out", (bool)child));
        Assert.Equal(how == "take out" ? 2 : 0, SceneManager.ActiveScene.RootObjects.Length);
        Assert.Equal(how == "take out" ? 0 : 2, Talker.Calls.Count(call => call.EndsWith("destroy")));

        void Clear(Transform around)
        {
            for (var turns = 0; around.ChildCount > 0; turns++)
            {
                // Each turn has to take one of the two children away; a third turn means one
                // stayed, and the loop would not end.
                Assert.InRange(turns, 0, 1);
                var child = around.GetChild(0);
                if (how.StartsWith("take out")) child.SetParent(null);
                if (how == "take out and destroy") SceneObject.Destroy(child.Object);
                if (how == "destroy now") SceneObject.DestroyNow(child.Object);
            }
        }
    }

    [Theory]
    [InlineData("keep")]
    [InlineData("destroy parent")]
    [InlineData("leave and reorder")]
    public void Nothing_that_a_dying_object_does_brings_it_back(string what)
    {
        using var game = new TestGame();
        var parent = new SceneObject("parent");
        var dying = new SceneObject("dying").Add<Parting>();
        dying.Object.Add<First>();
        // The other two cases need a parent, to be destroyed or to be left; "keep" works on an
        // object at the top level.
        if (what != "keep") dying.Transform.SetParent(parent.Transform);
        dying.Disabling = place =>
        {
            if (what == "keep") SceneObject.KeepAcrossScenes(place);
            else if (what == "destroy parent") SceneObject.DestroyNow(parent);
            else
            {
                place.SetParent(null);
                place.SiblingIndex = 0;
            }
        };
        dying.Destroying = place =>
        {
            Assert.False(place.Object.ActiveInScene);
            Assert.DoesNotContain(place.Object, what == "keep" ? [] : SceneManager.ActiveScene.RootObjects);
            // All objects stand at the origin; what matters is that the position can still be
            // read, whatever became of the parent.
            Assert.True(place.Position == Vector3.Zero);
        };
        Talker.Calls.Clear();

        SceneObject.DestroyNow(dying.Object);
        game.Step();
        Assert.Equal("dying.F:disable dying.F:destroy", string.Join(' ', Talker.Calls));
        // An assertion that fails inside a hook may be logged like any other fault, so the log has
        // to be empty too.
        Assert.Empty(game.Log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_routine_that_was_started_before_the_creation_step_ends_like_any_other(bool destroy)
    {
        using var game = new TestGame();
        var a = Tree();
        Routine? routine = null;
        Talker.InCreate = t =>
        {
            // The Second comes after the First, so its own creation step hasn't run yet. Hiding or
            // destroying a right afterwards also keeps the First on b, which has no Second beside
            // it, from getting here.
            routine = t.Get<Second>()!.Run(Forever());
            if (destroy) SceneObject.DestroyNow(t.Object);
            else t.Object.SetActive(false);
        };
        a.SetActive(true);
        Talker.InCreate = null;
        // No frame has run since, so the routine must have ended inside the call.
        Assert.False(routine!.IsRunning);

        static IEnumerator Forever()
        {
            while (true) yield return null;
        }
    }

    [Fact]
    public void What_destroy_steps_put_into_a_dying_tree_goes_with_it()
    {
        using var game = new TestGame();
        var root = new SceneObject("root");
        var chain = Enumerable.Range(0, 4).Select(_ => new SceneObject().Add<Parting>()).ToArray();
        var passed = new SceneObject("passed").Transform;
        // Put in before chain[0], so that its children have had their turn when chain[0] gets its
        // destroy step.
        passed.SetParent(root.Transform);
        chain[0].Transform.SetParent(root.Transform);
        // The first two each move the next one below a parent whose children have been destroyed already.
        chain[0].Destroying = _ => chain[1].Transform.SetParent(passed);
        chain[1].Destroying = _ => chain[2].Transform.SetParent(root.Transform);
        chain[2].Destroying = place => chain[3].Transform.SetParent(place);

        SceneObject.DestroyNow(root);
        // No frame is run first: a single DestroyNow has to catch even what arrives during its own
        // work.
        Assert.All(chain, link => Assert.False(link));
    }

    [Fact]
    public void A_creation_step_that_reorders_its_siblings_makes_none_miss_its_steps()
    {
        using var game = new TestGame();
        var a = Tree();
        foreach (var name in (string[])["c", "d"]) SceneObject.Copy(a.Transform.GetChild(0), a.Transform).Name = name;
        // The children are b, c, d when c is created, and d, c, b afterwards. A walk by index
        // would go on from 1 to 2, meet b again and miss d.
        Talker.InCreate = t =>
        {
            if (t.Name != "c") return;
            a.Transform.Find("d")!.SiblingIndex = 0;
            a.Transform.Find("b")!.SiblingIndex = 2;
        };
        a.SetActive(true);
        Talker.InCreate = null;
        Assert.Contains("d.F:enable", Talker.Calls);
    }

    [Fact]
    public void Children_that_are_destroyed_at_once_leave_the_parent_inside_the_call()
    {
        using var game = new TestGame();
        var parent = new SceneObject();
        // The loop below counts 5, 4, 3, 2 and ends only because each child leaves inside the
        // call. If it left at the end of the frame, the count would stay at 5 forever.
        for (var i = 0; i < 5; i++) new SceneObject().Transform.SetParent(parent.Transform);
        while (parent.Transform.ChildCount > 2) SceneObject.DestroyNow(parent.Transform.GetChild(2).Object);
        Assert.Equal(2, parent.Transform.ChildCount);
    }
}
