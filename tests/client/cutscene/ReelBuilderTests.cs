/*
 * Checks how table rows become a KZSkillReelData record and how KZReelBuilder applies that record
 * to a cutscene template. The package is shared by the whole class, while each test gets its own
 * game, tables and entity root. Most tests ask for a record by the key of a skill ("Blow") or of a
 * reel ("Melee"), pass it to Build and look at the clips by group and track name. The rest cover
 * the loading of effects and curves, the component that shows a reel, and faulty rows.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Reel.ActionClips;
using Xunit;

namespace Tests.client.cutscene;

public sealed class ReelBuilderTests : IClassFixture<ReelPackage>, IDisposable
{
    readonly TestGame _game;

    public ReelBuilderTests(ReelPackage package)
    {
        _game = new(options => options with { Package = package.File });
        TestTables.Start();
        // Loaded curves are kept as objects in the scene, so there has to be an entity root before
        // the first record is built.
        KZEntityMgr.getInstance.OnChangeEntityRoot(new SceneObject());
    }

    static Cutscene Build(KZSkillReelData data)
    {
        // Each call makes a new cutscene from the template, so a record can be changed and built
        // again without traces of the earlier build.
        var cutscene = ResourcesLoad.LoadInstantiate(data.reelPath)!.Get<Cutscene>()!;
        KZReelBuilder.BuildReel(cutscene, data);
        return cutscene;
    }

    /// <summary>
    /// The path is group and track, like "self/Move". The clip is a component of the same object as
    /// its track.
    /// </summary>
    static T Clip<T>(Cutscene cutscene, string path) where T : ActionClip => cutscene.groupsRoot.Find(path)!.Get<T>()!;

    [Fact]
    public void A_skill_is_built_from_its_rows()
    {
        var cutscene = Build(KZReelBuilder.BuildCsharpSkillReelData("Blow")!);
        // Only active tracks are listed, each with the times of its first clip, so a track that
        // was wrongly switched on or off changes the list as much as a wrong time does.
        Assert.Equal(
        [
            "Blur 0.2-0.5", "Still 0-1",
            "Move 0.5-1.5", "PlayAnimation 0-1", "PlayEffect_1 0-1", "PlayEffect_2 0-1", "PlayAudio_2 0-1",
            "PlayAnimation 0-1", "PlayEffect_1 0-1", "PlayEffect_2 0-1",
            "Move 0-2",
        ], from cutsceneGroup in cutscene.groups
           from track in cutsceneGroup.tracks
           where track.isActive
           select $"{track.name} {track.clips[0].startTime:0.###}-{track.clips[0].endTime:0.###}");

        var move = Clip<CTranslateOffset>(cutscene, "self/Move");
        // The two curves are told apart by their values: 1 at the middle of the first and 3 at the
        // start of the second.
        Assert.Equal((Vector3.Right, 1, 3), (move.offsetPosition, move.curve!.Evaluate(0.5f), move.curve2!.Evaluate(0)));
        var animation = Clip<PlayAnimatorStateClip>(cutscene, "self/PlayAnimation");
        Assert.Equal(("Attack", "Idle"), (animation.animationStateName, animation.animationStateExitName));
        Assert.Equal("Fx_Slash", Clip<AttachDataPrefab>(cutscene, "self/PlayEffect_1").targetPrefab!.Name);
        Assert.Equal("chest", Clip<AttachDataPrefab>(cutscene, "self/PlayEffect_2").bindNodeName);
        var audio = Clip<PlayWWiseAudio>(cutscene, "self/PlayAudio_2");
        Assert.Equal(("Play_Hit", true, 0.5f), (audio.audioEventName, audio.isStopOnExit, audio.volume));

        // The clips of a group without an actor lose their animations and prefabs, except one that keeps its prefab at its exit.
        Assert.Equal("", Clip<PlayAnimatorStateClip>(cutscene, "target/PlayAnimation").animationStateName);
        Assert.Null(Clip<AttachDataPrefab>(cutscene, "target/PlayEffect_1").targetPrefab);
        Assert.Equal("Self", Clip<AttachDataPrefab>(cutscene, "target/PlayEffect_2").targetPrefab!.Name);
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void The_directors_group_stays_as_written_without_a_row_of_its_own()
    {
        var data = KZReelBuilder.BuildCsharpReelData("Melee")!;
        // Without its default the group counts as having no row, so the track and code added next
        // must have no effect on it.
        data.actorGroupDefault.Remove("DirectorCamera");
        data.AddActorOperationTrack("DirectorCamera", "Still");
        data.AddActorOperationTrackCode("DirectorCamera", 0);
        var cutscene = Build(data);
        Assert.Equal(0, Clip<ScreenBlur>(cutscene, "DirectorCamera/Blur").startTime);
        Assert.True(Clip<ScreenBlur>(cutscene, "DirectorCamera/Still").isActive);

        // If the group has a row, its tracks are switched on or off too. Its clips get their times from the table, but no values.
        data.AddActorGroupDefault("DirectorCamera", 0);
        var reset = new KZReelClipReset();
        // The 30 in ClipInOut becomes a start of one second, where the template has 0.
        reset.AddReelClipResetData(new() { TrackName = "Blur", ClipInOut = "30,3", Initialize = "1" });
        data.AddActorClipReset("DirectorCamera", reset);
        cutscene = Build(data);
        Assert.Equal(1, Clip<ScreenBlur>(cutscene, "DirectorCamera/Blur").startTime);
        Assert.False(Clip<ScreenBlur>(cutscene, "DirectorCamera/Still").isActive);
    }

    [Fact]
    public void A_skill_without_a_performance_has_no_record_and_needs_no_other_rows()
    {
        // Null alone doesn't mean a fault. Faulty rows give null as well, but with an error, so
        // the absence of complaints matters here.
        Assert.Null(KZReelBuilder.BuildCsharpSkillReelData("Plain"));
        Assert.Empty(_game.Complaints);
    }

    [Fact]
    public void A_component_puts_a_built_cutscene_into_its_scene()
    {
        var stage = new SceneObject("stage");
        // The stage is inactive while the fields are set, so the component finds its root, curve
        // object and id when it starts.
        stage.SetActive(false);
        var show = stage.Add<ReelShowComponent>();
        show.root = stage;
        show.curve = new SceneObject();
        show.reelBuildId = "Melee";
        stage.SetActive(true);
        _game.Step();
        // The component's curve object has replaced the entity root that the constructor set.
        Assert.Same(show.curve, KZEntityMgr.getInstance.GetRoot);
        var cutscene = stage.GetBelow<Cutscene>()!;
        Assert.Equal((0.5f, false), (Clip<CTranslateOffset>(cutscene, "self/Move").startTime, cutscene.isActive));
    }

    [Fact]
    public void Effects_and_curves_are_loaded_again_only_when_they_are_gone()
    {
        var first = KZReelBuilder.BuildCsharpSkillReelData("Blow")!;
        var effect = first.usingDataPrefabs["Slash"].targetPrefab!;
        var curve = first.usingAnimCurves["Curves/Smooth.prefab"];
        // The effect is a prefab outside any scene, whereas the curve is a living object in it.
        // They can therefore disappear in different ways.
        Assert.Null(effect.Scene);
        Assert.Equal("Smooth", curve.Transform.Parent!.Name);
        var objects = SceneObject.FindAll<Transform>().Length;
        var second = KZReelBuilder.BuildCsharpReelData("Melee")!;
        Assert.Same(effect, second.usingDataPrefabs["Slash"].targetPrefab);
        Assert.Same(curve, second.usingAnimCurves["Curves/Smooth.prefab"]);
        // An equal number of objects shows that the second record has loaded no curve twice.
        Assert.Equal(objects, SceneObject.FindAll<Transform>().Length);

        // Both kinds are taken away, the curves with their root and the effects with the asset
        // references. The next record must notice that and not hand out destroyed objects.
        SceneObject.DestroyNow(KZEntityMgr.getInstance.GetRoot);
        ResourcesLoad.ClearAssetBundleRef();
        var third = KZReelBuilder.BuildCsharpReelData("Melee")!;
        Assert.True(third.usingDataPrefabs["Slash"].targetPrefab);
        Assert.True(third.usingAnimCurves["Curves/Smooth.prefab"]);
    }

    [Theory]
    [InlineData("SDSkillPerformance", "Blow", "ReelID", "Nothing")]
    [InlineData("SDSkillPerformance", "Blow", "ANMEnter", "self")]
    [InlineData("SDSkillPerformance", "Blow", "ANMEnter", "self,Attack|self,Idle")]
    [InlineData("SDSkillPerformance", "Blow", "AudioID", "self,Nothing")]
    [InlineData("SDReelBuild", "Melee", "ReelTemplateID", "Nothing")]
    [InlineData("SDReelBuild", "Melee", "ClipGroup1", "3")]
    [InlineData("SDReelBuild", "Melee", "ClipGroup1", "3-7")]
    [InlineData("SDReelClipConfig", "Lunge", "Curve", "Fx_Slash.prefab")]
    [InlineData("SDAttachDataPrefab", "Slash", "Path", "Nothing.prefab")]
    public void Faulty_rows_give_no_record_and_one_line_with_the_key(string table, string key, string column, string value)
    {
        var row = StaticDataManager.Instance!.GetElementByStrId(table, key)!;
        // The value is written into the loaded row, so it has to happen before the record is
        // built.
        row.GetType().GetProperty(column)!.SetValue(row, value);
        Assert.Null(KZReelBuilder.BuildCsharpSkillReelData("Blow"));
        // The line names "Blow" even when the fault lies in a row of another table that the skill
        // leads to, and it must appear only once.
        Assert.Single(_game.Errors, line => line.Contains("KZSkillReelBuild.Error Blow: "));
    }

    /// <summary>
    /// The package belongs to the fixture and is still needed by the other tests, so only the game
    /// is disposed.
    /// </summary>
    public void Dispose() => _game.Dispose();
}
