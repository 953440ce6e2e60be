/*
 * Small classes derive from the different singleton bases, and the tests follow when an instance
 * is made, replaced and given up. They record their own callbacks, so that the order and number of
 * calls can be checked. Each test runs in a fresh game, as objects and components need one and its
 * end also clears the plain managers.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Veltra.Framework;
using Xunit;

namespace Tests;

public sealed class SingletonTests : IDisposable
{
    sealed class Plain : SingletonPtr<Plain>
    {
        public Plain? SeenAtInit;
        public int Destroyed;

        /// <summary>
        /// Asking for the instance here shows that it is registered before OnInit runs. Otherwise
        /// the call would make another one or find nothing.
        /// </summary>
        protected override void OnInit() => SeenAtInit = getInstance;
        protected override void OnDestroy() => Destroyed++;
    }

    sealed class Broken : SingletonPtr<Broken>
    {
        protected override void OnInit() => throw new FormatException();
    }

    sealed class Placed : SingletonMono<Placed>
    {
        public string Heard = "";

        protected override void OnInit() => Heard += "init ";
        protected override void OnClear() => Heard += "clear ";
    }

    sealed class Module : Veltra.Singleton<Module>;

    sealed class Found : Veltra.SingletonMono<Found>;

    sealed class Made : SingletonComponent<Made>
    {
        public override void Init() { }
        public override void Final() { }
    }

    readonly TestGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_plain_manager_is_the_instance_from_its_set_up_until_it_is_forgotten_replaced_or_the_run_ends()
    {
        var first = Plain.getInstance;
        Assert.Same(first, first.SeenAtInit);
        Plain.DestroyInstance();
        Assert.NotSame(first, Plain.getInstance);
        // Constructing a manager directly makes it the instance.
        var built = new Plain();
        Assert.Same(built, Plain.getInstance);
        Game.End();
        // One was destroyed by DestroyInstance and the other by the end of the run, each exactly
        // once.
        Assert.Equal((1, 1), (first.Destroyed, built.Destroyed));
    }

    /// <summary>
    /// Assert.Throws accepts the exact type only, so an exception wrapped by reflection or by a
    /// type initialiser would fail.
    /// </summary>
    [Fact]
    public void The_failure_of_a_manager_reaches_the_caller_as_it_is() => Assert.Throws<FormatException>(() => Broken.getInstance);

    [Fact]
    public void A_second_placed_manager_goes_and_leaves_the_first_and_its_own_object_alone()
    {
        var holder = new SceneObject();
        var (first, second) = (new SceneObject().Add<Placed>(), holder.Add<Placed>());
        _game.Step();
        // The second hears "clear" without ever having heard "init", and only the component goes
        // while its object stays. The first is read before its own destruction.
        Assert.Equal(("init ", "clear ", false, true), (first.Heard, second.Heard, (bool)second, (bool)holder));
        Assert.Same(first, Placed.instance);
        SceneObject.DestroyNow(first);
        // The reference itself must be null, as a destroyed component would still be a non-null
        // object.
        Assert.Null(Placed.instance);
    }

    [Fact]
    public void A_module_is_one_for_all_threads_and_cannot_be_constructed()
    {
        // Sixteen requests in parallel must not make two instances.
        Assert.Single(Enumerable.Range(0, 16).AsParallel().Select(_ => Module.Instance).Distinct());
        Assert.StartsWith("You have tried to create a new singleton class", Assert.Throws<Exception>(() => new Module()).Message);
    }

    [Fact]
    public void Components_are_found_or_made_once_and_made_anew_when_they_are_gone()
    {
        var placed = new SceneObject().Add<Found>();
        Assert.Same(placed, Found.Instance);
        SceneObject.DestroyNow(placed);
        Assert.Equal("(singleton)" + typeof(Found).FullName, Found.Instance.Name);
        Assert.Same(Made.GetInstance(), Made.GetInstance());
        Assert.Equal(typeof(Made).FullName, Made.GetInstance().Name);
        // The one root is the object that held the first component, since only the component was
        // destroyed. The objects made for the singletons are not among the roots of the active
        // scene.
        Assert.Single(Engine.Scenes.SceneManager.ActiveScene.RootObjects);
    }
}
