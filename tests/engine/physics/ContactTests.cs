/*
 * Checks which objects are told about contacts between colliders, in which order and in which
 * frame. Listener writes each callback as a short text into one static list, and Stage.Next runs a
 * frame and returns that frame's texts, joined in order. Stage sets up a trigger zone and a hero
 * whose collider sits on a child, so the tests can tell apart the collider that is named and the
 * object that is told. Each test creates a Stage first, because its constructor also empties the
 * static state.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Xunit;

namespace Tests.engine.physics;

public class ContactTests
{
    sealed class Listener : ScriptComponent, ITriggerEnter, ITriggerStay, ITriggerLeave, ICollisionBegin, ICollisionEnd
    {
        /// <summary>
        /// Static, so that the calls of all listeners land in one list and their order across
        /// objects can be seen. It outlives a test; the constructor of Stage empties it.
        /// </summary>
        public static readonly List<string> Calls = [];

        /// <summary>Called in each enter callback.</summary>
        public static Action? OnEnter;

        protected override void StartStep() => Say("starts", "");
        public void OnTriggerEnter(Collider other)
        {
            Say("enter", other.Name);
            OnEnter?.Invoke();
        }

        public void OnTriggerStay(Collider other) => Say("stay", other.Name);
        public void OnTriggerLeave(Collider other) => Say("leave", other.Name);
        public void OnCollisionBegin(Collision c) => Say("begin", $"{c.Other.Name} at {Round(c.Point)} from {Round(c.Normal)}");
        public void OnCollisionEnd(Collision c) => Say("end", c.Other.Name);

        /// <summary>
        /// Gives texts such as "zone enter model": who is told, what happened, and the other side.
        /// Trimming is for "starts", which has no other side.
        /// </summary>
        void Say(string what, string whom) => Calls.Add($"{Name} {what} {whom}".TrimEnd());
        /// <summary>
        /// Adding zero turns a negative zero, as from rounding -0.01, into a plain one; otherwise
        /// the text would read "-0" and the comparison would fail.
        /// </summary>
        static Vector3 Round(Vector3 v) => new(MathF.Round(v.x, 1) + 0f, MathF.Round(v.y, 1) + 0f, MathF.Round(v.z, 1) + 0f);
    }

    /// <summary>
    /// A zone of 2 x 2 x 2 in the origin and, far away, a hero: an object with a body, whose model below it has the collider.
    /// </summary>
    sealed class Stage : IDisposable
    {
        /// <summary>
        /// Field initializers run in the order of the text, so the game exists before the objects
        /// below are created.
        /// </summary>
        public readonly TestGame Game = new();
        public readonly SceneObject Zone = New("zone", default);
        public readonly SceneObject Hero = New("hero", new(10, 0, 0));
        public readonly SceneObject Model = new("model");

        public Stage()
        {
            Listener.Calls.Clear();
            Listener.OnEnter = null;
            var box = Zone.Add<BoxCollider>();
            box.Size = Vector3.One * 2;
            box.IsTrigger = true;
            Hero.Add<Body>().UseGravity = false;
            // The model keeps its local place and so sits exactly on the hero. It has no listener:
            // calls about its collider go to the hero, which has the body.
            Model.Transform.SetParent(Hero.Transform, false);
            Model.Add<CapsuleCollider>();
            // Uses up the first frame, so that the "starts" entries of both listeners are gone
            // from the list before a test begins.
            Next();
        }

        /// <summary>
        /// Also empties the list, so each result holds the calls since the last one and an empty
        /// string means that nobody was told anything.
        /// </summary>
        public string Next()
        {
            Game.Step();
            var calls = string.Join(", ", Listener.Calls);
            Listener.Calls.Clear();
            return calls;
        }

        public void Dispose() => Game.Dispose();

        static SceneObject New(string name, Vector3 position)
        {
            var o = new SceneObject(name);
            o.Transform.Position = position;
            o.Add<Listener>();
            return o;
        }
    }

    [Fact]
    public void Both_sides_hear_who_enters_stays_and_leaves()
    {
        using var stage = new Stage();
        // The zone ends at x = 1 and the capsule has a radius of 0.5, so they touch below 1.5: 1.4
        // is inside and 1.6 outside.
        stage.Hero.Transform.Position = new(1.4f, 0, 0);
        Assert.Equal("zone enter model, hero enter zone", stage.Next());
        Assert.Equal("zone stay model, hero stay zone", stage.Next());
        // A disabled listener misses its calls, but the contact goes on: once enabled again, it
        // hears the leaving and no second entering.
        stage.Hero.Get<Listener>()!.Enabled = false;
        Assert.Equal("zone stay model", stage.Next());
        stage.Hero.Get<Listener>()!.Enabled = true;
        stage.Hero.Transform.Position = new(1.6f, 0, 0);
        Assert.Equal("zone leave model, hero leave zone", stage.Next());
        Assert.Equal("", stage.Next());
    }

    /// <summary>
    /// Pairs of actions on the hero: one that ends its contact without moving it, and one that
    /// makes contact possible again. The name tells the cases apart and picks out "off and on".
    /// </summary>
    public static readonly TheoryData<string, Action<SceneObject>, Action<SceneObject>> Endings = new()
    {
        { "deactivated", hero => hero.SetActive(false), hero => hero.SetActive(true) },
        { "switched off", hero => hero.GetBelow<Collider>()!.Enabled = false, hero => hero.GetBelow<Collider>()!.Enabled = true },
        { "off and on", hero => hero.SetActive(false), hero => hero.SetActive(true) },
        {
            "destroyed",
            hero => SceneObject.DestroyNow(hero.GetBelow<Collider>()),
            hero => hero.Transform.GetChild(0).Object.Add<SphereCollider>()
        },
        { "without body", hero => SceneObject.DestroyNow(hero.Get<Body>()), hero => hero.Add<Body>().UseGravity = false },
    };

    [Theory, MemberData(nameof(Endings))]
    public void Who_is_switched_off_inside_a_zone_never_left_it_and_enters_anew(
        string how, Action<SceneObject> end, Action<SceneObject> begin)
    {
        using var stage = new Stage();
        stage.Hero.Transform.Position = default;
        stage.Next();
        end(stage.Hero);
        // For "off and on" no frame passes between the two actions, yet the contact must count as
        // new and not as a stay.
        if (how != "off and on") Assert.Equal("", stage.Next());
        begin(stage.Hero);
        Assert.Equal("zone enter model, hero enter zone", stage.Next());
    }

    [Fact]
    public void A_collider_whose_body_moves_to_the_parent_is_told_to_the_parent()
    {
        using var stage = new Stage();
        SceneObject.DestroyNow(stage.Hero.Get<Body>());
        stage.Model.Add<Body>().UseGravity = false;
        stage.Hero.Transform.Position = default;
        // Only the zone is told, since the body is now on the model, which has no listener.
        Assert.Equal("zone enter model", stage.Next());
        SceneObject.DestroyNow(stage.Model.Get<Body>());
        stage.Hero.Add<Body>().UseGravity = false;
        // The same two colliders still touch, so the zone hears a stay. For the hero the contact
        // is new, because the body that receives the calls has changed.
        Assert.Equal("zone stay model, hero enter zone", stage.Next());
        // The same when the tree changes.
        stage.Model.Transform.Parent = null;
        // The model has left the hero and with it the body. The zone's own body keeps the contact
        // alive; without one on either side it would end, as in the "without body" case.
        stage.Zone.Add<Body>().IsKinematic = true;
        Assert.Equal("zone stay model", stage.Next());
    }

    [Fact]
    public void A_fault_or_a_change_in_a_call_stops_only_what_it_must()
    {
        using var stage = new Stage();
        stage.Hero.Transform.Position = default;
        Listener.OnEnter = () => throw new InvalidOperationException("oh");
        // The exception in the zone's call does not keep the hero from being told, and each of the
        // two faults gets its own log entry.
        Assert.Equal("zone enter model, hero enter zone", stage.Next());
        Assert.Equal(["zone: Listener", "hero: Listener"], stage.Game.Log.Select(l => l.Text.Split(": System")[0]));

        stage.Hero.Transform.Position = new(10, 0, 0);
        stage.Next();
        // Now the first call destroys the hero, so its own enter call is dropped, and the next
        // frame brings neither a stay nor a leave.
        Listener.OnEnter = () => SceneObject.DestroyNow(stage.Hero);
        stage.Hero.Transform.Position = default;
        Assert.Equal("zone enter model", stage.Next());
        Assert.Equal("", stage.Next());
    }

    [Fact]
    public void Solid_colliders_hear_where_they_met_and_that_they_parted()
    {
        using var stage = new Stage();
        stage.Zone.Get<BoxCollider>()!.IsTrigger = false;
        stage.Hero.Transform.Position = new(0.5f, 2.3f, 0);
        // The capsule's lower end is at 1.3 and the zone's top at 1. At 20 per second the hero
        // covers about 0.67 in a frame and lands in the first one.
        stage.Hero.Get<Body>()!.Velocity = new(0, -20, 0);
        // The normal points towards the object that is told, so the two sides get opposite ones.
        // Unlike triggers, a lasting collision brings no further calls.
        Assert.Equal("hero begin zone at (0.5, 1, 0) from (0, 1, 0), zone begin model at (0.5, 1, 0) from (0, -1, 0)", stage.Next());
        Assert.Equal("", stage.Next());
        stage.Hero.Transform.Position = new(0, 5, 0);
        Assert.Equal("hero end zone, zone end model", stage.Next());
    }

    [Fact]
    public void Calls_come_in_the_order_in_which_colliders_were_switched_on_and_after_the_start_step()
    {
        using var stage = new Stage();
        // Neither names nor places are sorted, so only the order of creation can explain the
        // result. These spheres also overlap each other and the zone, but without a body among
        // them that brings no calls.
        foreach (var (name, x) in new[] { ("c", 0.1f), ("a", 0.3f), ("b", -0.2f) })
        {
            var o = new SceneObject(name);
            o.Transform.Position = new(x, 0, 0);
            o.Add<SphereCollider>().IsTrigger = true;
            o.Add<Listener>();
        }
        stage.Hero.Transform.Position = default;
        // In each pair the collider switched on earlier is told first. A new listener gets its
        // start step right before its own first call, even if that is in the middle of the frame's
        // calls.
        Assert.Equal(
            "zone enter model, hero enter zone, hero enter c, c starts, c enter model, hero enter a, a starts, a enter model, "
            + "hero enter b, b starts, b enter model", stage.Next());
    }

    [Fact]
    public void A_place_that_is_no_number_touches_nothing_and_is_logged_once()
    {
        using var stage = new Stage();
        stage.Hero.Transform.Position = default;
        stage.Next();
        stage.Model.Transform.LocalPosition = new(float.NaN, 0, 0);
        // Two frames, so that a second log entry would show up. No leave is reported either, and
        // after the return to a valid place the contact begins anew.
        Assert.Equal("", stage.Next() + stage.Next());
        // The zone is a trigger and thus ignored, so only the model could be hit here.
        Assert.False(Physics.RayCast(new(new(0, 0, -5), Vector3.Forward), out _, triggers: TriggerRule.Ignore));
        Assert.Contains("hero/model", Assert.Single(stage.Game.Log).Text);
        stage.Model.Transform.LocalPosition = default;
        Assert.Equal("zone enter model, hero enter zone", stage.Next());
    }
}
