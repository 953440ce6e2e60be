/*
 * Sends audio events through OnWWiseAudio, to the proxy or to a hero behind the same interface,
 * and checks the outcome by the volumes that Listen returns. The proxy is made anew for each test
 * case, because xUnit builds the class once per case. Game.Step lets time pass so that Click can
 * run out, whereas Level goes on until it is stopped. Tests that use Level load its bank first.
 */
using System.Linq;
using Engine;
using KZ;
using Reel.ActionClips;
using Tests.client.render;
using Xunit;
using static Tests.client.render.SoundContent;

namespace Tests.client.cutscene;

public sealed class ReelEventProxyTests(SoundContent content) : SoundGame(content)
{
    /// <summary>
    /// These codes go in as the second argument of OnWWiseAudio. Unknown lies outside the other
    /// four and must leave a running sound as it is.
    /// </summary>
    const int Play = 1, Pause = 2, Resume = 3, Stop = 4, Unknown = 5;

    readonly ReelAdaptorEventProxy _proxy = new SceneObject("hero").Add<ReelAdaptorEventProxy>();

    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public void A_sound_has_its_share_of_the_players_volume_until_it_is_over(int saved)
    {
        Utils.SetPrefFloat("SoundVolume", saved);
        // The shared volume is set to a value unlike either saved one, so the expected 20 for a
        // saved 40 has to come from the preference: 40 * 50 / 100.
        WwiseHelper.SetSoundVolume(-100, null);
        _proxy.OnWWiseAudio("Click", Play, 50, isGameObj: true);
        Assert.Equal([saved / 2], Listen(Click));
        Game.Step(10);
        WwiseHelper.Play("Click", _proxy.Object, null);
        Assert.Equal([saved], Listen(Click));
    }

    [Fact]
    public void Sounds_that_overlap_keep_the_volume_until_the_last_has_been_stopped()
    {
        WwiseHelper.LoadBank("Level", async: false);
        Utils.SetPrefFloat("SoundVolume", 100);
        _proxy.OnWWiseAudio("Level", Play, 50, isGameObj: true);
        _proxy.OnWWiseAudio("Click", Play, 50, isGameObj: true);
        Game.Step(20);
        // Click has run out by now but Level has not, so a Click played plainly on the same object
        // is still heard at 50. It returns to 100 only after Level's Stop.
        WwiseHelper.Play("Click", _proxy.Object, null);
        Assert.Equal([50, 100], Listen(Click, Level));
        _proxy.OnWWiseAudio("Level", Stop, 0, isGameObj: true);
        Game.Step(20);
        WwiseHelper.Play("Click", _proxy.Object, null);
        Assert.Equal([100, 0], Listen(Click, Level));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sounds_are_steered_on_the_own_object_or_on_a_common_one(bool isCharacter)
    {
        WwiseHelper.LoadBank("Level", async: false);
        ReelAdaptor.EntityWWiseAudioRoot = new SceneObject();
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        ReelActorEventInterface actor = isCharacter ? new SceneObject().Add<KZCharacterHero>() : _proxy;
        (int OpCode, bool IsOwn, int Heard)[] steps =
        [
            (Play, true, 100), (Stop, false, 100), (Pause, true, 0), (Resume, true, 100), (Unknown, true, 100), (Stop, true, 0),
            (Play, false, 100), (Stop, true, 100), (Stop, false, 0),
        ];
        // The steps share one state, so their order counts. The second stops the common object and
        // leaves the own sound at 100, and the eighth does the reverse.
        Assert.All(steps, step =>
        {
            actor.OnWWiseAudio("Level", step.OpCode, 100, step.IsOwn);
            Assert.Equal([step.Heard], Listen(Level));
        });
        actor.OnWWiseAudio("Level", Play, 100, isGameObj: true);
        // A plain Stop on the actor's own object silences the sound, which shows where it was
        // played.
        WwiseHelper.Stop("Level", ((Component)actor).Object, 0);
        Assert.Equal([0], Listen(Level));
    }

    [Fact]
    public void Without_an_object_of_the_scripts_the_actors_own_serves_and_it_falls_silent_also_when_sound_is_off()
    {
        WwiseHelper.LoadBank("Level", async: false);
        _proxy.OnWWiseAudio("Level", Play, 100, isGameObj: false);
        Utils.SetPrefString("SoundIsOn", "false");
        _proxy.OnWWiseAudio("Level", Play, 100, isGameObj: false);
        Assert.Equal([100], Listen(Level));
        // The Stop names the own object although the Play did not, and it must work while the
        // sound preference is off.
        _proxy.OnWWiseAudio("Level", Stop, 0, isGameObj: true);
        Assert.Equal([0], Listen(Level));
    }

    [Fact]
    public void While_a_character_is_attached_it_gets_the_events_in_place_of_the_scripts()
    {
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
        var character = _proxy.Object.Add<KZCharacterHero>();
        // Single throws unless exactly one receiver is working, so both checks also rule out that
        // an event finds two receivers or none.
        ReelActorEventInterface Receiver() => _proxy.GetAll<ReelActorEventInterface>().Single(receiver => receiver.IsReelEventWorking());

        KZGameAttachedCharacterMgr.getInstance.AddCharacter(character);
        Assert.Same(character, Receiver());
        KZGameAttachedCharacterMgr.getInstance.ClearAttach();
        Assert.Same(_proxy, Receiver());
    }
}
