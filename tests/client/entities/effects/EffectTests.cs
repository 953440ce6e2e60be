/*
 * Plays effect triggers between two holders, steps the game by hand and checks which parts live,
 * where they show, when they end and which complaints are logged. xUnit builds a new instance for
 * each case, so the constructor gives it fresh holders and a fresh context, while the package is
 * shared by the class. Play turns a short text into a trigger row and hands it to Player.AddEffect
 * with a composite of id 7, by which tests later look it up. Tests change the context or the row
 * before Play, then call Step or StepUntil, whose result is the number of frames stepped.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;
using static KZ.KZGameEffectHolderType;

namespace Tests;

public sealed class EffectTests : EffectGame, IClassFixture<EffectPackage>
{
    /// <summary>
    /// Fails in its tick. The test that uses it expects one complaint over several frames, so the
    /// effect must be dropped after the first failure.
    /// </summary>
    sealed class ThrowingEffect : KZGameEffect
    {
        public override void Tick(float dt) => throw new InvalidOperationException("broken tick");
    }

    /// <summary>
    /// Fails when it is asked for its animator. A delayed animator part with this source therefore
    /// breaks at the moment it is begun, not when the trigger is played.
    /// </summary>
    sealed class ThrowingHolder : KZBasicEntity
    {
        public override Animator? GetEFAnimator() => throw new InvalidOperationException("broken holder");
    }

    /// <summary>
    /// They start at x = -2 and x = 2, and expected positions build on that: a move from the source
    /// to the target covers 4.
    /// </summary>
    readonly EffectHolder _source, _target;
    /// <summary>
    /// Source, target and holder type for the parts. It is mutable, and tests adapt it before they
    /// call Play.
    /// </summary>
    readonly KZGameEffectParameter _context;

    public EffectTests(EffectPackage package) : base(package.File)
    {
        _source = CreateHolder(-2);
        _target = CreateHolder(2);
        _context = new(_source, _E_EF_HOLDER_SOURCE, _source.instanceId) { target = _target };
    }

    /// <summary>Plays an effect of several parts, each with its kind and the id of its row: "Particle Sparks, Camera Up".</summary>
    KZGameCompositeEffect Play(string parts) => Play(parts, _context);

    /// <summary>
    /// The kind is the start of a property name, set by reflection: "Particle Sparks" sets
    /// ParticleID to "Sparks". A kind without such a property fails with a null reference. Parts
    /// must be split by a comma and one space, and naming a kind twice keeps the later id.
    /// </summary>
    static KZGameCompositeEffect Play(string parts, KZGameEffectParameter? context)
    {
        var row = new SDEffectTrigger();
        foreach (var part in parts.Split(", ").Select(part => part.Split(' ')))
            typeof(SDEffectTrigger).GetProperty(part[0] + "ID")!.SetValue(row, part[1]);
        return Play(row, context);
    }

    /// <summary>
    /// The trigger id "Test" comes back in complaints. Two plays in one test share the id 7, so
    /// such tests keep the returned composites instead of looking them up.
    /// </summary>
    static KZGameCompositeEffect Play(SDEffectTrigger row, KZGameEffectParameter? context)
    {
        var composite = new KZGameCompositeEffect { InstID = 7, EffectTriggerId = "Test" };
        Player.AddEffect(row, context, composite);
        return composite;
    }

    /// <summary>The copy of a template; the effect's own object may have the same name.</summary>
    static SceneObject Shown(string template) =>
        SceneObject.FindAll<Transform>().Single(found => found.Name == template && !found.Get<KZGameEffect>()).Object;

    /// <summary>
    /// Ids of the parts that are in the composite now, in its own order. Ended parts and those
    /// still delayed are missing, and no parts give an empty text.
    /// </summary>
    static string PartsOf(KZGameCompositeEffect composite) => string.Join(' ', composite.AllEffects.Select(part => part.SDDataID));

    /// <summary>
    /// The number is the frame in which the composite is no longer found under its id. Changing the
    /// length of a frame or of a row in the package shifts these numbers.
    /// </summary>
    [Theory]
    [InlineData("Op Restart", 1)]
    [InlineData("Op HideSelf", 1)]
    [InlineData("Animator Wave", 2)]
    [InlineData("LegacyAnim Wave", 10)]
    [InlineData("LegacyAnim SlowWave", 18)]
    [InlineData("Particle Sparks", 9)]
    [InlineData("Particle Lasting", 8)]
    [InlineData("Particle Plain", 1)]
    [InlineData("Particle Slow", 18)]
    [InlineData("Camera Still", 1)]
    [InlineData("Camera UpTwice", 19)]
    [InlineData("Dynam Number", 8)]
    [InlineData("Dynam Banner", 9)]
    [InlineData("Dynam Loose", 1)]
    [InlineData("Dynam Still", 5)]
    [InlineData("Dynam Slow", 18)]
    [InlineData("Audio Bell", 1)]
    public void Each_kind_ends_in_its_frame_and_leaves_nothing(string part, int frames)
    {
        // Counted before Play, so that the effect's own object and the template's copy must both
        // be gone in the very frame in which the composite ends.
        var objects = ObjectCount;
        Play(part);
        Assert.Equal(frames, StepUntil(() => Effects.GetEffectInst(7) is null));
        Assert.Equal(objects, ObjectCount);
        Assert.Empty(Effects.LivedUIEffects);
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("Particle Sparks", 1)]
    [InlineData("Particle Lasting", 7)]
    [InlineData("Dynam Number", 7)]
    [InlineData("Dynam Mark", 1)]
    [InlineData("Animator Run", 1)]
    public void An_expired_effect_is_unlinked_at_once_and_a_self_destroying_one_stays_for_its_length(string part, int framesShown)
    {
        var objects = ObjectCount;
        var composite = Play(part);
        Step(2);
        // The part must still live here, or the end below would be its own and not that of
        // NotifyEffectDone.
        Assert.Equal(1, composite.EffectsCount);
        composite.NotifyEffectDone();
        Step();
        Assert.Null(Effects.GetEffectInst(7));
        // The 1 stands for the step already taken above. StepUntil gives 0 if the condition holds
        // at once, so 1 means gone in the first frame, and 7 means six more frames.
        Assert.Equal(framesShown, 1 + StepUntil(() => ObjectCount == objects));
    }

    /// <summary>
    /// Distances are relative to the start. ToTarget covers 4 because it goes from x = -2 to the
    /// target at x = 2. Route doesn't move at all, and Circle moves just like Up but costs a
    /// complaint.
    /// </summary>
    [Theory]
    [InlineData("Up", 0, 1, 0, 2)]
    [InlineData("UpLate", 0, 0.5, 0, 2)]
    [InlineData("Right", 3, 0, 3, 0)]
    [InlineData("RightThenUp", 0.25, 0.25, 0.25, 2)]
    [InlineData("ToTarget", 2, 0, 4, 0)]
    [InlineData("Instant", 0, 0, 0, 0)]
    [InlineData("Route", 0, 0, 0, 0)]
    [InlineData("Circle", 0, 1, 0, 2)]
    public void A_move_has_gone_so_far_after_half_a_second_and_in_the_end(string move, float halfX, float halfY, float endX, float endY)
    {
        // This effect belongs to no composite, and the test ticks its moves by hand with an exact
        // time step.
        var effect = Effects.CreateEffectObj().Add<KZGameOperateEffect>();
        var start = effect.Transform.Position = new(-2, -1, 0);
        effect.eContext = _context;
        effect.AddMoveAttr(move, null);

        // Five ticks make half a second, as the first one only starts the move: 4 * 0.125 = 0.5.
        // Up, which covers 2 in all, is then at 1.
        for (var i = 0; i < 5; i++) effect.TickMoveAttr(0.125f);
        Assert.Equal(new(halfX, halfY, 0), effect.Transform.Position - start);
        // Another 3.75 seconds, long enough for the moves to reach their ends and to show that
        // they don't overshoot.
        for (var i = 0; i < 30; i++) effect.TickMoveAttr(0.125f);
        Assert.Equal(new(endX, endY, 0), effect.Transform.Position - start);
        // Finished moves are taken off the effect, while Route stays on it.
        Assert.Equal(move == "Route", effect.IsHasMoveAttrs);
        Assert.Equal(move == "Circle" ? 1 : 0, Complaints.Length);
    }

    [Fact]
    public void Particles_stay_at_the_holders_node_and_marks_follow_it()
    {
        // Puts the parts on the target instead of the source, so it has to be set before Play.
        _context.holderType = _E_EF_HOLDER_TARGET;
        Play("Particle Lasting, Dynam Mark");
        Step();
        _target.Transform.Position = new(3, 0, 0);
        Step();
        // The node is 1 above the holder. The particles keep the place where the target was at
        // their start, x = 2, and the mark has gone along to x = 3.
        Assert.Equal(new(2, 1, 0), Shown("Sparks").Transform.Position);
        Assert.Equal(new(3, 1, 0), Shown("Mark").Transform.Position);
        // The mark hangs below the entity root and not below the holder, so it follows by position
        // alone and keeps its own scale and rotation.
        Assert.Same(KZEntityMgr.getInstance.GetRoot, Shown("Mark").Transform.Parent!.Object);
        Assert.Equal((Vector3.One, Quaternion.Identity), (Shown("Mark").Transform.LocalScale, Shown("Mark").Transform.LocalRotation));
    }

    [Theory]
    [InlineData("Number", "+12", -2)]
    [InlineData("Tag", "own", 1)]
    public void A_bound_ui_element_shows_its_parameter_over_the_node(string row, string text, float x)
    {
        _context.AddParam("hp", "+12");
        Play($"Dynam {row}");
        Step();
        // The source goes from x = -2 to x = 1 after the element has appeared. Number stays over
        // the old place, and Tag follows to the new one.
        _source.Transform.Position = new(1, 0, 0);
        Step();
        var shown = Canvas.Transform.GetChild(0);
        Assert.Equal(text, shown.GetBelow<Label>()!.Text);
        Assert.Equal(Vector3.One, shown.LocalScale);
        // The depth is dropped from the expected screen point because the element lies flat on the
        // canvas.
        Assert.InRange(Vector3.Distance(Camera.WorldToScreen(new(x, -1, 0)) with { z = 0 }, shown.Position), 0, 0.01);
    }

    [Fact]
    public void Without_its_strategy_a_bound_ui_element_stays_off_the_canvas()
    {
        SDDynamicEffect.GetElement("Tag")!.InitStrategy = 0;
        Play("Dynam Tag");
        Step();
        // The row Tag shows the template Number. Shown fails if there is no copy, so this also
        // proves that the copy was made and merely has no parent.
        Assert.Null(Shown("Number").Transform.Parent);
    }

    [Fact]
    public void The_kinds_begin_in_a_fixed_order_and_a_clip_is_played_only_by_its_effect()
    {
        // The parts are named in the reverse of the expected order, so the result can't come from
        // the text. No frame is stepped: the parts are in the composite as soon as Play returns.
        var effect = Play("Dynam Mark, Camera Up, Particle Sparks, LegacyAnim Wave, Animator Run, Op Restart");
        Assert.Equal("Restart Run Wave Sparks Up Mark", PartsOf(effect));
        Assert.False(_source.GetEFAnimation()!.PlayAutomatically);
    }

    [Fact]
    public void Of_two_unbound_ui_elements_the_newest_is_registered_and_outlives_the_first()
    {
        Player.PlayEffectTrigger("Banner", null);
        // Gives the first banner a head start, so that it ends while the second is still shown.
        Step(4);
        var first = Effects.LivedUIEffects["Banner"];
        Assert.Equal(new(Screen.Width / 2, Screen.Height / 2, 0), first.Transform.Position);
        Player.PlayEffectTrigger("Banner", null);
        // An engine object counts as false once it is destroyed.
        StepUntil(() => !first);
        // The end of the first must not remove the entry that the second has taken over under the
        // same key.
        Assert.Same(Canvas.Transform.GetChild(0).Object, Effects.LivedUIEffects["Banner"]);

        // The element is destroyed from outside here. Its entry has to go all the same, or the
        // dictionary would keep a dead object.
        SceneObject.Destroy(Effects.LivedUIEffects["Banner"]);
        Step(10);
        Assert.Empty(Effects.LivedUIEffects);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_operation_hides_a_child_or_starts_it_afresh()
    {
        var lamp = _source.GetBelow<ParticleSystem>()!;
        // The lamp has to run out first, or it would be playing below even without the restart.
        StepUntil(() => !lamp.IsPlaying);
        Play("Op Restart");
        Step();
        Assert.True(lamp.IsPlaying);
        Play("Op Hide");
        Step(3);
        Assert.False(lamp.Object.Active);
    }

    [Fact]
    public void A_looping_state_plays_until_it_is_expired_and_then_gives_way_to_the_reset_state()
    {
        var composite = Play("Animator Run");
        // Far longer than the two frames after which Wave ends, so the part lives on because its
        // state loops.
        Step(20);
        Assert.True(composite.AllEffects.Single().IsEffectLoop());
        composite.NotifyEffectDone();
        Step(2);
        Assert.True(_source.GetEFAnimator()!.GetState().Is("Idle"));
    }

    [Theory]
    [InlineData("finished")]
    [InlineData("destroyed")]
    [InlineData("removed")]
    public void The_camera_counts_as_moving_until_the_last_of_its_effects_has_gone(string way)
    {
        var first = Play("Camera Up");
        var last = Play("Camera UpTwice");
        Step(4);
        Assert.Equal(0.75f, Camera.Transform.Position.y);
        Assert.Equal(0.25f, last.GetMaxProgress());
        StepUntil(() => first.EffectsCount == 0);
        // The first effect is done but the last still runs, so the end of one must not clear the
        // flag for both.
        Assert.True(Cameras.m_bIsMovingCamera);

        var effect = last.AllEffects.Single();
        // Three ways to go: by its own end, with its object, or taken out of the composite. After
        // the last two no frame is stepped, so the camera must be released within the call.
        if (way == "finished") StepUntil(() => last.EffectsCount == 0);
        if (way == "destroyed") SceneObject.DestroyNow(effect.Object);
        if (way == "removed") last.RemoveByInstId(effect.InstID);
        Assert.False(Cameras.m_bIsMovingCamera);
    }

    [Fact]
    public void A_camera_effect_that_is_removed_before_its_start_holds_nothing()
    {
        var composite = Play("Camera Up");
        // No frame has passed, so the effect hasn't begun. Its removal must not leave the flag
        // set, nor may it start in the frames that follow.
        composite.RemoveByInstId(composite.AllEffects.Single().InstID);
        Step(2);
        Assert.False(Cameras.m_bIsMovingCamera);
    }

    [Fact]
    public void Delayed_parts_join_by_their_time_and_keep_the_composite_alive()
    {
        // Delays are in milliseconds. That 250 and 500 are reached after two and four steps fits
        // frames of 0.125 s.
        var row = new SDEffectTrigger { ParticleID = "Sparks", ParticleDelay = 500, DynamID = "Mark", DynamDelay = 250 };
        var composite = Play(row, _context);
        // Without parts the minimum is 1 and the maximum 0, so a minimum above the maximum means
        // that there is nothing to measure yet.
        Assert.Equal((1, 0), (composite.GetMinProgress(), composite.GetMaxProgress()));
        Assert.Equal(2, StepUntil(() => PartsOf(composite) == "Mark"));
        Assert.Same(composite, Effects.GetEffectInst(7));
        Assert.Equal(2, StepUntil(() => !composite.HasDely));
        Step(4);
        // Delayed parts stand in the order in which they joined. Begun together, Sparks would come
        // before Mark.
        Assert.Equal("Mark Sparks", PartsOf(composite));
        Assert.Equal((0, 0.5f), (composite.GetMinProgress(), composite.GetMaxProgress()));
    }

    [Fact]
    public void A_delayed_part_of_an_ended_effect_plays_only_if_it_ends_by_itself()
    {
        var row = new SDEffectTrigger { ParticleID = "Sparks", ParticleDelay = 250, DynamID = "Mark", DynamDelay = 250 };
        var composite = Play(row, _context);
        // Ended before either part is due. Sparks runs out by itself and may still play, whereas
        // Mark would stay with nothing left to end it, so it is dropped.
        composite.NotifyEffectDone();
        StepUntil(() => !composite.HasDely);
        Step(4);
        Assert.Equal("Sparks", PartsOf(composite));
    }

    [Fact]
    public void Effects_that_are_kept_go_on_with_their_delayed_parts_and_the_others_end()
    {
        var row = new SDEffectTrigger { DynamID = "Mark", ParticleID = "Sparks", ParticleDelay = 250 };
        var before = Play(row, _context);
        // Taken between the two plays, so it covers the first composite and not the second.
        var live = Effects.GetLive();
        var after = Play(row, _context);
        Step();
        Effects.EndAllBut(live);
        Step(3);
        // Being ended this way also cancels Sparks, which a composite ended by NotifyEffectDone
        // would still play.
        Assert.Equal(("Mark Sparks", "", false), (PartsOf(before), PartsOf(after), after.HasDely));
    }

    [Theory]
    [InlineData("Particle Unknown", "", "SDParticleEffect has no such row")]
    [InlineData("Particle NoAsset", "", "'0' can't be loaded")]
    [InlineData("Particle NoNode", "", "no node 'tail'")]
    [InlineData("Particle BadCell", "", "FormatException")]
    [InlineData("Particle Sparks", "context", "without a context")]
    [InlineData("Particle Sparks", "source", "without a source")]
    [InlineData("Particle Bolt", "target", "move ToTarget")]
    [InlineData("Animator Fly", "", "no animator state 'Fly'")]
    [InlineData("Animator Run", "context", "without a source")]
    [InlineData("LegacyAnim Fly", "", "no clip 'Fly'")]
    [InlineData("Dynam Number", "canvas", "no canvas")]
    public void A_part_that_lacks_something_ends_with_one_line_and_the_others_play(string part, string missing, string complaint)
    {
        // Each case takes one thing away before Play. A missing context is passed as null further
        // below.
        if (missing == "source") _context.source = null;
        if (missing == "target") _context.target = null;
        if (missing == "canvas") Effects.m_pCurCanvas = null;
        var objects = ObjectCount;
        var composite = Play($"{part}, Camera Up", missing == "context" ? null : _context);
        Step(3);
        Assert.Equal("Up", PartsOf(composite));
        // The one object more is that of the camera effect, so the failed part has left neither
        // its own object nor a copy.
        Assert.Equal(objects + 1, ObjectCount);
        Assert.Contains(complaint, Assert.Single(Complaints));
        // The complaint must name the row and the trigger, such as "Sparks of trigger Test", so
        // that the faulty data can be found.
        Assert.Contains($"{part.Split(' ')[1]} of trigger Test", Complaints[0]);
    }

    /// <summary>
    /// With 0 the holders vanish before the parts have had a frame, with 2 while they run.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Parts_end_quietly_with_their_holder(int framesBefore)
    {
        var composite = Play("Animator Run, LegacyAnim Wave, Particle Bolt, Camera Up, Dynam Mark");
        Step(framesBefore);
        SceneObject.DestroyNow(_source.Object);
        SceneObject.DestroyNow(_target.Object);
        Step();
        // The camera part needs no holder and goes on. The others end without a complaint, as
        // losing a holder is no fault in the data.
        Assert.Equal("Up", PartsOf(composite));
        Assert.Equal(0, KZEntityMgr.getInstance.GetRoot!.Transform.ChildCount);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_part_or_command_that_throws_does_so_once_and_stops_no_other()
    {
        _context.source = new SceneObject().Add<ThrowingHolder>();
        // 100 ms are less than one frame, so both parts come due together and the broken one could
        // stop its neighbour.
        var composite = Play(new SDEffectTrigger { AnimatorID = "Run", AnimatorDelay = 100, CameraID = "Up", CameraDelay = 100 }, _context);
        var thrower = Effects.CreateEffectObj().Add<ThrowingEffect>();
        composite.AddEffect(thrower, null);
        Step(4);
        Assert.Equal("Up", PartsOf(composite));
        // The failed command must leave the waiting list, and the failed effect must be destroyed.
        Assert.False(composite.HasDely || thrower);
        // Four frames bring one line from each: first the tick of the effect that was added at
        // once, then the delayed part.
        Assert.Collection(Complaints, line => Assert.Contains("broken tick", line), line => Assert.Contains("broken holder", line));
    }

    [Fact]
    public void Effects_go_with_their_root_which_is_made_again()
    {
        Play("Particle Lasting, Dynam Mark");
        Step();
        // Effects live below this object. Once it is gone the composite must be unregistered by
        // the next frame, and GetOrCreateReelObj must build a new parent of the same name.
        SceneObject.DestroyNow(SceneObject.Find("KZEntityEffect"));
        Step();
        Assert.Null(Effects.GetEffectInst(7));
        Assert.Equal(2, KZEntityMgr.getInstance.GetRoot!.Transform.ChildCount);
        Assert.Equal("KZEntityEffect", Effects.GetOrCreateReelObj().Transform.Parent!.Name);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_unknown_trigger_gives_an_empty_composite()
    {
        // Callers get a composite even for an unknown id, so they can use the result without a
        // null check.
        Assert.Equal(0, Player.PlayEffectTrigger("Unknown", _context).EffectsCount);
        Assert.Contains("SDEffectTrigger has no row Unknown", Assert.Single(Complaints));
    }
}
