/*
 * Checks clips that act on their actor or on objects below it. The constructor builds an actor
 * with two hands, bound by name and as the group "hands", and a ToldActor that records what
 * reaches it. A test adds clips through ClipStage, moves the time with At, forwards or back, and
 * then looks at the scene, the record or the logged errors. Times given to At count from the start
 * that the stage gives a clip, so negative ones lie before it.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>Clips that reach into their actor: attached copies, operated nodes, sounds and messages.</summary>
public sealed class ActorClipTests : IDisposable
{
    readonly ClipStage _stage = new();
    readonly ToldActor _actor;
    readonly Transform[] _hands;
    readonly Transform _spark;

    public ActorClipTests()
    {
        // The length of the name serves as x, which tells the hands apart in the results: "left"
        // stands at (4, 1, 0) and "right" at (5, 1, 0).
        _hands = [.. from side in new[] { "left", "right" } select ClipStage.Below(_stage.Body, side, new(side.Length, 1, 0)).Transform];
        // The actor stays off until its nodes and groups are filled in, so that whatever starts up
        // with it finds them complete.
        _stage.Actor.SetActive(false);
        var nodes = _stage.Actor.Add<KZPrefabNodeBindingComponent>();
        nodes.nodes = _hands;
        nodes.nodeGroups = [new("hands") { values = ["left", "right"] }];
        _actor = _stage.Actor.Add<ToldActor>();
        _stage.Actor.SetActive(true);
        _spark = new SceneObject("spark").Transform;
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>The copies of the spark.</summary>
    Transform[] Copies => [.. SceneObject.FindAll<Transform>().Where(place => place.Name.StartsWith("spark") && place != _spark)];

    /// <summary>The positions of the copies.</summary>
    string Sparks => string.Join(" ", Copies.Select(copy => copy.Position));

    /// <summary>
    /// Binds copies of the spark to both hands, one unit above them, so the hand at (4, 1, 0) gets
    /// its copy at (4, 2, 0). The tests differ in the length, where 0 means that the clip has no
    /// end.
    /// </summary>
    void Attach(float length) => _stage.Add<AttachDataPrefab>(c =>
    {
        c.length = length;
        c.targetPrefab = _spark;
        c.isBind = true;
        c.bindNodeName = "hands";
        c.positionOffset = Vector3.Up;
    });

    [Fact]
    public void Each_node_of_a_group_gets_a_copy_that_follows_it_until_the_clip_ends()
    {
        Attach(1);
        _stage.At(0);
        Assert.Equal("(4, 2, 0) (5, 2, 0)", Sparks);
        // The copy has to be moved by the next sample: from (9, 0, 0) the offset of one unit up
        // gives (9, 1, 0), while the copy at the other hand stays.
        _hands[1].Position = new(9, 0, 0);
        _stage.At(0.5f);
        Assert.Equal("(4, 2, 0) (9, 1, 0)", Sparks);
        _stage.At(2);
        Assert.Equal("", Sparks);
        // The clip has dropped its template, so that going back in time shows nothing.
        _stage.At(0.5f);
        Assert.Equal("", Sparks);
        Assert.Empty(_stage.Game.Complaints);
    }

    /// <summary>
    /// The copy starts at its own 90 degrees on an unturned hand. When the hand then turns by 30,
    /// only a copy with bound rotation goes along, to 90 + 30 = 120.
    /// </summary>
    [Theory]
    [InlineData(false, 90)]
    [InlineData(true, 120)]
    public void A_copy_may_turn_with_its_node(bool isBindRotation, float angle)
    {
        _stage.Add<AttachDataPrefab>(c =>
        {
            c.targetPrefab = _spark;
            c.isBind = true;
            c.bindNodeName = "left";
            c.isBindRotation = isBindRotation;
            c.localRotation = new(0, 90, 0);
        });
        _stage.At(0);
        _hands[0].EulerAngles = new(0, 30, 0);
        _stage.At(0.5f);
        Assert.Equal(angle, Assert.Single(Copies).EulerAngles.y, 0.001f);
    }

    [Fact]
    public void Without_a_node_the_copy_follows_the_model()
    {
        // With the binding on the actor itself gone, the one on the child "model" is left to be
        // found. The clip names no node, so the copy stands where that child does, at (0, 0, 3).
        SceneObject.DestroyNow(_stage.Actor.Get<KZPrefabNodeBindingComponent>());
        ClipStage.Below(_stage.Body, "model", new(0, 0, 3)).Add<KZPrefabNodeBindingComponent>();
        _stage.Add<AttachDataPrefab>(c => c.targetPrefab = _spark);
        _stage.At(0.5f);
        Assert.Equal("(0, 0, 3)", Sparks);
    }

    [Fact]
    public void A_copy_of_a_clip_without_length_stays_until_the_time_goes_back_over_its_start()
    {
        Attach(0);
        _stage.At(2);
        Assert.Equal("(4, 2, 0) (5, 2, 0)", Sparks);
        // No end removes this copy, so only going back before the start can.
        _stage.At(-0.5f);
        Assert.Equal("", Sparks);
    }

    [Fact]
    public void A_clip_that_the_time_has_jumped_over_never_attaches()
    {
        Attach(1);
        // One sample goes from before the start to after the end, so the clip is never seen
        // running. It counts as used up all the same: even after a rewind, a sample in its middle
        // shows no copy.
        _stage.At(2);
        _stage.Cutscene.Rewind();
        _stage.At(0.5f);
        Assert.Equal("", Sparks);
    }

    [Fact]
    public void An_unknown_node_is_logged_and_the_copy_for_it_goes_with_the_clip()
    {
        _stage.Add<BindObjectPrefab>(c =>
        {
            c.targetPrefab = _spark;
            c.bindNodeName = "tail";
        });
        // The missing node doesn't stop the clip: its copy is made at the origin, with a single
        // error that names the node, and is removed at the end like any other.
        _stage.At(0.5f);
        Assert.Equal("(0, 0, 0)", Sparks);
        _stage.At(2);
        Assert.Equal("", Sparks);
        Assert.Contains("'tail'", Assert.Single(_stage.Game.Errors));
    }

    /// <summary>
    /// The hands start at height 1, and two clips each move them by 0.5, which gives 2. With a fade
    /// the mode decides: Default ends with the hands off, even for the code NONE, and Reset with
    /// them on. A code that contradicts its mode changes nothing and is logged, by 2 clips for 2
    /// hands, so 4 errors.
    /// </summary>
    [Theory]
    [InlineData(OperateOpCode._OPCODE_DISABLE, FadeMode.None, false, 1, 0)]
    [InlineData(OperateOpCode._OPCODE_MOVE, FadeMode.None, true, 2, 0)]
    [InlineData(OperateOpCode._OPCODE_DISABLE, FadeMode.Default, false, 1, 0)]
    [InlineData(OperateOpCode._OPCODE_NONE, FadeMode.Default, false, 1, 0)]
    [InlineData(OperateOpCode._OPCODE_ENABLE, FadeMode.Default, true, 1, 2)]
    [InlineData(OperateOpCode._OPCODE_DISABLE, FadeMode.Reset, true, 1, 2)]
    [InlineData(OperateOpCode._OPCODE_ENABLE, FadeMode.Reset, true, 1, 0)]
    public void Nodes_are_operated_once_and_stay_so(OperateOpCode code, FadeMode fade, bool active, float height, int errors)
    {
        foreach (var hand in _hands) hand.Object.Add<KZPrefabRenderFadeComponent>();
        foreach (var clip in new OperateNodeClip[] { _stage.Add<OperateChildNode>(), _stage.Add<OperateModelNode>() })
        {
            clip.nodeName = "hands";
            clip.opCode = code;
            clip.fadeMode = fade;
            clip.opOffset = new(0, 0.5f, 0);
            clip.fadeDuration = 0.1f;
        }
        _stage.At(0.5f);
        // The steps give the fades time to run. The rewind comes after them and before the check,
        // because what these clips did must outlast it.
        _stage.Game.Step(5);
        _stage.Cutscene.Rewind();
        Assert.All(_hands, hand => Assert.Equal((active, height), (hand.Object.Active, hand.Position.y)));
        Assert.Equal(errors * 2, _stage.Game.Errors.Length);
    }

    [Fact]
    public void One_object_below_an_actor_is_found_by_its_path()
    {
        // Of two groups with the same name the first one is used.
        _stage.AddGroup("self", new SceneObject("other"));
        // The path counts from the actor of the named group. Only "right" is switched off, which
        // also shows that the group added above, whose actor has no such child, wasn't taken.
        _stage.Add<OperateChildTransform>(c =>
        {
            c.targetObjectActorName = "self";
            c.targetObjectPath = "right";
            c.opCode = OperateOpCode._OPCODE_DISABLE;
        });
        _stage.At(0);
        Assert.Equal((true, false), (_hands[0].Object.Active, _hands[1].Object.Active));
    }

    [Fact]
    public void A_sound_is_posted_at_its_start_and_when_the_time_comes_back_into_it()
    {
        _stage.Add<PlayWWiseAudio>(c =>
        {
            c.audioEventName = "Hit";
            c.volume = 0.756f;
            c.isStopOnExit = true;
            c.isOnActor = true;
        });
        // The bell starts earlier than the other sound and has no stop on exit, so it is heard
        // only once, on the way to the first sample.
        _stage.Add<PlayWWiseAudio>(c =>
        {
            c.startTime = 0;
            c.audioEventName = "Bell";
        });
        _stage.At(0);
        // Told returns what was recorded since the last call. The volume goes out as a whole
        // percentage that is cut off, not rounded: 0.756 becomes 75. Without a volume it is 100.
        Assert.Equal("Bell 1 100 False; Hit 1 75 True", _actor.Told());
        _stage.At(2);
        Assert.Equal("Hit 4 0 True", _actor.Told());
        _stage.At(0.2f);
        Assert.Equal("Hit 1 75 True", _actor.Told());
        _stage.At(2);
        _actor.Told();
        // The time is already past the sound here, yet rewinding over it posts the stop again.
        // Below, the time is inside the sound, and a rewind without undo has to stop it too.
        _stage.Cutscene.Rewind();
        Assert.Equal("Hit 4 0 True", _actor.Told());

        _stage.At(0.2f);
        _actor.Told();
        _stage.Cutscene.RewindNoUndo();
        Assert.Equal("Hit 4 0 True", _actor.Told());
    }

    [Fact]
    public void A_message_calls_what_is_marked_for_it()
    {
        _stage.Add<SendMessageInteger>(c =>
        {
            // The call goes by the name in the message, so nameof keeps this test right when the
            // method is renamed.
            c.message = nameof(ToldActor.Count);
            c.value = 3;
        });
        _stage.At(0);
        Assert.Equal("3 guests", _actor.Told());
    }
}
