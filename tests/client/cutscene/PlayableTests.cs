/*
 * Checks how animation clips are looked up by name, blended, restarted and chained on a model. The
 * constructor builds one model with a binding that holds an idle clip, three clips under keys of
 * their own and the chain "Combo". The tests play names through KZLuaPlayableGraph,
 * KZSimpleChainPlayer or ReelAdaptorEventProxy, step the game by thirtieths of a second and read
 * the model's x. The clips sit at different places, so a value between two of them shows a blend:
 * 6 is half of idle at 1 and half of "Attack" at 11.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Tests.engine.animation;
using Xunit;

namespace Tests;

/// <summary>Every clip holds the model at its own x, so the model's place tells which clips play and how they are weighted.</summary>
public sealed class PlayableTests : IDisposable
{
    readonly TestGame _game = new();
    readonly SceneObject _model = new("Model");
    readonly KZPlayableGraphBindingComponent _binding;

    public PlayableTests()
    {
        AppHelper.InitHelper(new SceneObject());
        // The model stays inactive until the binding has its clips and chains, so that its
        // components don't wake up with empty lists.
        _model.SetActive(false);
        // The controller's own clip lies at -50, far from the others, so any share of it in a
        // blend would show at once.
        _model.Add<Animator>().Controller = Clips.Controller(Clips.Resting("Controller", -50));
        _binding = _model.Add<KZPlayableGraphBindingComponent>();
        _binding.clipTypes = [KZPlayableGraphBindingComponent.CommonPlaybaleClipType.Common_Idle];
        _binding.clips = [Clips.Resting("idle", 1)];
        _binding.customBindKeys = ["Run", "Attack", "Attack_02"];
        _binding.customBindValues = [Clips.Moving("run", 100, 200, 1, loops: true), Still("attack", 11), Clips.Moving("second", 20, 30)];
        _binding.playableChains =
        [
            new()
            {
                chainName = "Combo",
                itemContent = new()
                {
                    clips = [Still("first", 10), Still("middle", 20), Still("last", 30)],
                    clipsLength = [1, 2, 1],
                    clipsExitTime = [0.5f, 1, 1],
                },
            },
        ];
        _model.SetActive(true);
    }

    float Place => _model.Transform.LocalPosition.x;

    [Theory]
    [InlineData("Common_Idle", 9, "idle", 1)]
    [InlineData("Attack", 0, "second", 1)]
    [InlineData("Combo", 0.5f, "first", 3.5f)]
    [InlineData("Combo", 0.6f, "middle", 3.5f)]
    [InlineData("Combo", 3.5f, "last", 3.5f)]
    [InlineData("Combo", 3.6f, null, 3.5f)]
    [InlineData("Unknown", 0, null, 0)]
    public void A_name_gives_its_clip_its_alias_or_the_link_of_its_chain(string name, float time, string? clip, float length)
    {
        // From here on "Attack" leads to the clip of "Attack_02", which is why its row expects
        // "second".
        _binding.AddAliasName("Attack", "Attack_02");
        var found = _binding.GetClipByNameAndTime(name, time);
        Assert.Equal(clip, found ? found.Name : null);
        Assert.Equal(length, _binding.GetClipLengthByName(name));
    }

    [Fact]
    public void A_request_before_the_binding_plays_then_and_fades_in_from_half_its_weight()
    {
        var graph = new KZLuaPlayableGraph("", _model, _model.Get<Animator>(), 0.2f);
        // The graph isn't bound yet, so the request has to be kept until BindPlayableGraph.
        graph.PlayAnimation("Attack");
        graph.BindPlayableGraph(_model);
        _game.Step();
        Assert.Equal(6, Place, 0.01f);
        _game.Step(16);
        // Between 8 and 9 the new clip has a weight of 0.7 to 0.8, so the fade is still under way.
        Assert.InRange(Place, 8, 9);
        _game.Step(9);
        Assert.Equal(11, Place, 0.01f);

        graph.PlayAnimation("Unknown");
        _game.Step();
        // An unknown name is logged and leaves the current clip playing.
        Assert.Equal(11, Place, 0.01f);
        Assert.Contains(_game.Log, line => line.Text.EndsWith("KZLuaPlayableGraph.PlayAnimation  Model _ Unknown is null"));

        graph.PlayAnimation("Common_Idle");
        _game.Step();
        // Idle takes over within one step, without a fade.
        Assert.Equal(1, Place, 0.01f);

        // The last clip that was requested by name is the idle one, so any other fades out again.
        graph.PlayAnimationByClip(_binding.GetClipByName("Attack"), checkIdle: false, 0);
        _game.Step(60);
        Assert.Equal(1, Place, 0.01f);
    }

    [Theory]
    [InlineData("Run", "", false)]
    [InlineData("Run", "cache cleared", true)]
    [InlineData("Run", "graph destroyed", true)]
    [InlineData("Attack_02", "", true)]
    public void Only_a_loop_that_still_plays_goes_on_when_it_is_requested_again(string name, string between, bool restarts)
    {
        var graph = new KZLuaPlayableGraph("", _model, _model.Get<Animator>(), 1);
        graph.BindPlayableGraph(_model);
        // At half speed the 30 steps below, one second, play half a second of a clip that is one
        // second long. "Run" is then at 150 and "Attack_02" at 25.
        graph.SetAnimSpeed(0.5f);
        graph.PlayAnimation(name);
        _game.Step();
        var start = Place;
        _game.Step(30);
        var halfWay = _binding.GetClipByName(name)!.Tracks[0].x!.Evaluate(0.5f);
        Assert.Equal(halfWay, Place, 0.1f);

        if (between == "cache cleared") graph.SetClipCache(null);
        // The graph is destroyed but not bound again, so the next request has to bring it back by
        // itself.
        if (between == "graph destroyed") graph.DestroyPlayableGraph();
        graph.PlayAnimation(name);
        _game.Step();
        if (restarts) Assert.Equal(start, Place, 0.01f);
        else Assert.True(Place > halfWay);
    }

    [Fact]
    public void A_chain_plays_each_link_in_turn_and_keeps_the_last()
    {
        var player = _model.Add<KZSimpleChainPlayer>();
        player.PlayAnimation("Combo");
        // Index i holds the place after i + 1 steps. The first link ends after 15 steps, so index
        // 17 falls into the blend from 10 to 20, and index 149 lies well past the chain's 3.5 s.
        float[] places = [.. Enumerable.Range(0, 150).Select(_ => Step())];
        Assert.Equal([10, 20, 30, 30], [places[10], places[40], places[90], places[149]]);
        Assert.InRange(places[17], 18, 19.9f);

        player.PlayAnimation("Unknown");
        Assert.Equal(30, Step());
        player.PlayAnimation("Attack");
        Assert.Equal(11, Step());

        // A clip that loops keeps the chain from going on.
        _binding.playableChains[0].itemContent.clips[1] = Clips.Resting("waiting", 20);
        player.PlayAnimation("Combo");
        _game.Step(200);
        Assert.Equal(20, Step());

        float Step()
        {
            _game.Step();
            // Rounding takes away the small errors of blending, so that places can be compared
            // exactly.
            return float.Round(Place, 3);
        }
    }

    [Fact]
    public void A_carried_model_follows_the_animation_of_a_scripted_actor()
    {
        var actor = new SceneObject("actor");
        actor.Add<KZPrefabNodeBindingComponent>();
        // The body is added first and so is the first child, which makes the model a carried one.
        new SceneObject("body").Transform.SetParent(actor.Transform);
        _model.Transform.SetParent(actor.Transform);
        new KZLuaPlayableGraph("", _model, _model.Get<Animator>(), 1).BindPlayableGraph(_model);

        var proxy = actor.Add<ReelAdaptorEventProxy>();
        Assert.Equal(20, PlaceAfter(isEnter: true), 0.5f);
        // Calls that don't enter the state let the clip run on: 15 steps move "Attack_02" from 20
        // to 25. Entering begins it again at 20.
        Assert.Equal(25, PlaceAfter(isEnter: false, 15), 0.5f);
        Assert.Equal(20, PlaceAfter(isEnter: true), 0.5f);

        // The first child is the actor's own model.
        _model.Transform.SiblingIndex = 0;
        proxy = actor.Add<ReelAdaptorEventProxy>();
        PlaceAfter(isEnter: false, 15);
        // Entering no longer restarts the model, so it is one step past 25. That step is 0.33,
        // within the tolerance of 0.5.
        Assert.Equal(25, PlaceAfter(isEnter: true), 0.5f);

        float PlaceAfter(bool isEnter, int frames = 1)
        {
            for (var i = 0; i < frames; i++)
            {
                proxy.OnStatePlayAnimatorStateClip("Attack_02", isEnter, 0);
                _game.Step();
            }
            return Place;
        }
    }

    static AnimationClip Still(string name, float at) => Clips.Moving(name, at, at);

    public void Dispose() => _game.Dispose();
}
