/*
 * Drives ReelAdaptor from Lua the way scripts use it, and checks what the script is told and in
 * which order. The constructor packs the templates, starts the script host and loads helper
 * functions, which leave the globals "hero" and "reel" behind. After is the path that most tests
 * take: it runs a piece of Lua, lets time pass and returns the words that Tell has gathered since
 * the last reading. One expected text thus covers callbacks, actor events, their order and their
 * number.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Xunit;

namespace Tests.client.cutscene;

/// <summary>
/// Scripts play a cutscene of three sections, "a", "b" and "c", of a second each. In the middle of each, the actor is told its name, in "b"
/// only when the tag "Quiet" isn't set. Section "a" moves the actor to x = 1.
/// </summary>
public sealed class ReelAdaptorTests : IDisposable
{
    const string Template = """
        <Object>
          <Cutscene length="3"/>
          <Object name="__GroupsRoot__">
            <Object name="Director">
              <DirectorGroup><sections><i name="a" time="0"/><i name="b" time="1"/><i name="c" time="2"/></sections></DirectorGroup>
            </Object>
            <Object name="self"><ActorGroup/>
              <Object name="A"><ActorActionTrack flip="1,0,0"/>
                <CTranslateOffset start="0.2" length="0.2" offsetPosition="1,0,0"/>
                <PushActorEvent start="0.5" length="0.1"><events><i at="0" event="GetHit" param="a"/></events></PushActorEvent>
              </Object>
              <Object name="B"><ActorActionTrack tagParameter="Quiet:0"/>
                <PushActorEvent start="1.5" length="0.1"><events><i at="0" event="GetHit" param="b"/></events></PushActorEvent>
              </Object>
              <Object name="C"><ActorActionTrack/>
                <PushActorEvent start="2.5" length="0.1"><events><i at="0" event="Backing" param="c"/></events></PushActorEvent>
              </Object>
            </Object>
          </Object>
        </Object>
        """;

    /// <summary>
    /// Told empties the list when it is read, so each check sees only what is new. New replaces the
    /// globals "hero" and "reel" but doesn't destroy an earlier reel.
    /// </summary>
    const string Script = """
        PATH = "BundleResources/Reel/Three.prefab"
        local told = {}
        function Tell(text) told[#told + 1] = text end
        function Told()
          local all = table.concat(told, " ")
          told = {}
          return all
        end
        function New(path, isAsync)
          hero = Engine.SceneObject("hero")
          reel = KZ.ReelAdaptor(path or PATH, isAsync or false, nil)
          reel:SetActorWithEvent("self", hero, function(type, param) Tell(type .. param) end)
          reel:SetStartCallback(function() Tell("start") end)
        end
        function End() Tell("end") end
        """;

    readonly TemporaryContent _content = new()
    {
        ["settings/game.txt"] = "",
        ["templates/bundle.txt"] = "reels",
        ["templates/BundleResources/Reel/Three.prefab"] = Template,
        ["templates/BundleResources/Reel/Empty.prefab"] = "<Object/>",
        ["templates/BundleResources/ScenePrefab/BlurObject.prefab"] = "<Object/>",
    };

    readonly ScriptGame _scripts;

    public ReelAdaptorTests()
    {
        // As the templates name types of this assembly, it is added before the content is packed.
        Modules.Add(typeof(Cutscene).Assembly);
        _content.Pack();
        _scripts = new(_content.Package);
        KZAssetManager.getInstance.Init();
        _scripts.Start();
        _scripts.Eval(Script);
    }

    /// <summary>
    /// Runs a piece of script and lets that many seconds pass. Returns what the script was told: "start", "end", and type and parameter of
    /// the actor's events, like "2a".
    /// </summary>
    string After(string script, float seconds = 0)
    {
        _scripts.Eval(script);
        // A step is a tenth of a second, so 0.7 s are 7 steps. Rounding keeps a product just below
        // a whole number from losing a step, and zero seconds only run the script.
        _scripts.Game.Step((int)MathF.Round(seconds * 10), 0.1f);
        return _scripts.Eval("return Told()");
    }

    [Theory]
    [InlineData("reel:Play(End)", "start 2a 2b 1c end", 3)]
    [InlineData("reel:PlayWithSection('b', End)", "start 2b end", 1)]
    [InlineData("reel:PlayWithSectionLoop('b')", "start 2b 2b 2b 2b", 1)]
    [InlineData("reel:PlayWithTime('b', 0.2, 0.1, End)", "start 2a 2b end", 0.7f)]
    [InlineData("reel:PlayWithTime('unknown', 1, 0.2, End)", "start 2a 2b 1c end", 1.8f)]
    [InlineData("reel:SetTrackTag('Quiet', true) reel:Play(End)", "start 2a 1c end", 3)]
    [InlineData("reel:SetAutoPlay() reel:SetPlaySection('c') reel:SetFinishCallback(End)", "start 1c end", 1)]
    [InlineData("reel:SetAutoPlay() reel:SetPlaySection('c') reel:SetPlayMode(true)", "start 1c 1c 1c 1c", 1)]
    public void A_play_is_the_same_before_and_after_the_cutscene_has_arrived(string play, string told, float length)
    {
        // The cutscene is loaded asynchronously, so the play is requested before it is there and
        // has to be kept.
        Assert.Equal(told, After($"New(PATH, true) {play}", 4.2f));
        Assert.Equal(length, float.Parse(_scripts.Eval("return reel:GetReelLength()")), 0.001f);
        // The rows with SetAutoPlay are checked only for a cutscene that is still to arrive.
        if (play.Contains("AutoPlay")) return;
        After("reel:Destroy()");
        Assert.Equal(told, After($"New() {play}", 4.2f));
        Assert.Empty(_scripts.Game.Complaints);
    }

    [Theory]
    [InlineData("true")]
    [InlineData("false")]
    public void All_settings_reach_the_cutscene_before_and_after_it_has_arrived(string isAsync)
    {
        // The first reel is destroyed at once, also while it may still be loading. The
        // Assert.Single below would find its cutscene if it were left over.
        After($"""
            New(PATH, {isAsync})
            reel:Destroy()
            reel = KZ.ReelAdaptor(PATH, {isAsync}, Engine.SceneObject("stage"))
            reel:SetPlaySpeed(2)
            reel:SetFlip(true)
            reel:AddReelReferObject("Gate", hero)
            """, 0.5f);
        var cutscene = Assert.Single(SceneObject.FindAll<Cutscene>());
        Assert.Equal((2, true, "stage"), (cutscene.playbackSpeed, cutscene.isFlip, cutscene.Transform.Parent!.Name));
        // Added as "Gate" and found as "gate", so names are compared without regard to case.
        var hero = cutscene.cutsceneRefObjects!.FindRefByName("gate")!;
        Assert.True(hero.Get<ScreenBlurHelper>());
        Assert.True(SceneObject.Find("BlurObject"));

        After("reel:SetCutsceneObject(KZ.ResourcesLoad.LoadInstantiate(PATH))", 0.1f);
        // The object that is handed in takes the place of the loaded cutscene, which must be gone
        // and not stay beside it.
        Assert.NotEqual(cutscene, Assert.Single(SceneObject.FindAll<Cutscene>()));
    }

    [Fact]
    public void A_script_dismisses_the_element_that_an_effect_has_put_on_the_screen()
    {
        var element = new SceneObject("element");
        KZGameEffectMgr.getInstance.LivedUIEffects.Add("Banner", element);
        // "Other" is not on the screen; dismissing it must do nothing and not disturb the call
        // that follows.
        After("KZ.ReelAdaptor.DismissEffectTrigger('Other') KZ.ReelAdaptor.DismissEffectTrigger('Banner')", 0.1f);
        Assert.False(element);
        Assert.Empty(KZGameEffectMgr.getInstance.LivedUIEffects);
    }

    [Fact]
    public void Section_loop_and_section_follow_one_another_and_each_tells_its_end_once()
    {
        Assert.Equal("start 2a end", After("New() reel:PlayWithSection('a', End)", 1.5f));
        Assert.Equal("start 2b 2b", After("reel:PlayWithSectionLoop('b')", 2));
        // Play is refused while the loop runs, and its callback is dropped: the next line expects
        // a single "end". A section, by contrast, may follow the loop.
        Assert.Equal("false", After("Tell(tostring(reel:Play(End)))"));
        Assert.Equal("start 1c end", After("reel:PlayWithSection('c', End)", 2));
        // While a section plays, another one is refused and the first goes on.
        Assert.Equal("start false", After("reel:PlayWithSection('a', End) Tell(tostring(reel:PlayWithSection('b')))"));
        // A play that is interrupted by another one calls back, and what the callback starts doesn't replace the other one.
        Assert.Equal("end start 2b 2b", After("""
            reel:Stop() Told()
            reel:SetStartCallback(function() Tell("start") end)
            reel:PlayWithSection('a', function() End() reel:PlayWithSection('c') end)
            Told()
            reel:PlayWithSectionLoop('b')
            """, 2));
    }

    [Fact]
    public void A_new_play_takes_new_tags_and_the_clips_of_earlier_sections()
    {
        // The loop has been past section "a", whose clips must still play when the next request
        // goes back to it.
        After("New() reel:PlayWithSectionLoop('b')", 1.2f);
        Assert.Equal("start 2a end", After("reel:PlayWithSection('a', End)", 1.5f));
        Assert.Equal("1", _scripts.Eval("return hero.Transform.Position.x"));
        // The tag is set while "b" is looping. The new play has to read it, so the event of "b"
        // stays away until the tag is cleared.
        Assert.Equal("start", After("reel:SetTrackTag('Quiet', true) reel:PlayWithSectionLoop('b')", 2));
        Assert.Equal("start 2b", After("reel:ClearTrackTag() reel:PlayWithSection('b')", 2));
    }

    [Fact]
    public void Stop_calls_the_finish_callback_which_may_play_on()
    {
        Assert.Equal("start 2a", After("New() reel:Play(End)", 0.7f));
        // Stopping at 0.7 s tells the events that were still to come and then the end.
        Assert.Equal("2b 1c end", After("reel:Stop()", 1));
        // The callback was used up by the first Stop, so a second one has nothing to tell.
        Assert.Equal("", After("reel:Stop()", 1));
        // "start" is missing because Stop has dropped the start callback too. The loop that the
        // finish callback begins goes on after Stop returns.
        Assert.Equal("2a 2b 2b", After("reel:PlayWithSection('a', function() reel:PlayWithSectionLoop('b') end) reel:Stop()", 2));
    }

    [Theory]
    [InlineData("reel:Destroy()")]
    [InlineData("error('broken')")]
    public void A_reel_is_destroyed_whatever_its_finish_callback_does(string callback)
    {
        // Destroy calls the finish callback before it returns, hence "end" before "after". Neither
        // a second Destroy inside it nor an error may keep the script from going on. Only the end
        // of the text is compared, because events may be told before it.
        var told = After($"New() reel:Play(function() End() {callback} end) reel:Destroy() Tell('after')", 0.1f);
        Assert.EndsWith("end after", told);
        Assert.Empty(Cutscene.allSceneCutscenes);
    }

    [Theory]
    [InlineData("New('BundleResources/Reel/Empty.prefab')", "Empty.prefab can't be played")]
    [InlineData("New('BundleResources/Reel/Missing.prefab')", "Missing")]
    [InlineData("New('BundleResources/Reel/Missing.prefab', true)", "Missing")]
    [InlineData("New() reel:SetFlip(true) play = function() return reel:PlayWithSection('d') end", "no section \"d\"")]
    [InlineData("New() play = function() return reel:PlayWithTime('', 2, 2) end", "End Time")]
    [InlineData("New() reel:SetCutsceneObject(nil)", "there is no object with a Cutscene")]
    public void A_refused_play_answers_false_and_leaves_no_mark(string script, string complaint)
    {
        After(script);
        // Rows that define their own play keep it; the others get a plain one. Asking twice shows
        // that a refused play isn't taken for a running one.
        Assert.Equal("false, false, 0", _scripts.Eval("""
            play = play or function() return reel:Play(End) end
            return play(), play(), reel:GetReelLength()
            """));
        // A second later neither callback may have been called.
        Assert.Equal("", After("", 1));
        Assert.Contains(_scripts.Game.Complaints, line => line.Contains(complaint));
    }

    [Fact]
    public void A_cutscene_that_arrives_after_the_end_is_destroyed()
    {
        // "late" has ended before its object is handed over, so that object must be destroyed. The
        // one cutscene counted below belongs to "reel".
        After("""
            New(PATH, true)
            late = KZ.ReelAdaptor(PATH, false, nil, false)
            late:Play(End)
            late:Destroy()
            late:SetCutsceneObject(KZ.ResourcesLoad.LoadInstantiate(PATH))
            """, 4);
        Assert.Equal("false", _scripts.Eval("return late:Play()"));
        Assert.Single(Cutscene.allSceneCutscenes);
        After("reel:Play(End) reel:Destroy()", 0.1f);
        Assert.Empty(Cutscene.allSceneCutscenes);
        // A destroyed reel still answers, with -1 for both times.
        Assert.Equal("-1, -1", _scripts.Eval("return reel:GetPlayRemainingTime(), reel:GetSectionLength('a')"));
    }

    [Fact]
    public void A_play_waits_for_the_record_that_the_cutscene_is_built_from()
    {
        // The second reel has its cutscene but no record, so the play must wait. It has no start
        // callback either, which is why "start" isn't expected later.
        Assert.Equal("", After("""
            New()
            reel = KZ.ReelAdaptor(PATH, true, nil, true)
            reel:SetActor("self", hero)
            reel:Play(End)
            reel:SetCutsceneObject(KZ.ResourcesLoad.LoadInstantiate(PATH))
            """, 4));
        // The record sets the group's default to 0 and names only track "C", so the events of "a"
        // and "b" stay silent. Its arrival sets off the waiting play.
        Assert.Equal("1c end", After("""
            data = KZ.KZSkillReelData()
            data:AddActorGroupDefault("self", 0)
            data:AddActorOperationTrack("self", "C")
            reel:BuildReel(data)
            """, 4));
        // Building once more after Stop must not bring the finished play back.
        Assert.Equal("", After("reel:Stop() reel:BuildReel(data)", 4));
    }

    [Fact]
    public void A_cutscene_goes_on_when_the_scripts_are_started_anew_and_calls_nobody()
    {
        After("New() reel:Play(End)", 0.7f);
        // The hero is fetched before the restart, because the Lua global that held it doesn't
        // outlive it.
        var hero = SceneObject.Find("hero")!;
        ScriptGame.Host.ReStart();
        // The new script state knows none of the helpers, and After needs Told.
        _scripts.Eval(Script);
        Assert.Equal("", After("", 4));
        // The cutscene has run to its end by itself, and section "a" has left the actor at 1.
        Assert.False(Cutscene.allSceneCutscenes.Values.Single().isActive);
        Assert.Equal(1, hero.Transform.Position.x);
        Assert.Empty(_scripts.Game.Complaints);
    }

    public void Dispose()
    {
        _scripts.Dispose();
        _content.Dispose();
    }
}
