/*
 * Plays the sample's own data in a running game and checks it against rules that a change of the
 * tables or templates could break. The constructor creates the hero and a monster 3 units along x
 * and lets two frames pass before a test begins. Two tests go through whole tables, so a new row
 * is checked without a new test, and their messages name the row at fault. The others follow a
 * status shown on a child and a complete interaction.
 */
using System.Linq;
using Engine;
using KZ;
using Reel;
using Xunit;
using static KZ.KZGameEffectHolderType;

namespace Tests;

/// <summary>The sample's effects, played from Wren on the toad.</summary>
public sealed class SampleEffectTests : EffectGame, IClassFixture<SamplePackage>
{
    const int Toad = 201;

    readonly KZCharacterBase _wren, _toad;

    public SampleEffectTests(SamplePackage sample) : base(sample.File, TestGame.Frame)
    {
        _wren = KZEntityFactory.getInstance.CreateMainHeroByConf()!;
        _toad = KZEntityFactory.getInstance.CreateMonsterWithId(Toad, usingDirectorApi: true)!;
        _toad.Transform.Position = new(3, 0, 0);
        Step(2);
    }

    [Fact]
    public void Every_trigger_plays_and_leaves_nothing_behind()
    {
        // The baseline for each trigger in the loop, so what one leaves behind is reported under
        // its own id.
        var objects = ObjectCount;
        var cameraPosition = Camera.Transform.Position;
        foreach (var id in SDEffectTrigger.GetStrEleMap()!.Keys)
        {
            var composite = Player.PlayEffectTrigger(id, new(_wren, _E_EF_HOLDER_SOURCE, _wren.instanceId) { target = _toad });
            Step();
            Assert.True(composite.EffectsCount > 0, $"{id} doesn't play: {Complaints.FirstOrDefault()}");
            Step(45);
            // Triggers of these names have to stay until they are ended, and the others must be
            // over by now. A new lasting effect needs such a name or an entry here.
            var lastsUntilEnded = id.StartsWith("Mark_") || id == "Lantern_Shine";
            // The comparison with 0 binds first, so this reads as (count > 0) == lastsUntilEnded.
            Assert.True(composite.EffectsCount > 0 == lastsUntilEnded, $"{id} has {composite.EffectsCount} parts after 1.5 s");
            composite.NotifyEffectDone();
            Step();
            Assert.True(ObjectCount == objects, $"{id} leaves {ObjectCount - objects} objects");
        }
        // Camera effects of all triggers have run by now, and together they must leave the camera
        // where it was.
        Assert.InRange(Vector3.Distance(cameraPosition, Camera.Transform.Position), 0, 0.0001);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_child_shows_a_status_of_its_own_until_it_is_stopped()
    {
        // Set before the monster is created, so that it gets a child.
        SDCharacterModel.GetElement(Toad)!.ChildChar = "102";
        var rider = KZEntityFactory.getInstance.CreateMonsterWithId(Toad, usingDirectorApi: true)!;
        rider.PlayChildStatusReel("Stun", 0.5f, WrapMode.Loop);
        var status = SceneObject.FindFirst<Cutscene>()!;
        Step(10);
        float reached = status.currentTime;
        // Half speed for ten frames, measured from the start of the section and not of the whole
        // cutscene.
        Assert.Equal(10 * 0.5f * TestGame.Frame, reached - status.GetSectionByName("Stun")!.time, 0.02f);

        // The same request again lets the status run on. One with another wrap mode starts it
        // afresh, so its time falls back.
        rider.PlayChildStatusReel("Stun", 0.5f, WrapMode.Loop);
        Assert.Equal(reached, status.currentTime);
        rider.PlayChildStatusReel("Stun", 0.5f, WrapMode.Once);
        Assert.True(status.currentTime < reached);
        rider.StopChildStatusReel();
        Assert.False(status.isActive);
    }

    [Fact]
    public void No_particle_outlives_the_duration_of_its_effect()
    {
        foreach (SDParticleEffect row in SDParticleEffect.GetStrEleMap()!.Values)
        {
            var template = (SceneObject)ResourcesLoad.LoadObject(row.ResPath)!;
            // The duration of the template's topmost system is the limit for the layers below it.
            var duration = template.Get<ParticleSystem>()!.Duration;
            foreach (var layer in template.GetAllBelow<ParticleSystem>(inactive: true).Where(layer => layer.Get<ParticleRenderer>()))
            {
                // A layer with a rate gives birth until its duration is over, one without at its
                // latest burst. With delay 0.1, last burst 0.2 and lifetime 0.5 the last particle
                // dies at 0.8, which the duration must cover. A layer with neither rate nor bursts
                // makes Max throw.
                var lastBirth = layer.Delay + (layer.Rate > 0 ? layer.Duration : layer.Bursts.Max(burst => burst.time));
                Assert.True(!layer.Loop && lastBirth + layer.Lifetime.to <= duration + 0.001f, $"{row.ID} cuts its layer {layer.Name} off");
            }
        }
    }

    [Fact]
    public void Wren_raises_her_lantern_in_full_and_the_element_glitters()
    {
        var animator = _wren.GetEFAnimator()!;
        var done = false;
        KZInterEventMgr.getInstance.PlayEventEffect("Lantern_Raise", new(_toad, _wren), () => done = true);
        // Waits until the gesture is more than nine tenths done before looking for the callback,
        // so an event that cuts it short is noticed.
        StepUntil(() => animator.GetState().Is("Interact") && animator.GetState().NormalizedTime > 0.9f);
        StepUntil(() => done);
        Assert.True(animator.GetState().Is("Common_Idle"));
        // The toad stands at x = 3, so the glitter is on the element and not on Wren.
        Assert.Equal(3, SceneObject.FindFirst<KZGameParticleEffect>()!.Transform.Position.x, 0.01);
        Assert.Empty(Complaints);
    }
}
