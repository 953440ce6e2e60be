/*
 * Checks cutscenes that are built from XML templates: how one plays, what a copy of it keeps, and
 * what is left after a scene change. The constructor packs two templates and a scene into
 * temporary content and starts a game on that package. Each test then finds a cutscene by name,
 * plays it and moves time on by whole steps of a thirtieth of a second, so expected values follow
 * from the key times in the templates. Both tests end by checking that the game has complained
 * about nothing.
 */
using System;
using System.Linq;
using Engine;
using Engine.Scenes;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

public sealed class CutsceneTemplateTests : IDisposable
{
    const string Skill = """
        <Object>
          <Cutscene length="1"/>
          <Object name="__GroupsRoot__">
            <Object name="DirectorCamera">
              <DirectorGroup><sections><i name="default" time="0"/></sections></DirectorGroup>
              <Object name="Camera"><CameraTrack/>
                <CameraShot targetShot="#Shot" length="1">
                  <animated><i name="position"><x><key t="0" v="0"/><key t="0.5" v="0.3"/><key t="1" v="0"/></x></i></animated>
                </CameraShot>
              </Object>
            </Object>
            <Object name="target"><ActorGroup/>
              <Object name="Dodge"><ActorActionTrack tagParameter="Miss:1" flip="1,0,0"/>
                <CTranslateOffset start="0.4" length="0.4" offsetPosition="0.6,0,0">
                  <curve><key t="0" v="0"/><key t="0.3" v="1"/><key t="1" v="0"/></curve>
                </CTranslateOffset>
              </Object>
              <Object name="Hit"><ActorActionTrack tagParameter="Miss:0"/>
                <PushActorEvent start="0.5" length="0.2">
                  <events><i at="0" event="GetHit"/><i at="1" event="PlayEffect" param="Fx"/></events>
                </PushActorEvent>
              </Object>
            </Object>
          </Object>
          <Object name="Shot"><Camera orthographic="true" orthographicSize="3.2"/><ShotCamera/></Object>
        </Object>
        """;

    /// <summary>
    /// Takes the first template over and states only what differs. Camera, curve, tags and flip
    /// come from there, which is why the same test can run on both with only length and offset
    /// changed.
    /// </summary>
    const string Longer = """
        <Object from="Resources/Skill.prefab">
          <Cutscene length="2"/>
          <Object name="__GroupsRoot__">
            <Object name="target"><Object name="Dodge"><CTranslateOffset offsetPosition="1,0,0"/></Object></Object>
          </Object>
        </Object>
        """;

    readonly TemporaryContent _content = new()
    {
        ["settings/game.txt"] = "",
        ["templates/Resources/Skill.prefab"] = Skill,
        ["templates/Resources/Longer.prefab"] = Longer,
        ["scenes/Next.scene"] = """<Scene><Object name="Next" tag="MainCamera"><Camera/></Object></Scene>""",
    };

    readonly TestGame _game;

    public CutsceneTemplateTests()
    {
        // The templates name component types of this assembly, so it is added before the content
        // is packed and the game starts.
        Modules.Add(typeof(Cutscene).Assembly);
        _content.Pack();
        _game = new(options => options with { Package = _content.Package });
    }

    [Theory]
    [InlineData("Skill", 1, 0.6f)]
    [InlineData("Longer", 2, 1)]
    public void A_template_plays_as_written_and_a_copy_of_it_begins_afresh(string name, float length, float dodge)
    {
        var cutscene = Cutscene.Find(name)!;
        var hero = new SceneObject("hero");
        // The group is written "target" in the template, so this also relies on names being
        // matched without regard to case.
        cutscene.SetGroupActorOfName("Target", hero);
        // The value 1 selects the "Dodge" track (Miss:1) and leaves out "Hit" (Miss:0).
        cutscene.cutsceneTags = new() { keyValue = { ["Miss"] = 1 } };
        cutscene.SetFlip(true);
        cutscene.PlaySection("default");
        // 15 steps are 0.5 s, the key at which the camera's x peaks at 0.3.
        _game.Step(15);
        Assert.Equal(length, cutscene.length);
        Assert.Equal(0.3f, DirectorCamera.position.x, 0.001f);
        // One step more is 0.533 s, a third of the way into the dodge, which runs from 0.4 to 0.8
        // s. Its curve peaks at 0.3, so the offset is nearly whole, and the flip on x makes it
        // negative.
        _game.Step();
        Assert.Equal(-dodge, hero.Transform.Position.x, 0.05f);

        var copy = SceneObject.Copy(cutscene);
        Assert.Equal((false, 0, null, null, false), (copy.isActive, copy.currentTime, copy.cutsceneTags, copy.playingSection, copy.isFlip));
        // The director's group comes last here although it stands first in the template.
        Assert.Equal(["DirectorGroup", "CameraTrack", "CameraShot"], copy.directables.TakeLast(3).Select(item => item.GetType().Name));
        var events = copy.GetBelow<PushActorEvent>()!;
        // Each event is split over three lists that share an index. The event without a param gets
        // an empty text, which keeps the lists equally long.
        Assert.Equal([ActorEventType.GetHit, ActorEventType.PlayEffect], events.actorEventTypes);
        Assert.Equal(["", "Fx"], events.actorEventParams);
        Assert.Equal([0, 1], events.actorEventPoss);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_scene_change_in_mid_play_leaves_nothing_of_the_cutscene_behind()
    {
        new SceneObject("Earlier") { Tag = Camera.MainTag }.Add<Camera>();
        var cutscene = Cutscene.Find("Skill")!;
        var shot = cutscene.GetBelow<CameraShot>()!;
        shot.blendInEffect = CameraShot.BlendInEffectType.FadeIn;
        shot.blendIn = 1;
        cutscene.Play();
        // Ten steps are a third of the one-second fade, so the colour still covers more than half.
        _game.Step(10);
        Assert.True(DirectorGUI.fadeColor.a > 0.5f);

        SceneManager.Load("Next");
        _game.Step(2);
        Assert.Equal(["Next"], SceneManager.ActiveScene.RootObjects.Select(root => root.Name));
        Assert.Equal((default, false), (DirectorGUI.fadeColor, DirectorCamera.isEnabled));
        // Switching the director's camera on and off again must hand the picture to the new
        // scene's camera, not to "Earlier", which was the main one when the cutscene began.
        DirectorCamera.Enable();
        DirectorCamera.Disable();
        Assert.Equal("Next", Camera.Main!.Name);
        Assert.Empty(_game.Complaints);
    }

    public void Dispose()
    {
        // The game goes first because it was started on the package that the content owns.
        _game.Dispose();
        _content.Dispose();
    }
}
